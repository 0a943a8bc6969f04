// Quests, achievements, rewarded adverts, attendance and gifts, by touches against the real server.
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Platform/TestAdvertSheet.h"
#include "Script/UI/Quests/AchievementCard.h"
#include "Script/UI/Quests/AchievementPopup.h"
#include "Script/UI/Quests/AchievementUI.h"
#include "Script/UI/Quests/AttendanceItem.h"
#include "Script/UI/Quests/GiftBoxCard.h"
#include "Script/UI/Quests/GiftBoxUI.h"
#include "Script/UI/Quests/GiftBoxUI_Popup.h"
#include "Script/UI/Quests/PopupAD.h"
#include "Script/UI/Quests/PopupAD_Item.h"
#include "Script/UI/Quests/Popup_Attendancebook.h"
#include "Script/UI/Quests/QuestCard.h"
#include "Script/UI/Quests/QuestRules.h"
#include "Script/UI/Quests/QuestUI.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/ui/Label.h"
#include "server/Call.h"
#include "server/Economy/Gifts.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Lobby.h"

using namespace ClientGameData;
using namespace PacketData;

namespace {

int64_t Held(eGoodsType goods) { return Model<Goods>().GetGoodsValue(goods); }

// The sample account in its lobby.
struct Quests : testing::Test, TestLobby {
    Quests() : lobby(Open<Lobby>()) {}

    static void OnServer(const std::function<void(Server::Call&)>& act) {  // which can't see the client
        const int64_t account = ServerInfo::Instance()->AccountIdx;
        SampleServer().Game().Transact([&](Server::Transaction& transaction) { act(*transaction.Open(account)); });
    }
    void Edit(const std::function<void(Server::Call&)>& change) {
        OnServer(change);
        ::Run(ServerInfo::Instance()->ReqRefresh({eRefresh::Quest, eRefresh::Goods}));
        Settle();
    }
    static void Pass(TimeSpan span) {
        SampleServer().Pass(span);
        ServerClock::Instance().Fix(SampleServer().Time());
    }
    void Settle() {
        Steps(SettleFrames);
        ASSERT_TRUE(Until([] { return !ServerInfo::IsWaiting(); }));
    }
    template<class T> T& Enter(std::string_view door) {
        Press(lobby, door);
        Settle();
        if (!Shows<T>()) throw std::runtime_error("The door leads elsewhere");
        return *Screen<T>();
    }
    void LoseAnswerTo(const std::function<void()>& ask) {
        errorsWanted = true;  // the cut is logged
        auto& network = dynamic_cast<MemoryHost&>(TheTransport());
        network.down.stalledUntil = network.Now() + 2;
        ask();
        Steps(SettleFrames);
        network.Cut();
    }
    // Taps through whatever presents a reward, until the target can be touched again.
    void TapUntilFree(const SceneObject& target) {
        Settle();
        ASSERT_TRUE(Until([&] {
            if (Reach(target)) return true;
            if (auto* chests = Screen<Reward_Boxes_Temp>()) chests->OnClick_Tab();
            return false;
        }));
    }
    static void ExpectServerAgrees() {
        Server::Account stored;
        OnServer([&](Server::Call& call) { stored = call.account; });
        for (const eGoodsType goods : {eGoodsType::GOLD, eGoodsType::GEM, eGoodsType::QUEST})
            EXPECT_EQ(Held(goods), stored.goods[goods]) << NameOf(goods);
        const pd_SeasonPassData& pass = *Model<SeasonInfo>().SeasonPassData;
        EXPECT_EQ(pass.score_point, stored.pass.score_point);
        EXPECT_EQ(pass.is_platinumpass, stored.pass.is_platinumpass);
        ASSERT_EQ(QuestRules::Held().slots.size(), stored.quests.slots.size());
        for (const auto& slot : stored.quests.slots)
            EXPECT_TRUE(FindRecord(QuestRules::Held().slots, &pd_QuestSlot::quest_seq, slot.quest_seq));
    }
    static std::string Toast() { return PopupManager::Instance()->m_pShown.value().strMsg; }

    Lobby& lobby;
};

void CompleteAllQuests(Server::Call& call) {
    for (pd_QuestSlot& slot : call.account.quests.slots) slot.now_progress = 1000;
}

}  // namespace

