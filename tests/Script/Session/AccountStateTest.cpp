#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/Single.h"
#include "Script/Records/Packages.h"
#include "tests/Script/Session/ScriptedSession.h"

namespace {
struct AccountState : testing::Test, ScriptedSession {
    template<class T> static T& Table() { return TableOf<T>(); }

    ConnectAck& stored = *LogIn();
};
}  // namespace

TEST_F(AccountState, ChestsQueueByTheirEnds) {
    stored.reward_slot = std::make_shared<pd_RewardSlot>();
    for (auto [slot, minutes] : {std::pair(1, 60), {2, -5}, {3, 30}, {4, 90}, {5, 10}}) {
        auto chest = stored.reward_slot->slot_data.emplace_back(std::make_shared<pd_RewardSlotData>());
        chest->slot_idn = slot;
        chest->is_progress = slot != 5;
        chest->complete_at = Now() + TimeSpan::Minutes(minutes);
    }
    const auto state = [&] {
        std::string text;
        for (const auto& chest : {session.Get_EnableRewardBoxOpen(), session.Get_ProgressBox(),
                                  session.Get_QueuedBox(0), session.Get_QueuedBox(1), session.Get_QueuedBox(2)})
            text += chest ? std::to_string(chest->slot_idn) : "-";
        for (int slot = 1; slot <= 5; ++slot) text += session.Get_IsQueueBox(slot) ? "q" : ".";
        return text;
    };
    EXPECT_EQ(state(), "2314-q..q.");
    network.Advance(61 * 60);
    EXPECT_EQ(state(), "24---.....");
}

TEST_F(AccountState, LackOfMoneyLeadsToTheShop) {
    using enum ServerInfo::OnLack;
    session.ports.GetGoodsValue = [](eGoodsType) { return 99; };
    session.ports.Get_PromotionGoods = [](eEventTokenType) { return 1; };
    session.ports.OpenShop = [this](eGoodsType lacking) { Note(NameOf(lacking)); };
    EXPECT_TRUE(session.Check_EnoughMoney(eGoodsType::AD, 1000, OfferShop));
    EXPECT_TRUE(session.Check_EnoughMoney(eGoodsType::GOLD, 99, OfferShop));
    EXPECT_FALSE(session.Check_EnoughPromotion(eEventTokenType::Rare, 2, Nothing));
    EXPECT_EQ(PopupText(), "");
    EXPECT_FALSE(
        session.Check_EnoughMoney(eGoodsType::SHARD, 100, OfferShop, {nullptr, "", [this] { Note("close"); }}));
    Popups().OnClick_OK();
    EXPECT_EQ(TakeEvents(), "close SHARD");
}

TEST_F(AccountState, AQuestIsReportedOnceWhenItIsDone) {
    const int goal = Table<QuestInfoTable>().Get_Questinfo(901)->ConditionCount;
    stored.quest_info->slots = {Parsed<pd_QuestSlot>(R"({"quest_seq":4,"quest_idn":901})")};
    session.OnQuestComplete.Add({nullptr, "test", [this](int quest) { Note(std::to_string(quest)); }});
    for (auto [quest, progress] : {std::pair(5, goal), {4, goal - 1}, {4, goal}, {4, goal}})
        session.UpdateQuestInfo(
            {Parsed<pd_QuestResultData>(Format(R"({{"quest_seq":{0},"progress_count":{1}}})", quest, progress))});
    EXPECT_EQ(TakeEvents(), "901");
}

TEST_F(AccountState, MarksAndBannersAreKeptForTheAccount) {
    session.Add_NotiApperance(
        {Parsed<pd_Appearance>(R"({"appearance_idn":120})"), Parsed<pd_Appearance>(R"({"appearance_idn":10001})")});
    int highest = 0;
    for (const auto& [id, row] : Table<ShopInfoTable>().Get_PackageDictionary()) {
        if (row.Condition != eShopPackageCondition::League) continue;
        stored.package_infos.push_back(Parsed<pd_ShopPackageItemInfo>(Format(R"({{"package_idn":{0}}})", id)));
        highest = std::max(highest, row.ConditionValue);
    }
    session.SavePackageInfo();

    LogIn();  // without packages
    EXPECT_EQ(session.NewItem().ListUniform, std::vector{120});
    EXPECT_TRUE(highest > 0 && PlayerPrefsInfo::GetIntByAccount("SHOWED_BANNER_TOPLEAGUE_{0}") == highest);
    ++account.account_idx;
    LogIn();
    EXPECT_TRUE(session.NewItem().ListUniform.empty());
}

TEST_F(AccountState, LevelRewardsWaitUntilAllAreTaken) {
    ASSERT_FALSE(Table<UserLevelRewardTable>().GetNormal().empty());
    session.Set_UserInfo(0, 500);
    EXPECT_EQ(stored.user_info->UserLevel, 3);
    EXPECT_TRUE(session.IsEnableReward_GrowthFundLevel());
    for (const auto* row : Table<UserLevelRewardTable>().GetAll_Below(3, false))
        session.Get_LevelRewardedList().push_back(row->RewardIDN);
    EXPECT_FALSE(session.IsEnableReward_GrowthFundLevel());
    session.Set_UserInfo(6, 0);
    EXPECT_TRUE(session.IsEnableReward_GrowthFundLevel());
}

TEST_F(AccountState, TheSocialLinkGivesANameAndTakesItBack) {
    WantLog(true);
    server.TakeNames();
    stored.activated_platform = {Parsed<pd_PlatformData>(R"({"platform":"Facebook"})")};
    for (int twice = 0; twice < 2; ++twice) {
        session.SetFacebookName("Ann");
        session.SetFacebookIcon();
    }
    EXPECT_TRUE(session.MyTeamName == "Ann" && stored.appearance_info.size() == 1);
    server.On<Refresh>(
        [this](const auto&) { server.Answer(*Parsed<RefreshAck>(R"({"user_info":{"NickName":"Team7"}})")); });
    Pass();
    EXPECT_EQ(session.MyTeamName, "Team7") << "the server can refuse the name without a word";

    server.On<PlatformRevoke>(
        [this](const auto&) { server.Answer(*Parsed<PlatformRevokeAck>(R"({"now_nickname":"Team8"})")); });
    engine::Run(session.CoRevokeFacebook("link-code"));
    Pass();
    EXPECT_EQ(server.TakeNames(), "FacebookConnectComplete Refresh PlatformRevoke");
    EXPECT_TRUE(stored.user_info->NickName == "Team8" && stored.activated_platform.empty());
    EXPECT_FALSE(Logged("link-code"));
}
