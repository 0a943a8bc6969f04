// The club screens by touches, against the real server.
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/ModelEvents.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/SampleWorld.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubChatListItem_Chat.h"
#include "Script/UI/Club/ClubChatListItem_Donation.h"
#include "Script/UI/Club/ClubChatListItem_Emoji.h"
#include "Script/UI/Club/ClubChatListItem_Gift.h"
#include "Script/UI/Club/ClubHead.h"
#include "Script/UI/Club/ClubListItem.h"
#include "Script/UI/Club/ClubLogoListItem.h"
#include "Script/UI/Club/Club_Create.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/Club_Open.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/Club/Club_Search.h"
#include "Script/UI/Club/PopupClubCardRequest.h"
#include "Script/UI/Club/PopupClubCreateAndSet.h"
#include "Script/UI/Club/PopupClubLocation.h"
#include "Script/UI/Club/PopupClubLogo.h"
#include "Script/UI/Club/PopupClubRequest.h"
#include "Script/UI/Club/PopupClubSearchOption.h"
#include "Script/UI/Club/Popup_ChatSelectEmoji.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/LobbyUserUI.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Search/PvP_Match.h"
#include "engine/app/Window.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "server/Call.h"
#include "server/Clubs/CardRequests.h"
#include "server/Clubs/ClubCall.h"
#include "server/Clubs/ClubChannel.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Club/ClubPlayer.h"

using namespace ClubTests;
using namespace ClubUI;
using namespace PacketData;
using ClientGameData::Goods;
using ClientGameData::PlayersBaseInfo;
using Tcp::Club::Donation;