TEST_F(Quests, AClaimPaysOnceAndMakesRoomForABoughtQuest) {
    Edit(CompleteAllQuests);
    QuestUI& screen = Enter<QuestUI>("Quests");
    const auto cards = screen.Object().AllDown<QuestCard>();
    const int64_t medals = Held(eGoodsType::QUEST) + cards[0]->Slot()->quest_medal_reward->goods_value;
    cards[0]->OnClick_Get();
    cards[1]->OnClick_Get();
    TapUntilFree(*screen.Object().Below("Leave"));
    ASSERT_TRUE(Until([&] { return !cards[0]->GettingReward; }));
    EXPECT_EQ(QuestRules::Held().slots.size(), 2u);
    EXPECT_TRUE(screen.label_slider->Text().starts_with(Format("{0}/", medals)));
    ExpectServerAgrees();

    const int64_t gems = Held(eGoodsType::GEM);
    Press(*cards[2]->go_GetMission);
    Steps(SettleFrames);
    Press(*Screen<PopupBuySomething>(), "Main");
    Settle();
    EXPECT_TRUE(cards[2]->Slot());
    EXPECT_LT(Held(eGoodsType::GEM), gems);
    ExpectServerAgrees();

    PressBack();
    EXPECT_EQ(lobby.m_LobbyUISet->label_newQuest->Text(), "2") << "the complete ones; the new one has been seen";
}

TEST_F(Quests, AHastyClickerReplacesNoQuest) {
    QuestUI& screen = Enter<QuestUI>("Quests");
    for (const int replacedToday : {0, 1}) {  // the first is free
        Edit([=](Server::Call& call) { call.account.quests.changedToday = replacedToday; });
        for (const QuestCard* card : screen.Object().AllDown<QuestCard>()) {
            if (!card->go_btnChange->ActiveInTree()) continue;
            const int64_t quest = card->Slot()->quest_seq, gems = Held(eGoodsType::GEM);
            const Vec2 at = Reach(*card->go_btnChange).value();
            for (int click = 0; click < 3; ++click, Steps(7)) Click(at);
            Settle();
            EXPECT_EQ(card->Slot()->quest_seq, quest);
            EXPECT_EQ(Held(eGoodsType::GEM), gems);
            if (!Reach(*screen.Object().Below("Leave"))) PressBack();
        }
    }
}

// Else the next one would be paid for without a question.
TEST_F(Quests, AFreeReplacementCountsThoughItsAnswerIsLost) {
    Enter<QuestUI>("Quests").Object().AllDown<QuestCard>().front()->OnClick_Change();
    LoseAnswerTo([] { PopupManager::Instance()->OnClick_OK(); });
    EXPECT_TRUE(Until([] { return QuestRules::Held().refresh_count == 1; }));
}

// A second claim would end the session.
TEST_F(Quests, AClaimWhoseAnswerIsLostIsNotOfferedAgain) {
    Edit(CompleteAllQuests);
    const auto cards = Enter<QuestUI>("Quests").Object().AllDown<QuestCard>();
    LoseAnswerTo([&] { cards[0]->OnClick_Get(); });
    EXPECT_TRUE(Until([&] { return !cards[2]->Slot(); }));
    ExpectServerAgrees();
}

TEST_F(Quests, ABoughtQuestAppearsThoughItsAnswerIsLost) {
    Edit([](Server::Call& call) { call.account.quests.slots.clear(); });
    const auto cards = Enter<QuestUI>("Quests").Object().AllDown<QuestCard>();
    Press(*cards[0]->go_GetMission);
    Steps(SettleFrames);
    LoseAnswerTo([&] { Press(*Screen<PopupBuySomething>(), "Main"); });
    EXPECT_TRUE(Until([&] { return cards[0]->Slot() != nullptr; }));
    Settle();
    ExpectServerAgrees();
}

TEST_F(Quests, ARefusedClaimLeavesTheCardsFree) {
    exceptionsWanted = true;
    for (const auto& slot : QuestRules::Held().slots) slot->now_progress = 1000;
    const auto cards = Enter<QuestUI>("Quests").Object().AllDown<QuestCard>();
    Press(*cards[2]->button_Get);
    Settle();
    EXPECT_FALSE(cards[0]->GettingReward || cards[2]->GettingReward);
    ExpectServerAgrees();
}

