// The options, the account's links and deletion, reports and notices.
#include "Script/App/LobbyChain.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Options/KXVibrateKXT.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Players/ClubMatch.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Account.h"
#include "Script/Records/Teams.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Login/LoadingUI.h"
#include "Script/UI/Notices/PopupBigNPC.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Notices/PopupNPC.h"
#include "Script/UI/Options/OptionManager.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "Script/UI/Options/Popup_UserReport.h"
#include "Script/UI/Platform/SocialLinkSheet.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Toggle.h"
#include "tests/Script/UI/Client.h"

namespace {

const ServerInfo::ConnectAck& Stored() { return *ServerInfo::Instance()->m_ConnectAck; }

// Links the account; without a code, under a new one. The answer may be lost with the connection.
void LinkAccount(TestClient& client, const std::string& code = {}, bool losesAnswer = false) {
    client.Press(*client.Open<OptionManager>().social);
    ASSERT_TRUE(client.Until(TestClient::Shows<SocialLinkSheet>));
    const auto fields = client.Screen<SocialLinkSheet>()->Object().AllDown<InputField>();
    fields.front()->Set("Anna");
    fields.back()->Set(code);
    client.Screen<SocialLinkSheet>()->OnClick_Yes();
    losesAnswer ? client.LoseAnswer() : client.Steps(30);
}

Routine<> Keep(Routine<PopupNPC::eReturnType> question, PopupNPC::eReturnType* answer) { *answer = co_await question; }

}  // namespace

TEST(Options, AreKeptThroughAChangeOfLanguage) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    OptionManager& options = client.Open<OptionManager>();
    for (const auto& toggle : {options.music, options.kilometres, options.chestNotices, options.clubInvitations})
        client.Press(*toggle);
    client.Press(*options.language);
    const auto languages = options.languagePicker->AllDown<MenuButton>();
    ASSERT_EQ(languages.size(), 2u);
    client.Press(*languages.back());
    client.Press(*PopupManager::Instance(), "Main");
    ASSERT_TRUE(client.UntilLobby());

    EXPECT_TRUE(Single::Scene()->IsBeforeScene(eSceneType::Login));
    EXPECT_EQ(KFSLocalization::Language(), eLanguage::Korean);
    EXPECT_TRUE(Stored().user_info->RefuseInvitation);
    const OptionManager& again = client.Open<OptionManager>();
    for (const auto& off : {again.music, again.miles, again.chestNotices, again.clubInvitations})
        EXPECT_FALSE(off->Value()) << off->Object().name;
    for (const auto& on : {again.sounds, again.kilometres, again.manyCameras}) EXPECT_TRUE(on->Value());
    client.Press(*again.music);
    EXPECT_TRUE(Single::Sound()->IsPlayingMainBGM());
}

namespace {
bool Practise(TestClient& client) {
    Lobby::StartPractice();
    return client.Until(
        [] { return KXGameEngineKXT::Living() && Single::ActorCtrl()->Port().IsOpen(eCtrlOrder::HitterControl); });
}
}  // namespace

TEST(Options, OfTheMatchHoldInTheLobbyAndAfterARestart) {
    const auto site = std::make_shared<TestSite>();
    const auto isSilent = [] { return Single::Sound()->GetVolume(eSoundType::SoundMainBGM) == 0; };
    {
        TestClient client(site);
        ASSERT_TRUE(client.ReachLobby());
        ASSERT_TRUE(Practise(client));
        EXPECT_TRUE(Single::ActorCtrl()->Port().HitterControl(eHitterControl::OneHand));
        auto& ofMatch = *client.Screen<KXUIInGameOptionManager>();
        ofMatch.OnUIEventOpenOption();
        client.Steps(12);
        client.Press(*ofMatch.m_pMute);
        client.Press(*ofMatch.m_pVibration);
        client.Press(ofMatch, "Leave");
        ASSERT_TRUE(client.UntilLobby());
        EXPECT_TRUE(isSilent());

        const OptionManager& options = client.Open<OptionManager>();
        for (const auto& off : {options.music, options.sounds, options.vibration}) EXPECT_FALSE(off->Value());
        client.Press(*options.music);
        EXPECT_TRUE(options.music->Value() && options.sounds->Value());
    }
    TestClient client(site);
    ASSERT_TRUE(client.ReachLobby());
    EXPECT_FALSE(isSilent());
    EXPECT_FALSE(Single::Vibrate()->m_bIsOn);
    ASSERT_TRUE(Practise(client));
    EXPECT_EQ(KXUIHitterControllerManager::ControllType(), eHitterControl::OneHand);
}