namespace {

struct Leader : Player<TestLobby> {  // of the sample world's club, at home
    Leader() : home((SampleWorld::Enter(SampleWorld::Scene::Club), Open<Club_Main>())) {}
    Club_Main& home;
};

struct Outsider : Player<TestLobby> {  // with two invitations
    Outsider() : list((SampleWorld::Enter(SampleWorld::Scene::Outsider), Open<Club_Recommand>())) {}
    Club_Recommand& list;
};

int64_t Held(eGoodsType type) { return Model<Goods>().GetGoodsValue(type); }
int CopiesOf(int cardId) {
    return static_cast<int>(Model<PlayersBaseInfo>().GetPlayerDataByIdn(cardId)->m_pd_PlayerData->player_exp);
}

// The models hold the goods, the experience and the copies of a card that the server has stored.
void ExpectTheServerToAgree(Server::MemoryServer& server, int cardId) {
    Server::Account stored;
    server.Game().Transact(
        [&, me = ServerInfo::Instance()->AccountIdx](auto& transaction) { stored = transaction.Open(me)->account; });
    for (const auto& total : stored.GoodsTotals()) EXPECT_EQ(Held(total->goods_idn), total->goods_value);
    EXPECT_EQ(std::ranges::find(stored.cards, cardId, &Server::OwnedCard::idn)->copies, CopiesOf(cardId));
    EXPECT_EQ(stored.user.UserExp, ServerInfo::Instance()->m_ConnectAck->user_info->UserExp);
}

void JoinAnOpenClub(NewPlayer& player) {
    player.Tap<Lobby>("ClubDoor");
    player.Await<Club_Open>();
    player.PressBack();
    auto& list = player.Await<Club_Recommand>();
    ASSERT_EQ(list.m_GridInvited->Count(), 1u);
    player.Press(list, "Suggest");
    player.Press(player.Find<ClubListItem>(*list.m_GridRecommand,
                                           [](auto& row) { return row.m_ClubInfo->type == eClubType::Open; }));
    player.Tap<ClubInfo>("ButtonJoin");
    const Club_Main& home = player.PassGreeting();
    EXPECT_TRUE(Relations().List_Noti.empty());
    EXPECT_FALSE(home.m_ToggleApply->Active());
    EXPECT_EQ(home.m_LabelOnlineCount->Text(), "1/16");
}

void AskForCardsAndGiveOne(NewPlayer& player) {
    Club_Main& home = player.Await<Club_Main>();
    player.Press(*home.m_GoRequest);
    auto& picker = player.Await<PopupClubCardRequest>();
    const auto* card = picker.Object().GetDown<Control_PlayerCard>();
    const int cardId = card->m_sd_PlayerCard->CardUID, copies = CopiesOf(cardId);
    player.Press(*card);
    player.Press(*picker.m_ButtonRequest);
    EXPECT_TRUE(home.m_GoRequestReset->ActiveSelf() && !home.m_GoRequest->ActiveSelf());
    EXPECT_FALSE(player.Find<ClubChatListItem_Donation>(*home.m_TableChat).m_ButtonDonate->ActiveSelf());
    player.Pass(player.server, TimeSpan::Minutes(35));
    EXPECT_EQ(CopiesOf(cardId), copies + 3);

    player.Pass(player.server, TimeSpan::Days(1));  // a computer-run member asks for a card that he can spare
    const auto& wish = player.Find<ClubChatListItem_Donation>(
        *home.m_TableChat, [](auto& row) { return row.m_ButtonDonate->ActiveSelf(); });
    const int wishedId = wish.GetInfo<Donation>()->PlayerIdn, spare = CopiesOf(wishedId);
    const int64_t gold = Held(eGoodsType::GOLD);
    player.Press(*wish.m_ButtonDonate);
    EXPECT_TRUE(CopiesOf(wishedId) == spare - 1 && Held(eGoodsType::GOLD) > gold);
    EXPECT_TRUE(wish.m_LabelDonationCount->Text().starts_with("1/"));
    ExpectTheServerToAgree(player.server, wishedId);
}

void ChatAndLeave(NewPlayer& player) {
    Club_Main& home = player.Await<Club_Main>();
    player.Write(*home.m_InputChat, "[ff0000]안녕😀하세요");
    player.PressReturn();
    const Label& line = *home.m_TableChat->RowOf<ClubChatListItem_Chat>(Joined().List_Chat.back())->m_LabelChat;
    EXPECT_TRUE(line.Text() == "[ff0000]안녕하세요" && !line.markUp) << line.Text();
    EXPECT_EQ(home.m_InputChat->Value(), "");
    player.Press(home, "EmojiKey");
    player.Press(*player.Await<Popup_ChatSelectEmoji>().Object().GetDown<EmojiCard>());
    const auto* emoji = home.m_TableChat->RowOf<ClubChatListItem_Emoji>(Joined().List_Chat.back());
    EXPECT_TRUE(emoji && emoji->Object().GetDown<EmojiCard>()->IsPlayEmoji());

    player.Tap<ClubInfo>("More");
    player.Tap<ClubInfo>("LeaveClub");
    EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, Extensions::Get(eString::Club_Leave_Popup_Main));
    player.Confirm();
    player.Await<Club_Recommand>();
    EXPECT_FALSE(Joined().IsJoin() || TestClient::Shows<ClubInfo>());
}

void FoundAClubAndSetItUp(NewPlayer& player) {
    player.Tap<Club_Recommand>("ButtonClubCreate");
    auto& form = player.Await<PopupClubCreateAndSet>();
    player.Write(*form.m_InputClubName, "홈");
    player.Press(*form.m_ButtonCreate);
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_Create_Notice_ShortName));
    player.Write(*form.m_InputClubName, "런왕들");
    player.Press(*form.m_ButtonCreate);
    player.PassGreeting();
    EXPECT_EQ(Joined().m_ClubInfo->name, "홈런왕들");

    player.Tap<ClubInfo>("ButtonSetting");
    player.Write(*player.Await<PopupClubCreateAndSet>().m_InputClubDescription, "[url=x]Tea[/url]");
    player.Press(*form.Object().Below("Admission")->Below("More"));
    player.Press(form, "Logo");
    const auto* logo = player.Await<PopupClubLogo>().Object().AllDown<ClubLogoListItem>().at(30);
    player.Press(*logo);
    player.Tap<PopupClubLogo>("Main");
    player.Press(form, "Chooser");
    const auto* region = player.Await<PopupClubLocation>().Object().AllDown<ClubLocationListItem>().at(1);
    player.Press(*region);
    player.Tap<PopupClubLocation>("Main");
    player.Press(form, "Save");
    const pd_ClubInfo& club = *Joined().m_ClubInfo;
    EXPECT_EQ(std::tuple(club.type, club.logo, NameOf(club.location)),
              std::tuple(eClubType::InviteOnly, logo->m_LogoData->LogoType, "EU"));
    const Label& description = *player.Await<ClubInfo>().m_Head->m_LabelDesc;
    EXPECT_TRUE(description.Text() == "[url=x]Tea[/url]" && !description.markUp);
}