TEST_F(Quests, OnlyTheFirstSwapOfTheDayIsFree) {
    Edit([](Server::Call& call) {
        for (pd_QuestSlot& slot : call.account.quests.slots) slot.now_progress = 0;
    });
    QuestCard& card = *Enter<QuestUI>("Quests").Object().GetDown<QuestCard>();
    for (const bool isFree : {true, false, true}) {
        const int64_t gems = Held(eGoodsType::GEM), swapped = card.Slot()->quest_seq;
        Press(*card.go_btnChange);
        Steps(SettleFrames);
        Press(isFree ? *PopupManager::Instance() : static_cast<BaseUI&>(*Screen<PopupBuySomething>()), "Main");
        Settle();
        EXPECT_NE(card.Slot()->quest_seq, swapped);
        EXPECT_EQ(Held(eGoodsType::GEM) == gems, isFree);
        ExpectServerAgrees();
        if (isFree) continue;
        Pass(TimeSpan::Days(1));
        Settle();
    }
}

TEST_F(Quests, TheEmptyCardFetchesItsQuestWhenTheTimeHasCome) {
    Edit(CompleteAllQuests);
    QuestUI& screen = Enter<QuestUI>("Quests");
    const auto cards = screen.Object().AllDown<QuestCard>();
    Press(*cards[0]->button_Get);
    TapUntilFree(*screen.Object().Below("Leave"));
    ASSERT_TRUE(Until([&] { return !cards[2]->Slot(); }));
    LoseAnswerTo([this] {
        Pass(TimeSpan::Hours(9));
        Steps(40);  // it looks at its clock once a second
    });
    EXPECT_TRUE(Until([&] { return cards[2]->Slot() != nullptr; }));
    Settle();
    ExpectServerAgrees();
}

TEST_F(Quests, AFullGaugeOpensTheChestOnce) {
    Edit([](Server::Call& call) { call.account.goods[eGoodsType::QUEST] = 100; });
    const int64_t left = 100 - QuestRules::Held().need_medal;
    QuestUI& screen = Enter<QuestUI>("Quests");
    EXPECT_TRUE(Reach(*screen.Object().Below("Open")));
    screen.OnClick_Get();
    screen.OnClick_Get();
    TapUntilFree(*screen.Object().Below("Leave"));
    EXPECT_EQ(Held(eGoodsType::QUEST), left);
    ExpectServerAgrees();
}

TEST(AchievementChains, ThoseThatCanBeClaimedComeFirstAndCompleteOnesShowTheirLastStep) {
    OrderedMap<int, AchievementChain::Step> table;
    for (const auto [id, order, needs] : {std::array{1, 1, 5}, {2, 5, 3}, {3, 2, 1}, {4, 2, 3}, {5, 3, 1}, {6, 4, 1}}) {
        AchievementChain::Step step;
        step.AchieveIDN = id, step.AchieveOrder = order, step.ConditionCount = needs;
        step.Condition = eAchievementCondition::Wins;
        step.AchieveVisible = id != 6;
        table.Set(id, step);
    }
    AchievementChain::Progress progress;
    FindOrAdd(progress.count, &pd_AchievementCount::achievement_type, static_cast<int>(eAchievementCondition::Wins))
        ->achievement_count = 3;
    for (const int id : {3, 5}) FindOrAdd(progress.reward_data, &pd_AchievementRewardedData::achievement_idn, id);

    std::string shown;
    for (const AchievementChain& chain : AchievementChain::AllOf(table, progress))
        shown += Format("{0}{1} ", chain.Current().AchieveIDN,
                        chain.IsClaimable()  ? "!"
                        : chain.IsComplete() ? "."
                                             : "");
    EXPECT_EQ(shown, "4! 2! 1 5. ");
}

TEST_F(Quests, AnAchievementGivesEachOfItsStepsAndThenItsFrame) {
    OnServer([](Server::Call& call) { call.account.match.elo_point = call.account.match.highest_elo_point = 2500; });
    AchievementUI::Open();
    Settle();
    AchievementUI& screen = *Screen<AchievementUI>();
    AchievementCard& card = *screen.Object().GetDown<AchievementCard>();
    const size_t looks = GameDataManager::StoredAnswer().appearance_info.size();
    int claims = 0;
    for (; card.Chain().Current().AchieveOrder == 1 && claims < 9; ++claims) {
        EXPECT_EQ(std::ranges::count_if(card.gos_activestar, [](const auto& star) { return star->ActiveSelf(); }),
                  claims);
        Press(*card.rewardTile);
        Steps(SettleFrames);
        Press(*screen.m_AchievementPopup, "Collect");
        TapUntilFree(*card.rewardTile);
    }
    EXPECT_EQ(claims, 5);
    EXPECT_EQ(GameDataManager::StoredAnswer().appearance_info.size(), looks + 1);
    ExpectServerAgrees();

    for (const bool showsGoal : {true, false}) {
        Press(card, "Help");
        EXPECT_EQ(card.label_desc->Visible(), showsGoal);
    }
    Press(*card.rewardTile);
    PressBack();
    EXPECT_TRUE(screen.IsOpen() && !screen.m_AchievementPopup->Object().ActiveSelf());
}

