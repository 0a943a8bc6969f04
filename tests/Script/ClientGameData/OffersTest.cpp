#include "Models.h"
#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/ModelEvents.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Events/LinkedPromotionOrders.h"

namespace {

using Ids = std::vector<int>;

std::shared_ptr<pd_EventPromotionQuestData> Mission(int id, int progress) {
    return Make<pd_EventPromotionQuestData>(
        [&](auto& quest) { quest.quest_idn = id, quest.progress_value = progress; });
}

}  // namespace

// ---- the shop

TEST_F(Models, TheShopsRenewWhenTheyExpire) {
    answer->players[2]->Data->player_level = 13;  // opens the shard shop
    DateTime tomorrow = answer->user_info->DailyShopExpiredAt = Noon + TimeSpan::Seconds(1);
    On<DailyShopGet>([&](auto&, auto& ack) { ack.next_daily_shop_refresh_date = tomorrow; });
    On<WeeklyShopGet>([](auto&, auto& ack) { ack.next_weekly_shop_refresh_date = ServerTime() + TimeSpan::Hours(1); });
    On<PurchaseShopRefresh>([&](auto&, auto& ack) {
        ack.slot_refresh_at = tomorrow;
        Require(ack.daily_shop_infos).slot_info = {std::make_shared<pd_DailySlotInfo>()};
    });
    LogIn();
    Model<UserInfo>().AddHandler_ExpireDailyShop(Note("daily"));
    Model<UserInfo>().AddHandler_ExpireWeeklyShop(Note("weekly"));
    Model<ClientData_Shop>().SetData(Note("loaded"));
    EXPECT_EQ(Heard(), "loaded; ");

    Pass(TimeSpan::Seconds(1));  // the server names a time that has passed: no request storm follows
    Pass(TimeSpan::Seconds(9));
    EXPECT_EQ(Heard(), "daily; ");
    EXPECT_EQ(Stored().daily_shop_infos->slot_info.size(), 1u);
    tomorrow = Noon + TimeSpan::Days(1);
    Pass(TimeSpan::Seconds(1));
    Pass(TimeSpan::Hours(1));
    EXPECT_EQ(Heard(), "daily; weekly; ");
    EXPECT_EQ(Sent<DailyShopGet>().size(), 3u);

    EXPECT_FALSE(Model<ClientData_Shop>().WeeklyItems);
    Model<ClientData_Shop>().SetData(Note("loaded"));
    Settle();
    Pass(TimeSpan::Hours(1));
    EXPECT_EQ(Heard(), "loaded; weekly; ");
}

TEST_F(Models, ARefusedRenewalOfTheDailyShopIsTriedAgain) {
    answer->user_info->DailyShopExpiredAt = Noon + TimeSpan::Seconds(1);
    Refuse<PurchaseShopRefresh>();
    LogIn();
    Model<UserInfo>().AddHandler_ExpireDailyShop(Note("daily"));
    for (int i = 0; i < 5; ++i) Pass(TimeSpan::Minutes(1));
    EXPECT_EQ(Sent<PurchaseShopRefresh>().size(), 1u);
    On<PurchaseShopRefresh>([](auto&, auto& ack) { ack.slot_refresh_at = Noon + TimeSpan::Days(1); });
    Pass(TimeSpan::Minutes(1));
    EXPECT_EQ(Heard(), "daily; ");
}

TEST_F(Models, ASaleEndsWhenEveryItemIsBoughtOrItsTimeIsOver) {
    On<ShopInfoRequest>([](auto&, auto& ack) {
        for (int day : {0, 1})
            ack.promote_info.push_back(Make<pd_ShopPromotion>([&](auto& sale) {
                sale.PromotionIDN = 10 + day;
                sale.CategoryType = "Gold";
                sale.BuyCount = 1;
                sale.IncludeItem = "[21,22]";
                sale.StartedAt = Noon + TimeSpan::Days(day);
                sale.ExpiredAt = sale.StartedAt + TimeSpan::Days(1);
            }));
        ack.purchased_promotion_data = {Make<pd_PromotionData>(
            [](auto& bought) { bought.promotion_idx = 10, bought.shop_idn = 21, bought.bought_count = 1; })};
    });
    LogIn();
    ShopPromotion& sales = Model<ShopPromotion>();
    EXPECT_FALSE(sales.GetShopItemData(21));
    EXPECT_TRUE(sales.GetShopItemData(22) && sales.GetShopPromotion("Gold") && !sales.GetShopPromotion("Gem"));
    sales.ShopItemPromotion_Increase(22);
    EXPECT_FALSE(sales.ExistPromotion() || sales.GetShopPromotion(10));
    Pass(TimeSpan::Days(1));
    EXPECT_EQ(sales.GetShopItemData(21)->promotion_idx, 11);
    Pass(TimeSpan::Days(1));
    EXPECT_FALSE(sales.ExistPromotion() || sales.GetShopItemData(21));
}