void DecideOnApplicants(NewPlayer& player) {
    Club_Main& home = player.Await<Club_Main>();
    EXPECT_FALSE(home.m_GoTickerApply->ActiveSelf());
    player.Pass(player.server, TimeSpan::Minutes(25));
    EXPECT_TRUE(home.m_GoTickerApply->ActiveInTree());
    player.Press(*home.m_ToggleApply);
    ASSERT_EQ(home.m_GridApply->Count(), 2u);
    player.Press(*home.m_GridApply, "Accept");
    player.Press(*home.m_GridApply, "Deny");
    EXPECT_TRUE(home.m_GridApply->Count() == 0 && !home.m_GoTickerApply->ActiveSelf());
    player.Press(*home.m_ToggleMember);
    EXPECT_EQ(home.m_LabelMemeberCount->Text(), "2/50");
    EXPECT_EQ(home.m_GridMemeber->Count(), 3u);  // with the row that invites
}

}  // namespace

TEST(Clubs, OnePlayerOnANewServerJoinsTradesLeavesAndFoundsAClub) {
    NewPlayer player;
    ASSERT_TRUE(player.ReachLobby());
    for (const auto step :
         {JoinAnOpenClub, AskForCardsAndGiveOne, ChatAndLeave, FoundAClubAndSetItUp, DecideOnApplicants})
        ASSERT_NO_FATAL_FAILURE(step(player));
    player.PressBack();
    player.Await<Lobby>();
    EXPECT_FALSE(TestClient::Shows<ClubInfo>());
}

TEST(Clubs, TwoQuickTapsGiveOneCardAndAGiftIsClaimedOnce) {
    Leader player;
    auto& wish = player.Find<ClubChatListItem_Donation>(*player.home.m_TableChat);
    const auto request = wish.GetInfo<Donation>();
    const int copies = CopiesOf(request->PlayerIdn);
    wish.OnClick_Donate();
    wish.OnClick_Donate();
    player.Steps(TestLobby::SettleFrames);
    EXPECT_EQ(CopiesOf(request->PlayerIdn), copies - 1);

    const auto& gift = player.Find<ClubChatListItem_Gift>(*player.home.m_TableChat);
    const int64_t gold = Held(eGoodsType::GOLD);
    player.Press(*gift.m_GoClaim);
    EXPECT_EQ(Held(eGoodsType::GOLD), gold + 500);
    EXPECT_TRUE(!gift.m_GoClaim->Enabled() && gift.m_GoRewardCheck->ActiveInTree());
    ExpectTheServerToAgree(SampleServer(), request->PlayerIdn);
}

TEST(Clubs, GemsEndTheWaitForTheNextCardRequest) {
    Leader player;
    player.Press(*player.home.m_GoRequest);
    auto& picker = player.Await<PopupClubCardRequest>();
    const auto* card = picker.Object().GetDown<Control_PlayerCard>();
    player.Press(*card);
    player.Press(*picker.m_ButtonRequest);
    player.Pass(SampleServer(), TimeSpan::Minutes(7 * 60 + 5));
    EXPECT_EQ(player.home.m_LabelResetPrice->Text(), "6");
    const int64_t gems = Held(eGoodsType::GEM);
    player.Press(*player.home.m_GoRequestReset);
    player.Tap<PopupClubRequest>("Pay");
    EXPECT_EQ(Held(eGoodsType::GEM), gems - 6);
    EXPECT_TRUE(player.home.m_GoRequest->ActiveSelf());
}