TEST_F(Quests, FourAdvertsClimbTheLadder) {
    PopupAD& screen = Enter<PopupAD>("Button_AD");
    for (PopupAD_Item* step : screen.Object().AllDown<PopupAD_Item>()) {
        ASSERT_TRUE(Until([&] { return step->button_ViewAD->Enabled(); }));
        Press(*step->button_ViewAD);
        ASSERT_TRUE(Until([&] { return !ServerInfo::IsWaiting(); }));
        TapUntilFree(*screen.Object().Below("Leave"));
    }
    EXPECT_TRUE(screen.Go_AD_Done->ActiveSelf());
    EXPECT_EQ(lobby.m_LobbyUISet->button_AD->State(), ButtonState::Disabled);
    ExpectServerAgrees();

    lobby.m_LobbyUISet->alarm_lineup->SetActive(false);
    PressBack();
    EXPECT_TRUE(lobby.m_LobbyUISet->alarm_lineup->ActiveSelf()) << "he has won cards";
}

TEST_F(Quests, AnAdvertForAStepThatHasPassedIsTakenLaterWithoutAVideo) {
    PopupAD& screen = Enter<PopupAD>("Button_AD");
    const auto steps = screen.Object().AllDown<PopupAD_Item>();
    const auto state = [] { return AdvertStep{2}.StateIn(Model<AD>().Data->progress_state); };
    ASSERT_TRUE(Until([&] { return steps[0]->button_ViewAD->Enabled(); }));
    Press(*steps[0]->button_ViewAD);
    ASSERT_TRUE(Until(Shows<TestAdvertSheet>));
    OnServer([](Server::Call& call) { call.account.adverts.taken = 1; });
    ASSERT_TRUE(Until([&] { return state() == AdvertStep::State::Receive; }));
    Settle();

    Platform::PlatformManager::Find<Platform::IronSourcePlatform>()->IsReadyAD = false;
    Press(*steps[1]->button_ViewAD);
    Settle();
    EXPECT_EQ(state(), AdvertStep::State::Received);
    ExpectServerAgrees();
}

TEST_F(Quests, ADayOfAttendanceIsCollectedOnlyWhenItIsOpenAndOnlyOnce) {
    Attendance& books = Model<Attendance>();
    const auto days = Enter<Popup_Attendancebook_New>("Go_Attendance").Object().AllDown<AttendanceItem>();
    ASSERT_EQ(days.size(), 7u);
    const int opened = std::exchange(books.ActiveLastDay_NewUser, 5);
    Press(*days[6]);
    EXPECT_EQ(Toast(), "Days until this opens: 2");
    PopupManager::Instance()->Close_Popup();
    books.ActiveLastDay_NewUser = opened;

    const int64_t gems = Held(eGoodsType::GEM);
    days[5]->OnClick_GetReward();
    days[5]->OnClick_GetReward();
    Settle();
    EXPECT_EQ(Held(eGoodsType::GEM), gems + 100);
    ExpectServerAgrees();
    Press(*days[5]);
    EXPECT_EQ(Toast(), "You have this reward already.");
}

TEST_F(Quests, ADoubleClickOnADaysClaimSaysNothing) {
    const auto days = Enter<Popup_Attendancebook_New>("Go_Attendance").Object().AllDown<AttendanceItem>();
    const Vec2 claim = Reach(days.at(5)->ticket->claim->Object()).value();
    for (int click = 0; click < 2; ++click, Steps(SettleFrames)) Click(claim);
    EXPECT_FALSE(days[5]->ticket->claim->Active());
    EXPECT_FALSE(PopupManager::Instance()->IsOpenPopupType(PopupType::Type4_Toast));
}