TEST(Options, WhatTheLobbyHasSwitchedOffTheMatchSwitchesOn) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    const auto ofMatch = [&]() -> KXUIInGameOptionManager& {
        EXPECT_TRUE(Practise(client));
        auto& options = *client.Screen<KXUIInGameOptionManager>();
        options.OnUIEventOpenOption();
        client.Steps(12);
        return options;
    };
    const auto leave = [&](KXUIInGameOptionManager& options) -> const OptionManager& {
        client.Press(options, "Leave");
        EXPECT_TRUE(client.UntilLobby());
        return client.Open<OptionManager>();
    };
    client.Press(*client.Open<OptionManager>().music);
    KXUIInGameOptionManager& first = ofMatch();
    EXPECT_EQ(first.m_pLabelBGM->Text(), "0");
    EXPECT_EQ(first.m_pLabelEffect->Text(), "70");
    EXPECT_EQ(Single::Sound()->CurruentBGM, eSoundID::None);
    Drag(*first.m_pSliderBGM, {60, 0});
    client.Steps(3);
    EXPECT_GT(Single::Sound()->GetVolume(eSoundType::SoundMainBGM), 0);
    EXPECT_NE(Single::Sound()->CurruentBGM, eSoundID::None) << "nothing plays";

    const OptionManager& ofLobby = leave(first);
    EXPECT_TRUE(ofLobby.music->Value() && ofLobby.sounds->Value());
    client.Press(*ofLobby.music);
    client.Press(*ofLobby.sounds);
    KXUIInGameOptionManager& second = ofMatch();
    EXPECT_TRUE(second.m_pMute->Value());
    client.Press(*second.m_pMute);
    for (const auto& label : {second.m_pLabelBGM, second.m_pLabelEffect}) EXPECT_NE(label->Text(), "0");
    const OptionManager& after = leave(second);
    EXPECT_TRUE(after.music->Value() && after.sounds->Value());
    client.Press(*after.sounds);
    KXUIInGameOptionManager& third = ofMatch();
    EXPECT_EQ(third.m_pLabelCommmentary->Text(), "0");
    Drag(*third.m_pSliderEffect, {60, 0});
    client.Steps(3);
    EXPECT_EQ(third.m_pLabelCommmentary->Text(), "70") << "one switch has turned off both";
}

TEST(Options, ALinkBringsTheTeamToAnotherDevice) {
    const auto home = std::make_shared<TestSite>(), away = std::make_shared<TestSite>();
    away->server = home->server;
    std::string code;
    int64_t account = 0;
    {
        TestClient client(home);
        ASSERT_TRUE(client.ReachLobby());
        LinkAccount(client, {}, true);
        EXPECT_TRUE(SNSLoginManager::Instance()->IsLoginFacebook());
        EXPECT_EQ(Stored().user_info->NickName, "Anna");
        code = Platform::PlatformManager::Find<Platform::FacebookPlatform>()->FacebookUserID;
        account = Stored().account_idx;
    }
    TestClient client(away);
    ASSERT_TRUE(client.ReachLobby());
    ASSERT_NE(Stored().account_idx, account);
    LinkAccount(client, code);
    ASSERT_TRUE(client.Shows<PopupBigNPC>());
    client.Press(*client.Screen<PopupBigNPC>(), "Main");
    ASSERT_TRUE(client.UntilLobby());
    EXPECT_EQ(Stored().account_idx, account);

    client.Press(*client.Open<OptionManager>().social);
    EXPECT_FALSE(SNSLoginManager::Instance()->IsLoginFacebook());
}

TEST(Options, DeletionTakesTwoAnswers) {
    TestLobby lobby;
    lobby.Press(lobby.Open<OptionManager>(), "Delete");
    const PopupDeleteAccount& popup = *lobby.Screen<PopupDeleteAccount>();
    for (int half = 0; half < 2; ++half) Press(*popup.other);  // a double click is one answer
    lobby.Steps(40);
    EXPECT_FALSE(Stored().account_deleted_reserve);
    lobby.PressBack();
    EXPECT_TRUE(lobby.Shows<OptionManager>());
    lobby.Press(popup, "Other");
    EXPECT_TRUE(PopupDeleteAccount::Check_DeleteAccoaunt());
    lobby.Press(popup, "Main");
    EXPECT_TRUE(lobby.runtime.QuitAsked());
}

TEST(Options, TheTutorialsTeamBelongsToTheAccount) {
    TestLobby lobby;
    ServerInfo::Instance()->AccountIdx = 122;  // the id of the opponent's row
    lobby.Press(lobby.Open<OptionManager>(), "Tutorial");
    const auto& teams = TableOf<TeamTable>();
    EXPECT_EQ(teams.GetUserTeamData()->TeamUID, 122);
    EXPECT_EQ(teams.GetOpponentTeamData()->TeamUID, -1);
    EXPECT_EQ(Single::GameInfo()->GetHomeTeamUID(), 122);
    EXPECT_TRUE(Single::GameInfo()->AgainTutorial && Single::Scene()->IsCurrentScene(eSceneType::InGame));
}