TEST(Clubs, OnlyHisOwnLineInterruptsAPlayerWhoReadsOlderOnes) {
    Leader player;
    KeyedList& feed = *player.home.m_TableChat;
    const auto hearLine = [&] {
        const auto line = std::make_shared<Tcp::Club::Chat>();
        line->Time = Joined().List_Chat.back()->Time + 1;
        line->Msg = std::string(256, 'W');
        Joined().AddChat(line);
        player.Steps(2);
        return feed.RowOf<ClubChatListItem_Chat>(line);
    };
    const auto* row = hearLine();
    ASSERT_TRUE(row && feed.IsAtEnd());
    EXPECT_LE(row->m_LabelChat->TextSize().x, static_cast<float>(row->m_SpriteBack->Width()));
    feed.ScrollToStart();
    EXPECT_FALSE(hearLine() || feed.IsAtEnd());
    ServerInfo::Instance()->Reload();  // as on a new day
    player.Steps(60);
    EXPECT_FALSE(feed.IsAtEnd());
    player.Write(*player.home.m_InputChat, "Hello");
    player.PressReturn();
    EXPECT_TRUE(feed.IsAtEnd());
}

TEST(Clubs, AnEmojiThatCameMeanwhileHopsWhenTheChatIsOpened) {
    Leader player;
    player.Press(*player.home.m_ToggleMember);
    const auto emoji = std::make_shared<Tcp::Club::Emoji>();
    emoji->Time = Joined().List_Chat.back()->Time + 1;
    emoji->TYPE = Tcp::Club::eChat::Emoji;
    emoji->EmojiID = 1;
    Joined().AddChat(emoji);
    const auto isPlaying = [&] {
        const auto* row = player.home.m_TableChat->RowOf<ClubChatListItem_Emoji>(emoji);
        return row && row->Object().GetDown<EmojiCard>()->IsPlayEmoji();
    };
    player.home.m_ToggleChat->Set(true);
    player.Steps(3);
    EXPECT_TRUE(isPlaying());
    player.Steps(120);
    player.home.m_ToggleMember->Set(true);
    player.home.m_ToggleChat->Set(true);
    player.Steps(3);
    EXPECT_FALSE(isPlaying());
}

TEST(Clubs, AnApplicationThatHasGoneTakesOnlyItsOwnRowAlong) {
    Leader player;
    player.errorsWanted = true;  // the refusal is logged
    const auto gone = std::make_shared<pd_RequestUser>();
    gone->account_idx = 1000000;
    Relations().AddJoinRequestUser(gone);
    player.Press(*player.home.m_ToggleApply);
    const size_t count = player.home.m_GridApply->Count();
    player.Press(*player.home.m_GridApply->RowOf<ClubApplyListItem>(gone), "Accept");
    EXPECT_EQ(player.home.m_GridApply->Count(), count - 1);
    EXPECT_FALSE(ClientGameData::Contains(Relations().List_JoinRequestUser, gone));
}

TEST(Clubs, TheBackKeyEndsTypingAndClosesAMenuAndATipBeforeItLeaves) {
    Leader player;
    player.Press(*player.home.m_InputChat);
    EXPECT_TRUE(player.home.m_InputChat->Selected());
    BackKeyManager::Instance()->OnWindowEvent({.kind = WindowEvent::KeyDown, .id = 27});
    EXPECT_FALSE(player.home.m_InputChat->Selected());

    player.Tap<ClubInfo>("More");
    const SceneObject& menu = *player.Await<ClubInfo>().Object().Below("Balloon");
    EXPECT_TRUE(menu.ActiveInTree());
    player.PressBack();
    EXPECT_FALSE(menu.ActiveInTree());

    player.Press(*player.home.m_ToggleMember);
    player.Press(*player.home.m_GridMemeber, "League");
    EXPECT_TRUE(player.home.m_Tooltip->Active());
    player.PressBack();
    EXPECT_TRUE(player.home.IsOpen() && !player.home.m_Tooltip->Active());
    player.PressBack();
    EXPECT_FALSE(player.home.IsOpen());
}

