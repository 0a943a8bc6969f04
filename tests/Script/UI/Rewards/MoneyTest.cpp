#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Framework/Single.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/LobbyUserUI.h"
#include "Script/UI/Lobby/UserLevelUp.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Money/MoveItemController.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Quests/QuestUI.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "Script/UI/Shop/PopupPiggyBank.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "tests/Script/UI/Lobby.h"

namespace {

using enum eGoodsType;

ClientGameData::Goods& Purse() { return ClientGameData::Model<ClientGameData::Goods>(); }

std::shared_ptr<PacketData::pd_Goods> Amount(eGoodsType type, int64_t value) {
    auto goods = std::make_shared<PacketData::pd_Goods>();
    goods->goods_idn = type;
    goods->goods_value = value;
    return goods;
}

MoneyUI& OpenBar(TestLobby& lobby) {
    Purse().SetGoodsData({Amount(GOLD, 700), Amount(GEM, 20)}, false);
    MoneyUI& bar = lobby.Open<MoneyUI>();
    bar.Show(true);
    return bar;
}

TEST(Flock, EveryIconButTheLastCountsAndTheLastEndsIt) {
    TestLobby lobby;
    SceneObject& target = *OpenBar(lobby).Gold_Controller->go_animTarget;
    const struct {
        int icons, batch, counted;
    } cases[] = {{1, 1, 0}, {0, 1, 0}, {5, 2, 4}, {2, 5, 1}, {500, 20, 99}, {5, 0, 0}};
    for (const auto& [icons, batch, counted] : cases) {
        SO_MoveEffect flight;
        flight.m_iCrateCount = icons;
        flight.m_iOneCrateCount = batch;
        int pieces = 0, ends = 0;
        KXUIManager::Instance()->OpenUI<MoneyEffectController>()->StartEffect(
            flight, target, 1, {nullptr, "end", [&](MoneyController&) { ++ends; }},
            {nullptr, "piece", [&](float) { ++pieces; }});
        EXPECT_TRUE(lobby.Until([&] { return ends > 0; }, 75)) << icons << " icons must find their way in 2.5 s";
        lobby.Steps(30);
        EXPECT_EQ(std::pair(pieces, ends), std::pair(counted, 1)) << icons << " in batches of " << batch;
        EXPECT_FALSE(lobby.Shows<MoneyEffectController>());
    }
}

TEST(MoneyBar, TheMainScreenChoosesTheDisplays) {
    const struct {
        std::string_view screen;
        bool shards;
        int displays;
    } cases[] = {{"Lobby", true, 6},     {"Shop", false, 6},         {"Shop", true, 14},
                 {"CardMenu", false, 6}, {"CardMenu", true, 10},     {"EventPromotion_Selector", true, 20},
                 {"PvP_Match", true, 0}, {"LeagueInfoMain", true, 0}};
    for (const auto& [screen, shards, displays] : cases)
        EXPECT_EQ(MoneyUI::LayoutFor(screen, shards).displays, displays) << screen;
    const auto nameOf = [](const UIClass* screen) { return FullName(screen->type); };
    for (const std::string_view screen : MoneyUI::ScreensWithRule())
        EXPECT_EQ(std::ranges::count(UIClass::All(), screen, nameOf), 1) << screen;
}

TEST(MoneyBar, StandsInTheHeaderOfAPageOverTheLobby) {
    TestLobby lobby;
    const MoneyUI& bar = OpenBar(lobby);
    lobby.Open<Lobby>();
    const float topInLobby = bar.row->stretch.top.value_or(0);
    QuestUI& page = lobby.Open<QuestUI>();
    EXPECT_LT(bar.row->stretch.top.value_or(0), topInLobby);
    page.Hide();
    EXPECT_EQ(bar.row->stretch.top.value_or(0), topInLobby);
    lobby.Open<PopupPiggyBank>();
    EXPECT_EQ(bar.row->stretch.top.value_or(0), topInLobby);
}

TEST(MoneyBar, GoodsOfPackagesFlyTogetherAndSettleOnTheModel) {
    TestLobby lobby;
    MoneyUI& bar = OpenBar(lobby);
    auto package = std::make_shared<PacketData::pd_GetItemResult>();
    package->add_goods = {Amount(GOLD, 100), Amount(SHARD, 5), Amount(GOLD, 200)};
    package->result_goods = {Amount(GOLD, 1000), Amount(SHARD, 5)};
    KXUtil::Update_PurchaseItem(package, eUpdateItem::Default);
    KXUtil::Play_PurchaseItem(package, {});
    const Label& gold = *bar.Gold_Controller->label_value;
    EXPECT_EQ(gold.Text(), "700");
    EXPECT_TRUE(bar.Shard_Controller->Active());
    ASSERT_TRUE(lobby.Until([&] { return gold.Text() != "700"; }));
    EXPECT_LT(ReadInt(gold.Text()).value_or(1000), 1000);
    ASSERT_TRUE(lobby.Until([&] { return !bar.IsPlaying(); }));
    EXPECT_EQ(gold.Text(), "1,000");
    EXPECT_FALSE(bar.Shard_Controller->Active());

    bar.PlayGoodsAnim_Add(GOLD, 5000, {});
    Purse().SetGoodsData(GOLD, 42, true);  // a change of the model cuts the count-up short
    lobby.Steps(2);
    EXPECT_FALSE(bar.IsPlaying());
    EXPECT_FALSE(lobby.Shows<MoneyEffectController>());
    EXPECT_EQ(gold.Text(), "42");
}

TEST(MoneyBar, LargerGainsFlyInLargerFlocks) {
    TestLobby lobby;
    MoneyUI& bar = OpenBar(lobby);
    const auto icons = [](const GoodsInfoController& display, int gain) {
        return display.Get_SOMoneyEffect(gain).m_iCrateCount;
    };
    EXPECT_LT(icons(bar.Display(GEM), 9), icons(bar.Display(GEM), 10));
    EXPECT_EQ(icons(bar.Display(GOLD), 1000), icons(bar.Display(GOLD), 9999));
    EXPECT_LT(icons(bar.Display(GOLD), 9999), icons(bar.Display(GOLD), 10000));
    EXPECT_EQ(icons(bar.Display(eEventTokenType::Normal), 7), 7);
}

TEST(LevelBar, AGainOverTheThresholdRaisesTheLevelOnce) {
    TestLobby lobby;
    const int need = TableOf<UserLevelTable>().Get_UserLevelInfo(4)->NeedExp;
    ServerInfo::Instance()->Set_UserInfo(3, need - 10);
    PlayerLvInfoUI& bar = lobby.Open<PlayerLvInfoUI>();
    bar.Play_Anim(false, 4, 20, {});
    bar.Play_Anim(true, 9, 0, {});  // skipped
    ServerInfo::Instance()->Set_UserInfo(4, 20);
    EXPECT_EQ(bar.label_lv->Text(), "3");
    ASSERT_TRUE(lobby.Until([&] { return lobby.Shows<UserLevelUp>(); }));
    EXPECT_TRUE(bar.IsOpen());
    lobby.Screen<UserLevelUp>()->Hide();
    ASSERT_TRUE(lobby.Until([&] { return !bar.IsOpen(); }));  // since this is not the card menu
    EXPECT_FALSE(lobby.Shows<UserLevelUp>());
    EXPECT_EQ(bar.label_lv->Text() + " " + bar.label_exp->Text(), "4 20");
}

TEST(LevelBar, IsFullAtTheHighestLevelInTheLobbyAndTheProfile) {
    TestLobby lobby;
    ServerInfo::Instance()->Set_UserInfo(14, 1000);
    EXPECT_EQ(lobby.Open<Lobby>().m_LobbyUISet->m_LobbyUserUI->experience->Value(), 1);
    auto& profile = lobby.Open<Profile_Common>();
    profile.Set_Me();
    EXPECT_EQ(profile.slider_exp->Value(), 1);
    EXPECT_EQ(profile.label_exp->Text(), "1,000/MAX");
}

TEST(BoughtItems, CopiesFlyToTheirPointAndThoseWithoutASlotStay) {
    TestLobby lobby;
    GoodsCard& card = *Control_Base::Get<GoodsCard>(&OpenBar(lobby).Object());
    card.Set(*Amount(GOLD, 100));
    card.Set(*Amount(GOLD, 1400), 0.3f);
    EXPECT_EQ(card.label_goodscount->Text(), "100");
    MoveItemController& flights = lobby.Open<MoveItemController>();
    lobby.Steps(3);
    for (int i = 0; i < 12; ++i)
        flights.AddEffectByTarget(card.Object(), {0.5f, 0, 0},
                                  flights.GetTarget(MoveItemController::ePosition::PlayerNickName),
                                  {.m_Delay = 0.1f * static_cast<float>(i)});
    const auto copies = flights.Object().AllDown<GoodsCard>();
    ASSERT_EQ(copies.size(), 8u);
    EXPECT_EQ(copies[0]->label_goodscount->Text(), "1,400");
    int finished = 0;
    flights.SetGrid(nullptr);
    flights.PlayeEffect({nullptr, "finish", [&] { ++finished; }});
    ASSERT_TRUE(lobby.Until([&] { return !flights.IsOpen(); }));
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(flights.Object().AllDown<GoodsCard>(true).empty());
}

}  // namespace