TEST_F(Models, AStartedPromotionRenewsThePackagesOnce) {
    answer->promotion_idn = 1;
    answer->promotion_state = ePromotionState::OnlyBanner;
    answer->promotion_start_at = Noon + TimeSpan::Hours(1);
    On<ShopInfoRequest>([](auto&, auto& ack) { ack.package_infos = {std::make_shared<pd_ShopPackageItemInfo>()}; });
    LogIn();
    EXPECT_EQ(Model<PromotionBanner>().mlstPlayer, (Ids{10059, 310, 211}));
    EXPECT_TRUE(Stored().package_infos.empty());
    Pass(TimeSpan::Hours(1));
    EXPECT_TRUE(Model<PromotionBanner>().mlstPlayer.empty());
    for (bool renews : {true, false}) {
        Model<ShopPromotion>().Req_ShopInfo(false);
        Settle();
        EXPECT_EQ(Sent<ShopInfoRequest>().back()->character_promotion_request, renews);
        EXPECT_EQ(Stored().package_infos.size(), 1u);
    }
}

TEST_F(Models, CustomPackagesLeaveWhenBoughtOrExpired) {
    for (auto [seq, row, hours] :
         {std::tuple(1, 1, 4), std::tuple(2, 1, 2), std::tuple(3, 2, 9), std::tuple(4, 999, 9)}) {
        pd_CustomPackageData& offer =
            *answer->custom_package_data.emplace_back(std::make_shared<pd_CustomPackageData>());
        offer.custom_seq = seq;
        offer.custom_idn = row;
        offer.reward_data = row == 2 ? "[21,22,23]" : "[]";
        offer.expired_at = Noon + TimeSpan::Hours(hours);
    }
    LogIn();
    CustomPackage& offers = Model<CustomPackage>();
    EXPECT_EQ(std::pair(offers.GetFirstUnlock(), offers.GetLastUnlock()), std::pair(offers.Get(2), offers.Get(1)));
    EXPECT_FALSE(offers.Get(4));

    offers.AddRewardIndex(3, 24);
    offers.AddRewardIndex(3, 24);
    EXPECT_TRUE(offers.GetFirstLevel());
    offers.AddRewardIndex(3, CustomPackage::NextReward);
    Refill();
    EXPECT_TRUE(offers.GetLevel().empty() && offers.Get(3));

    offers.AddHandler_TimeOver(
        {nullptr, "over", [&](int64_t seq) { heard += Format("{0} {1}; ", seq, !offers.Get(seq)); }});
    Pass(TimeSpan::Hours(2));
    EXPECT_EQ(Heard(), "2 False; ");
    EXPECT_EQ(offers.GetFirstUnlock(), offers.Get(1));

    EventManager::Instance().AddHandler<OnShowCustomPackage>(
        {nullptr, "show", [&](const auto& request) { heard += Format("show {0}; ", request.custom_seq); }});
    offers.ShowLobbyPackage_Unlock = 1;
    for (bool isUnlock : {false, true, true}) offers.ShowLobbyPackage(isUnlock);
    EXPECT_EQ(Heard(), "show 1; ");
}

TEST_F(Models, APushedPiggyBankReplacesTheOldOneAndItsTimer) {
    Require(answer->piggybank_info).expired_time = Noon + TimeSpan::Hours(1);
    LogIn();
    PiggyBank& bank = Model<PiggyBank>();
    bank.AddHandler_OnTimeout(Note("expired"));
    Push(Make<S2C_PiggyBankUpdate>([](auto& notice) {
        pd_PiggyBankInfo& info = Require(notice.piggybank_info);
        info.expired_time = Noon + TimeSpan::Hours(2);
        info.charge_multiple = 4;
        info.current_charge_point = 4100;
        info.total_charge_point = 4000;
    }));
    EXPECT_EQ(std::pair(bank.ConvertChargePoint(), bank.IsMax()), std::pair(int64_t{16000}, true));
    Pass(TimeSpan::Hours(1));
    EXPECT_EQ(Heard(), "");
    Pass(TimeSpan::Hours(1));
    EXPECT_EQ(Heard(), "expired; ");
}

// ---- chains

TEST_F(Models, AChainOffersItsUntakenStepsInOrder) {
    answer->linkedpromotion_active_list = {999, 1};  // the table lacks the first
    On<LinkedPromotionDataRequest>(
        [](auto&, auto& ack) { ack.completed_reward = {101, 102, 104, 105, 106, 107, 108}; });
    LogIn();
    LinkedPromotionData& chains = Model<LinkedPromotionData>();
    const auto chain = chains.GetLinkedPromotion(chains.GetFirstActivePrmotionIDN());
    EXPECT_EQ(chain->RewardList(), (Ids{103, 109}));

    LinkedPromotionOrders::On_Unlock(*chain, Note("taken"), Note("failed"));
    Settle();
    Refuse<LinkedPromotionFreeRewardGet>();
    LinkedPromotionOrders::On_Unlock(*chain, Note("taken"), Note("failed"));
    Settle();
    EXPECT_EQ(Heard(), "taken; failed; ");
    EXPECT_EQ(Sent<LinkedPromotionFreeRewardGet>()[0]->reward_idn, 103);

    chain->Remove(103);
    chain->Remove(109);
    EXPECT_FALSE(chains.IsActive());
    chains.RequestLinkedPromotionData(2, Note("never loaded"));
    chains.RequestLinkedPromotionData(1, Note("reloaded"));
    Settle();
    EXPECT_EQ(Heard(), "reloaded; ");
    EXPECT_TRUE(chains.IsActive());
}