TEST(Clubs, ALeaderRemovesAMemberAndInvitesAPlayerFromTheirProfiles) {
    Leader player;
    player.Press(*player.home.m_ToggleMember);
    KeyedList& members = *player.home.m_GridMemeber;
    const size_t count = members.Count();
    player.Press(player.Find<ClubMemberListItem>(members, [](auto& row) {
        const auto member = row.template GetUserInfo<pd_ClubMember>();
        return member && member->role == eClubRole::Member;
    }));
    player.Press(*player.Await<Profile_Common>().m_GoClubKick);
    player.Confirm();
    EXPECT_EQ(members.Count(), count - 1);

    player.TakeToast();
    player.Press(player.Find<ClubMemberListItem>(members));
    auto& search = player.Await<Club_Search>();
    player.Write(*search.m_InputSearch, "Tadp");
    player.PressReturn();
    player.Press(player.Find<ClubMemberListItem>(*search.m_Users));
    player.Press(*player.Await<Profile_Common>().m_GoInviteButton);
    EXPECT_EQ(search.m_LabelSearchCount->Text(), "0");
    EXPECT_EQ(search.m_LabelNotFound->Text(), Extensions::Get(eString::Club_Invite_List_Info_Nosearch));
}

// The first click closes the profile, the second opens that of whoever stands behind it.
TEST(Clubs, ThreeQuickClicksChangeTheRoleOfOneMember) {
    Leader player;
    player.Press(*player.home.m_ToggleMember);
    player.Press(player.Find<ClubMemberListItem>(*player.home.m_GridMemeber, [](auto& row) {
        const auto member = row.template GetUserInfo<pd_ClubMember>();
        return member && member->role == eClubRole::Co_leader;
    }));
    const auto coLeaders = [] {
        return std::ranges::count(Joined().List_ClubMemeber, eClubRole::Co_leader, &pd_ClubMember::role);
    };
    const auto before = coLeaders();
    const Vec2 at = player.Reach(*player.Await<Profile_Common>().m_GoClubDemote).value();
    for (int click = 0; click < 3; ++click, player.Steps(7)) Click(at);
    EXPECT_EQ(coLeaders(), before - 1);
}

TEST(Clubs, ARemovedMemberLandsOnTheListOfClubsFromWhereverHeWas) {
    for (const bool searches : {false, true}) {
        Leader player;
        player.Press(*player.home.m_GoRequest);
        if (searches) {
            player.PressBack();
            player.Open<Club_Search>();
        }
        HaveThePlayerRemoved();
        player.Await<Club_Recommand>();
        EXPECT_FALSE(TestLobby::Shows<PopupClubCardRequest>() || TestLobby::Shows<ClubInfo>());
        player.TakeToast();
        player.PressBack();
        player.Await<Lobby>();
    }
}

TEST(Clubs, ANewDayGivesBackTheMatchAndTheAllowanceOnTheOpenScreen) {
    Player<TestLobby> player;
    SampleWorld::Enter(SampleWorld::Scene::Club);
    League().Update_EndGame({});
    Relations().m_DailyCardDonateCount.common = 1000;
    auto& home = player.Open<Club_Main>();
    auto& wish = player.Find<ClubChatListItem_Donation>(*home.m_TableChat);
    EXPECT_FALSE(wish.m_ButtonDonate->ActiveSelf());
    const SceneObject& league = player.Await<ClubInfo>().m_ButtonClubLeague->Object();
    EXPECT_FALSE(league.Below("Play")->ActiveInTree());

    ServerClock::Instance().Fix(*League().m_BlockPlayTime + TimeSpan::Seconds(5));
    player.Steps(100);
    EXPECT_TRUE(league.Below("Play")->ActiveInTree());
    player.Press(*wish.m_ButtonDonateDisable);
    EXPECT_TRUE(wish.m_ButtonDonate->ActiveSelf());
}

TEST(Clubs, WhoIsRemovedAmidHisGreetingIsGreetedByTheNextClub) {
    Player<TestLobby> player;
    SampleWorld::Enter(SampleWorld::Scene::Outsider);
    player.Open<Lobby>();
    auto& list = player.Open<Club_Recommand>();
    player.Press(*list.m_GridInvited, "Accept");
    player.Await<Club_Create>();
    const std::string first = Joined().m_ClubInfo->name;
    SampleServer().Game().Transact([me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        Server::Call& call = *transaction.Open(me);
        Server::ClubCall& club = *transaction.OpenClub(call.account.club.idx);
        club.Remove(call, transaction.Open(club.club.Computers().front()));
    });
    player.Steps(100);
    player.TakeToast();
    player.Await<Club_Recommand>();
    if (list.m_GridInvited->Object().ActiveInTree()) player.Press(list, "Suggest");
    player.Press(player.Find<ClubListItem>(*list.m_GridRecommand, [&](const ClubListItem& row) {
        return row.m_ClubInfo->type == PacketData::eClubType::Open && row.m_ClubInfo->name != first;
    }));
    player.Tap<ClubInfo>("ButtonJoin");
    player.Tap<Club_Create>("Next");
    EXPECT_NE(player.TakeToast().find(Joined().m_ClubInfo->name), std::string::npos);
}

