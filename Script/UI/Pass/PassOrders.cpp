#include "Script/UI/Pass/PassOrders.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"

namespace PassOrders {

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

void ReportPrize(const PassRules::Reward& reward, const pd_GetItemResult& result) {
    const bool isChest = result.chestType != eChestType::None;
    const eSeasonPassRewardType track = reward.RewardType();
    Platform::SeasonPassPrizes prize;
    prize.Premium = Model<SeasonInfo>().IsGoldenPass();
    prize.PrizeRank = reward.Sequence;
    prize.Rank = Model<SeasonInfo>().CurrentTier();
    prize.ProductID = std::to_string(reward.IDN);
    prize.Amount = isChest ? 1 : reward.ProvideItem_Count;
    prize.RefID = isChest ? Format("{0}", result.unique_value) : "";
    prize.SeasonID = std::to_string(Model<SeasonInfo>().SeasonPassData->seasonpass_idn);
    prize.CompletedSeason = Model<SeasonInfo>().IsCompleteSeasonReward();
    prize.PrizeType = track == eSeasonPassRewardType::Default ? "free" : Lower(NameOf(track));
    if (prize.Amount > 0) Platform::Analytics::CustomEvent("seasonpass_prizes", prize);
}

void ReportSkip(int price, int scoreBefore) {
    Platform::SeasonPointFlow flow;
    flow.PointsTotal = Model<SeasonInfo>().SeasonPassData->score_point;
    flow.PointsEarned = flow.PointsTotal - scoreBefore;
    flow.Rank = Model<SeasonInfo>().CurrentTier();
    flow.Context = "skip";
    flow.SeasonID = std::to_string(Model<SeasonInfo>().SeasonPassData->seasonpass_idn);
    flow.CompletedSeason = Model<SeasonInfo>().IsCompleteSeasonReward();
    Platform::Analytics::CustomEvent("sinked_gems", "skip_season_tier", price);
    Platform::Analytics::CustomEvent("season_point_flow", flow);
}

}  // namespace

void RequestReward(std::shared_ptr<const PassRules::Reward> reward, Vec3 from, Callback<> onPresented) {
    SeasonpassNewRewardGet request;
    request.reward_type = reward->RewardType();
    request.reward_slot = NewSeasonPassTable::GetRewardFlag(reward->Sequence);
    request.plus_rewarded_count = PassRules::BonusNumber(*reward);
    const auto apply = [reward](const SeasonpassNewRewardGetAck& answer) {
        Model<SeasonInfo>().Update_SeasonPasData(answer.seasonpass_data, true, true);
        if (answer.result) {
            KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
            ReportPrize(*reward, *answer.result);
        }
        Platform::Analytics::CustomEvent_Result(&answer);
    };
    const auto present = [from, onPresented](const SeasonpassNewRewardGetAck& answer) {
        if (!answer.result) {
            PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("Pass_NotGranted"));
            return;
        }
        if (answer.result->chestType == eChestType::None && !answer.result->add_emojis.empty()) {
            KXUIManager::Instance()->OpenUI<Shop_BuyPopup>()->Set_Emoji(answer.result->add_emojis);
            Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_get_item_01, Vec3{});
        }
        KXUtil::Play_PurchaseItem({answer.result}, from, onPresented);
    };
    Purchases::Buy<SeasonpassNewRewardGetAck>(
        {.endsAt = Model<SeasonInfo>().SeasonPassEndAt},
        {.request = Purchases::Request(request), .apply = apply, .present = present});
}

void Skip(Callback<> onBought) {
    const int price = GameConfig::SeasonpassSkipNewCost();
    const auto apply = [price](const SeasonpassSkipAck& answer) {
        const int scoreBefore = Model<SeasonInfo>().SeasonPassData->score_point;
        Model<SeasonInfo>().Update_SeasonPasData(answer.seasonpass_data, true, false);
        Model<Goods>().AddGoodsData(eGoodsType::GEM, -price, true);
        ReportSkip(price, scoreBefore);
    };
    Purchases::Buy<SeasonpassSkipAck>({.price = {eGoodsType::GEM, price},
                                       .endsAt = Model<SeasonInfo>().SeasonPassEndAt,
                                       .onBought = std::move(onBought)},
                                      {.request = Purchases::Request(SeasonpassSkip()), .apply = apply});
}

void OpenBuyChoice() {
    if (Shop_BuyChoicePass* choice = Model<SeasonInfo>().OpenShopBuyChoice()) choice->Set({});
}

}  // namespace PassOrders