TEST(Reports, OneFromAMatchWaitsForTheLobby) {
    using Tcp::Session::Game::C2S_ReportNotice;
    const auto waiting = [] { return PlayerPrefsInfo::GetInfoAccountIdx<C2S_ReportNotice>("REPORT_NOTICE"); };
    TestLobby lobby;
    auto& form = lobby.Open<Popup_UserReport>();
    form.Set(Popup_UserReport::eCategory::Player, {77, "Marlo", "", "", "", ""}, true);
    form.OnClick_Send();
    EXPECT_FALSE(waiting());  // nothing is ticked
    lobby.Press(*form.reasons[0]);
    lobby.Press(*form.reasons[2]);
    lobby.Press(*form.send);
    ASSERT_TRUE(waiting());
    EXPECT_EQ(static_cast<int>(waiting()->report_type), 4 + 16);
    EXPECT_EQ(waiting()->idx_value, 77);
    LobbyChain::ReportNotice();
    EXPECT_FALSE(waiting());
}

TEST(Notices, AMaintenanceWarnsAndThenBlocks) {
    using enum PopupNPC::eReturnType;
    const struct {
        int minutesLeft;
        const char* button;  // none: no notice shows
        PopupNPC::eReturnType answer;
    } cases[] = {
        {0, nullptr, None}, {4, "Main", Cancel}, {10, "Main", Confirm}, {10, "Other", Cancel}, {25, nullptr, None}};
    TestLobby lobby;
    for (const auto& c : cases) {
        ServerInfo::Instance()->MaintenanceStartDate = ServerInfo::ServerTime() + TimeSpan::Minutes(c.minutesLeft);
        PopupNPC::eReturnType answer = Maintenance;
        engine::Run(Keep(PopupNPC::CheckMaintenance(), &answer));
        lobby.Steps(TestLobby::SettleFrames);
        ASSERT_EQ(lobby.Shows<PopupNPC>(), c.button != nullptr) << c.minutesLeft;
        if (c.button) lobby.Press(*lobby.Screen<PopupNPC>(), c.button);
        EXPECT_EQ(answer, c.answer) << c.minutesLeft;
    }
}

TEST(Notices, ATouchBesideAPurchaseAndTheBackKeyCancelItOnce) {
    TestLobby lobby;
    for (const bool byKey : {false, true}) {
        int bought = 0, cancelled = 0;
        auto& popup = lobby.Open<PopupBuySomething>();
        popup.Open_Popup_Buy_OnlyMessage(eGoodsType::GOLD, 5, "Buy", "Now?", {nullptr, "Buy", [&] { ++bought; }},
                                         {nullptr, "Cancel", [&] { ++cancelled; }});
        byKey ? lobby.PressBack() : lobby.Press(popup, "Curtain");
        popup.OnClick_Main();
        EXPECT_EQ(std::pair(bought, cancelled), std::pair(0, 1)) << byKey;
    }
}

TEST(LoadingScreen, MarksTheEarliestOfTheBestBatters) {
    TestLobby lobby;
    PrepareClubMatch({.bPlayed = true});
    TeamData& rival = *TableOf<TeamTable>().GetOpponentTeamData();
    for (const eEnterOrder orderID : {eEnterOrder::STARTTING_HITTER_3, eEnterOrder::STARTTING_HITTER_7})
        rival.m_pd_TeamInfo->players_batting_average.Set(rival.dicEnterPlayer.Get(orderID), 0.3f);
    const auto& screen = lobby.Open<LoadingUI>();
    const auto& rows = screen.arr_StartingLineupItem;
    ASSERT_EQ(rows.size(), 9u);
    for (size_t i = 0; i < rows.size(); ++i) {
        EXPECT_EQ(rows[i]->Object().Get<StateLooks>()->Is("Best"), i == 2) << i;
        EXPECT_EQ(rows[i]->label_avg->Text(), i == 2 || i == 6 ? "0.300" : "0.000");
    }
}

TEST(LoadingScreen, TheCoachWearsWhatTheOpponentWillWear) {
    TestLobby lobby;
    PrepareClubMatch({.bPlayed = true, .clubs = "Lanterns,Mittens"});
    const TeamTable& teams = TableOf<TeamTable>();
    teams.GetUserTeamData()->strUniformInfo = "Lanterns";
    auto& screen = lobby.Open<LoadingUI>();
    for (const auto& [isVisitor, uniform, worn] : std::initializer_list<std::tuple<bool, const char*, const char*>>{
             {false, "Keys", "Keys"}, {true, "Keys", "Kettles"}, {true, "Lanterns", "Kettles"}}) {
        Single::GameInfo()->m_bIsHomeToUser = isVisitor;
        teams.GetOpponentTeamData()->strUniformInfo = uniform;
        screen.Focus(false);  // the same screen serves the next match
        EXPECT_EQ(screen.coach->sprite, Format("Toy.Arms.Veteran.{0}", worn)) << uniform;
    }
}