TEST(Clubs, ARemovalDuringAMatchOrAPracticeIsToldAtTheClubsDoor) {
    for (const bool isPractice : {false, true}) {
        NewPlayer player;
        ASSERT_TRUE(player.ReachLobby());
        ASSERT_NO_FATAL_FAILURE(JoinAnOpenClub(player));
        const std::string name = Joined().m_ClubInfo->name;
        player.PressBack();
        player.Await<Lobby>();
        isPractice ? Lobby::StartPractice() : player.Open<PvP_Match>().Show();
        const auto isPlaying = [] {
            return Single::Scene()->IsCurrentScene(eSceneType::InGame) && !Single::Scene()->IsLoading();
        };
        ASSERT_TRUE(player.Until(isPlaying, 1200));
        player.server.Game().Transact([me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
            Server::Call& member = *transaction.Open(me);
            Server::ClubCall& club = *transaction.OpenClub(member.account.club.idx);
            club.Remove(member, transaction.Open(club.club.Computers().front()));
        });
        player.Steps(30);
        isPractice ? KXUIManager::Instance()->OnUIEventGoToOutGame() : KXPvPMgr::Instance()->GoOutGame();
        ASSERT_TRUE(player.UntilLobby());
        player.Tap<Lobby>("ClubDoor");
        player.Await<Club_Recommand>();
        EXPECT_EQ(player.TakeToast(), Extensions::Format(eString::Club_List_Kick_Notice, name)) << isPractice;
    }
}

TEST(Clubs, NoEpicCardIsAskedForOnceTheWeekendHasEnded) {
    Leader player;
    Relations().m_WeeklyEndEvent = true;
    auto& popup = player.Open<PopupClubCardRequest>();
    const Answer<int> chosen = popup.Show();
    player.Steps(10);
    for (const auto* card : popup.Object().AllDown<Control_PlayerCard>())
        if (card->mPlayerInfo->Grade() == eCardGrade::Epic && PopupClubCardRequest::IsEnableRequest(*card->mPlayerInfo))
            player.Press(*card);
    ASSERT_TRUE(popup.m_ButtonRequest->Enabled());
    Relations().m_WeeklyEndEvent = false;  // as a reconnection tells
    player.Press(*popup.m_ButtonRequest);
    EXPECT_TRUE(popup.IsOpen() && !popup.m_ButtonRequest->Enabled());
}

TEST(Clubs, AnAcceptedApplicationShowsInTheLobby) {
    Outsider player;
    const Label& shown = *player.Open<Lobby>().m_LobbyUISet->m_LobbyUserUI->m_ClubName->Label_ClubName;
    const pd_Club wanted = *Relations().List_ClubInivted.at(0);
    SampleServer().Game().Transact([&, me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        transaction.OpenClub(wanted.club_idx)->AcceptApplication(*transaction.Open(me));
    });
    EXPECT_TRUE(player.Until([&] { return shown.Text() == wanted.name; }));
}

TEST(Clubs, InvitationsAreLookedAtDeniedAndAccepted) {
    Outsider player;
    KeyedList& invitations = *player.list.m_GridInvited;
    const auto first = Relations().List_ClubInivted.at(0), second = Relations().List_ClubInivted.at(1);
    const auto row = [&](const auto& club) -> auto& { return *invitations.RowOf<ClubListItemInvited>(club); };
    player.Press(row(first));
    player.Press(row(second));
    EXPECT_EQ(player.Await<ClubInfo>().m_Head->m_ClubName->Label_ClubName->Text(), second->name);
    player.Press(row(second));
    EXPECT_TRUE(!TestLobby::Shows<ClubInfo>() && player.list.m_GoLeft->ActiveSelf());
    player.Press(row(first), "Deny");
    EXPECT_EQ(invitations.Count(), 1u);
    const Vec2 accept = TestLobby::Reach(*row(second).Object().Below("Accept")).value();
    for (int clicks = 0; clicks < 20 && player.list.Active(); ++clicks) {  // a second request would be refused
        Click(accept);
        player.Steps(2);
    }
    player.PassGreeting();
    EXPECT_EQ(Relations().m_ClubIdx, second->club_idx);
}