TEST(GiftBox, ListsWhatIsUnclaimedFirstAndLeavesANotice) {
    GiftBoxUI::Gifts gifts;
    EXPECT_EQ(GiftBoxUI::NoticeFor(gifts), GiftNotiType::None);
    const auto claimed = FindOrAdd(gifts, &pd_GiftInfo::gift_seq, int64_t{5});
    claimed->is_rewarded = true;
    EXPECT_EQ(GiftBoxUI::NoticeFor(gifts), GiftNotiType::None);
    claimed->shortcut_type = ShortCutType::Web;
    EXPECT_EQ(GiftBoxUI::NoticeFor(gifts), GiftNotiType::Shoutcut);
    for (const int64_t seq : {9, 3}) FindOrAdd(gifts, &pd_GiftInfo::gift_seq, seq);
    EXPECT_EQ(GiftBoxUI::NoticeFor(gifts), GiftNotiType::Gift);

    std::string order;
    for (const auto& gift : GiftBoxUI::Sorted(gifts)) order += std::to_string(gift->gift_seq);
    EXPECT_EQ(order, "395");
}

TEST_F(Quests, GiftsAreClaimedAndLeadOn) {
    OnServer([](Server::Call& call) {
        call.account.gifts.clear();
        Server::SendHostGift(call, Server::Item(eGoodsType::GOLD, 700));
        call.account.gifts.back().shortcut_type = ShortCutType::Scene;
        call.account.gifts.back().shortcut = "Mission";
    });
    const int64_t gold = Held(eGoodsType::GOLD);
    GiftBoxUI& screen = Enter<GiftBoxUI>("Go_GiftBox");
    const GiftBoxCard& row = *screen.Object().GetDown<GiftBoxCard>();
    const std::string timeLeft = row.label_ramnanttime->Text();
    Pass(TimeSpan::Minutes(5));
    Settle();
    EXPECT_NE(row.label_ramnanttime->Text(), timeLeft);
    Press(*row.go_Claim);
    Settle();
    EXPECT_EQ(Held(eGoodsType::GOLD), gold + 700);

    screen.m_GiftBoxUI_Popup->Set(GiftBoxUI_Popup::Outcome::Accepted, {});
    PressBack();
    Press(*row.go_ShortCut);
    Settle();
    EXPECT_TRUE(Shows<QuestUI>() && !screen.IsOpen());
    EXPECT_TRUE(lobby.m_LobbyUISet->go_GiftBox->ActiveSelf() && !lobby.m_LobbyUISet->go_FullGiftBox->ActiveSelf());
}

TEST_F(Quests, TheDoorOfTheGiftsGoesOnceTheLastHasRunOut) {
    OnServer([](Server::Call& call) { call.account.gifts.clear(); });
    Press(lobby, "Go_GiftBox");
    Settle();
    EXPECT_FALSE(Shows<GiftBoxUI>() || lobby.m_LobbyUISet->go_GiftBox->ActiveSelf());
    EXPECT_EQ(Toast(), "This is no longer available.");
}

// The reconnection brings the pass, and then the claim is answered after all.
TEST_F(Quests, ATicketsPassPointsCountOnceThoughItsAnswerIsLost) {
    OnServer([](Server::Call& call) {
        call.account.gifts.clear();
        Server::SendHostGift(call, Server::Item(pe_ItemType::PlatinumPassTicket, 0));
    });
    GiftBoxUI& screen = Enter<GiftBoxUI>("Go_GiftBox");
    LoseAnswerTo([&] { Press(*screen.Object().GetDown<GiftBoxCard>()->go_Claim); });
    ASSERT_TRUE(Until([&] { return !screen.IsOpen(); }));
    ExpectServerAgrees();
}

TEST_F(Quests, APassTicketIsUsedOnlyForAPassThatIsNotHeld) {
    OnServer([](Server::Call& call) {
        call.account.gifts.clear();
        for (const pe_ItemType ticket : {pe_ItemType::GoldPassTicket, pe_ItemType::PlatinumPassTicket})
            Server::SendHostGift(call, Server::Item(ticket, 0));
    });
    GiftBoxUI& screen = Enter<GiftBoxUI>("Go_GiftBox");
    const auto rows = screen.Object().AllDown<GiftBoxCard>();
    EXPECT_EQ(rows[0]->label_amount->Text(), "Golden Pass");
    Press(*rows[0]->go_Claim);
    EXPECT_EQ(Toast(), "You have the Golden Pass already.");
    PopupManager::Instance()->Close_Popup();
    Press(*rows[1]->go_Claim);
    Settle();
    EXPECT_FALSE(screen.IsOpen());
    EXPECT_TRUE(Model<SeasonInfo>().IsPlatinumPass());
    ExpectServerAgrees();
}