// ---- events

TEST_F(Models, AnEventModeCountsResultsAndEnds) {
    for (int id : {5, 6})
        answer->event_mode_schedule.push_back(Make<pd_EventMode>([&](auto& event) {
            event.event_idn = id;
            event.ended_at = Noon + TimeSpan::Hours(1);
            event.life_count = 1;
            event.rewards = {Make<pd_EventModeReward>([](auto& step) { step.condition_count = 4; })};
        }));
    On<EventModeDataRequest>([](auto&, auto& ack) { Require(ack.data).success_count = 2; });
    LogIn();
    EventMode& events = Model<EventMode>();
    EXPECT_TRUE(events.AlramNewEvnetMode());
    events.UpdateAlram();
    events.SetEventModeData(5, Note("loaded"));
    Refill();
    EXPECT_FALSE(events.AlramNewEvnetMode());
    EXPECT_EQ(Heard(), "loaded; ");
    On<EventModeDataRequest>([](auto&, auto& ack) { Require(ack.data).success_count = 3; });
    events.RenewProgress();
    Settle();
    EXPECT_EQ(events.UpdatePrevWinCount(), 1) << "a result that he hasn't seen";

    using enum pe_GameResult;
    const struct {
        pe_GameResult result;
        int winsToAnimate;
        bool lossToAnimate;
    } matches[] = {{Draw, -1, false}, {Win, 1, false}, {Lose, -1, true}, {Lose, -1, false}, {Win, -1, false}};
    for (const auto& match : matches) {
        Tcp::PVP::EndGameAck end;
        end.game_result = match.result;
        events.UpdateEndGame(end);
        EXPECT_EQ(events.UpdatePrevWinCount(), match.winsToAnimate);
        EXPECT_EQ(events.IsPlayLoseAni(), match.lossToAnimate);
    }
    EXPECT_EQ(events.CurEventModeData()->success_count, 5);

    events.AddHandler_FinishEventMode(Note<const Ids&>("ended"));
    Pass(TimeSpan::Hours(1));
    EXPECT_EQ(Heard(), "ended [5,6]; ");
    EXPECT_FALSE(events.CurEventMode());
}

TEST_F(Models, AnEventMissionCompletesIsTakenAndComesBack) {
    answer->event_promotion_info = Make<pd_EventPromotion>([](auto& event) {
        event.EventIDN = 4;
        event.ProgressEndAt = Noon + TimeSpan::Days(5);
        event.BannerEndAt = Noon + TimeSpan::Days(6);
    });
    answer->event_promotion_quest_data = {Mission(1, 0), Mission(2, 2), Mission(3, 0)};  // 1 and 2 need 3
    LogIn();
    EventPromotion& event = Model<EventPromotion>();
    event.AddHandler_CompleteMission(Note<const Ids&>("complete"));
    event.AddHandler_RefreshMission(Note<const Ids&>("changed"));
    event.AddHandler_TimeOverEventProgress(Note("play over"));
    event.AddHandler_TimeOverEventBanner(Note("banner over"));
    const auto order = [&] {
        event.SortQuest();
        Ids ids;
        for (const auto& mission : event.List_MissionData) ids.push_back(mission->Data->quest_idn);
        return ids;
    };
    const auto notice = Make<S2C_EventPromotionQuest>([](auto& n) {
        n.progress_list = {Mission(1, 1), Mission(2, 3)};
    });
    Push(notice);
    Push(notice);
    EXPECT_EQ(Heard(), "complete [2]; changed [1,2]; ");
    EXPECT_EQ(order(), (Ids{2, 1, 3}));

    event.Confirm_AlramChest();
    event.Confirm_AlramBuy();
    EXPECT_TRUE(event.Get_AlramBanner());
    event.Confirm_AlramMission();
    EXPECT_FALSE(event.Get_AlramBanner());
    event.GetReward_PromotionMission(2);
    EXPECT_EQ(order(), (Ids{1, 3, 2}));
    Pass(TimeSpan::Days(1));
    Push(notice);
    EXPECT_EQ(Heard(), "changed [2]; changed [2]; complete [2]; changed [2]; ");
    EXPECT_TRUE(event.Get_AlramMission());

    Pass(TimeSpan::Days(4));
    Refill();
    EXPECT_TRUE(event.IsActive());
    Pass(TimeSpan::Days(1));
    EXPECT_EQ(Heard(), "play over; banner over; ");
    EXPECT_FALSE(event.IsActive());
}