TEST(Clubs, AClubFoundByItsTagIsAskedAndTakesThePlayerIn) {
    Outsider player;
    player.Press(player.list, "Suggest");
    const auto wanted =
        ClientGameData::FindRecord(*Relations().List_ClubRecommanded, &pd_Club::type, eClubType::InviteOnly);
    player.Press(player.list, "Search");
    auto& form = player.Await<PopupClubSearchOption>();
    player.Write(*form.m_InputClubName, "#");
    player.Press(form, "Main");
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_Search_Info_TagMsg_Not));
    player.Write(*form.m_InputClubName, pd_Common::GetTag(wanted->club_idx));
    player.Press(form, "Main");
    ASSERT_EQ(player.list.m_GridRecommand->Count(), 1u);
    EXPECT_TRUE(player.list.m_GoSearchOn->ActiveSelf());

    const auto& row = player.Find<ClubListItem>(*player.list.m_GridRecommand);
    player.Press(row);
    player.Tap<ClubInfo>("ButtonRequest");
    player.Tap<PopupClubRequest>("Send");
    EXPECT_TRUE(row.m_GoRequested->ActiveInTree() && !row.m_GoSelected->ActiveSelf());
    player.TakeToast();
    player.Pass(SampleServer(), TimeSpan::Minutes(2));
    player.PassGreeting();
    EXPECT_EQ(Relations().m_ClubIdx, wanted->club_idx);
}

TEST(Clubs, ADeclinedApplicationCanBeRepeatedOnceTheListIsRefreshed) {
    Outsider player;
    player.Press(player.list, "Suggest");
    const auto wanted =
        ClientGameData::FindRecord(*Relations().List_ClubRecommanded, &pd_Club::type, eClubType::InviteOnly);
    const auto pick = [&]() -> ClubInfo& {
        player.Press(player.Find<ClubListItem>(
            *player.list.m_GridRecommand, [&](auto& row) { return row.m_ClubInfo->club_idx == wanted->club_idx; }));
        return player.Await<ClubInfo>();
    };
    player.Press(*pick().m_ButtonRequest);
    player.Tap<PopupClubRequest>("Send");
    player.TakeToast();
    SampleServer().Game().Transact([&, me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        transaction.OpenClub(wanted->club_idx)->DropApplication(me);
    });
    EXPECT_FALSE(pick().m_ButtonRequest->ActiveSelf());
    player.Press(player.list, "Refresh");
    player.Steps(TestLobby::SettleFrames);
    EXPECT_TRUE(pick().m_ButtonRequest->ActiveSelf());
}

TEST(Clubs, ALineTooManyStaysInTheInputUntilItCanBeSent) {
    Leader player;
    InputField& input = *player.home.m_InputChat;
    const auto write = [&](std::string line) {
        TheTouches().Hear({WindowEvent::Text, 0, {}, std::move(line)});
        player.PressReturn();
    };
    player.Press(input);
    const size_t before = Joined().List_Chat.size();
    for (int line = 0; line < GameConfig::ClubChatLines(); ++line) write("Hello");
    write("One more");
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_List_Chat_Notice_Spam));
    EXPECT_EQ(input.Value(), "One more");
    player.Steps(ToInt(GameConfig::ClubChatSeconds() / Clock::TickLength));
    player.PressReturn();
    EXPECT_EQ(input.Value(), "");
    EXPECT_EQ(Joined().List_Chat.size(), before + static_cast<size_t>(GameConfig::ClubChatLines()) + 1);
}

TEST(Clubs, TheListOfMembersStaysWhereItWasWhileAnotherScreenCoversIt) {
    Leader player;
    player.Press(*player.home.m_ToggleMember);
    KeyedList& members = *player.home.m_GridMemeber;
    members.ScrollToEnd();
    player.Step();
    player.Open<Club_Search>();
    player.PressBack();
    EXPECT_TRUE(player.home.IsOpen() && members.IsAtEnd());
}

TEST(Clubs, HoldingAButtonRepeatsItsStep) {
    Leader player;
    player.Tap<ClubInfo>("ButtonSetting");
    const auto& form = player.Await<PopupClubCreateAndSet>();
    const Vec2 plus = *TestLobby::Reach(form.m_ButtonPlusRequireTrophy->Object());
    TheTouches().Hear({WindowEvent::TouchDown, 0, plus, {}});
    player.Steps(12);
    EXPECT_EQ(form.m_LabelRequireTrophies->Text(), "600");
    player.Steps(150);
    EXPECT_EQ(form.m_LabelRequireTrophies->Text(), "4000");
}

TEST(Clubs, CardsReceivedWhileAwayAreShownUntilTheyAreTaken) {
    Player<TestLobby> player;
    player.Open<Lobby>();
    OnShowReceivedClubCards received;
    received.card = Model<PlayersBaseInfo>().mList.front()->Table();
    received.count = 4;
    EventManager::Instance().TriggerEvent(received);
    EXPECT_EQ(player.Await<PopupClubRequest>().Object().GetDown<Control_PlayerCard>()->m_sd_PlayerCard, received.card);
    EXPECT_TRUE(received.presentation.Running());
    player.Tap<PopupClubRequest>("Take");
    EXPECT_FALSE(received.presentation.Running());
}

TEST(Clubs, TheScreensFollowTheServerWhenAnswersAreLost) {
    NewPlayer player;
    ASSERT_TRUE(player.ReachLobby());
    const int cardId = Model<PlayersBaseInfo>().mList.front()->Table()->CardUID;
    player.Tap<Lobby>("ClubDoor");
    player.Tap<Club_Open>("Next");
    player.Find<ClubListItemInvited>(*player.Await<Club_Recommand>().m_GridInvited).OnClick_Accept();
    player.LoseAnswer();
    Club_Main& home = player.Await<Club_Main>();

    player.server.Game().Transact([=, me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        Server::Call& call = *transaction.Open(me);
        call.Grant({{pe_ItemType::Player, cardId, 5}});
        Server::ClubCall& own = *transaction.OpenClub(call.account.club.idx);
        Server::PostCardRequest(own, own.club.Computers().front(), cardId, 1);
    });
    player.Steps(TestLobby::SettleFrames);
    player.Find<ClubChatListItem_Donation>(*home.m_TableChat).OnClick_Donate();
    player.LoseAnswer();
    EXPECT_GT(DonatedToday(), 0);
    ExpectTheServerToAgree(player.server, cardId);

    player.host->up.stalledUntil = player.host->Now() + 5;  // the link has died, but nobody knows it yet
    player.Write(*home.m_InputChat, "Good evening");
    player.PressReturn();
    EXPECT_EQ(home.m_InputChat->Value(), "");
    player.server.Game().Transact([me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        Server::PostEmoji(*transaction.OpenClub(transaction.Open(me)->account.club.idx), me, 1);  // sent before
    });
    player.Steps(TestLobby::SettleFrames);
    player.host->Cut();
    EXPECT_TRUE(player.Until([&] { return home.m_InputChat->Value() == "Good evening"; }));
    home.m_InputChat->Set("");
    EXPECT_TRUE(player.Until([] { return !ServerInfo::IsWaiting(); }));

    Relations().LeaveClub(false);
    player.LoseAnswer();
    EXPECT_GT(player.Await<Club_Recommand>().m_GridRecommand->Count(), 0u);
}

TEST(Clubs, EveryRefusalThatTapsCanCauseHasItsText) {
    const TestLobby game;
    for (const int number : {6, 7, 8, 9, 10, 12, 13, 14, 15, 17, 18, 20, 21, 28, 31, 32, 34, 35, 36, 37}) {
        const auto code = static_cast<Network::PacketErrorCode>(number);
        EXPECT_NE(KFSLocalization::GetErrorMsg(code).find(' '), std::string::npos) << NameOf(code);
    }
}
