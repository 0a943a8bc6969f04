#include "Script/UI/Shop/GrowthFundCard.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

const pd_UserInfo& User() { return Model<UserInfo>().Data(); }

void NoteAsTaken(int rewardIDN) {
    std::vector<int32_t>& taken = ServerInfo::Instance()->Get_LevelRewardedList();
    if (!Contains(taken, rewardIDN)) taken.push_back(rewardIDN);
    Model<UserInfo>().Notify();
}

void ReportGain(const pd_GetItemResult& result, bool isSpecial) {
    const auto fund = isSpecial ? ShopOrders::PriceOfPass(ePassCategory::GrowthFundLevel) : std::nullopt;
    for (const auto& goods : result.add_goods) {
        if (goods->goods_idn != eGoodsType::GEM && goods->goods_idn != eGoodsType::GOLD) continue;
        const std::string_view key = goods->goods_idn == eGoodsType::GEM ? "source_gem" : "source_gold";
        const int amount = static_cast<int>(goods->goods_value);
        fund ? Platform::Analytics::CustomEvent(key, "level_up", amount, fund->inAppID)
             : Platform::Analytics::CustomEvent(key, "level_up", amount);
    }
}

}  // namespace

// ---- a tile

void GrowthFundCard::RewardCard::Set(const Reward* reward, bool isLocked) {
    mSDUserLevelReward = reward;
    Object().SetActive(reward != nullptr);
    if (!reward) return;
    m_State = TrackStep{.progress = User().UserLevel,
                        .threshold = reward->RewardUserLv,
                        .isTaken = Contains(ServerInfo::Instance()->Get_LevelRewardedList(), reward->RewardIDN),
                        .isLocked = isLocked}
                  .State();
    SetLookIfAny(Object(), mSpecial && m_State == StepState::Normal ? "Special" : NameOf(m_State));
    Place().SetLocalScale({1, 1, 1});
    m_picture->sprite = OfferItem::Of(reward->ItemType, reward->RewardType, reward->RewardCount).picture;
    m_amount->SetText(Format("x{0}", reward->RewardCount));
}

void GrowthFundCard::RewardCard::GetReward() {
    if (m_State == StepState::Locked)
        PopupManager::Instance()->Open_Popup_Toast(Network::PacketErrorCode::DidNotBuyTheGrowthFundLevel);
    if (m_State != StepState::Ready || Purchases::IsBusy()) return;

    UserLevelRewardGet request;
    request.reward_idn = mSDUserLevelReward->RewardIDN;
    const auto apply = [request, isSpecial = mSpecial](const UserLevelRewardGetAck& answer) {
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
        NoteAsTaken(request.reward_idn);
        ReportGain(*answer.result, isSpecial);
    };
    const auto present = [from = Place().Position()](const UserLevelRewardGetAck& answer) {
        KXUtil::Play_PurchaseItem({answer.result}, from, {});
    };
    const auto onEnd = [this](PurchaseEnd /*end*/) { Refresh(); };
    Purchases::Buy<UserLevelRewardGetAck>({.owner = this, .onEnd = onEnd},
                                          {Purchases::Request(request), apply, present});
}

// The tile swells, and loses its lock at its largest.
Routine<> GrowthFundCard::RewardCard::UnLock() {
    constexpr float SwellSeconds = 0.3f, Swell = 0.25f;
    for (float part = 0; part < 1; part += Time().Delta() / SwellSeconds) {
        if (part >= 0.5f && m_State == StepState::Locked) Set(mSDUserLevelReward, false);
        const float scale = 1 + Swell * (1 - std::abs(2 * part - 1));
        Place().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
    Set(mSDUserLevelReward, false);
}

// ---- the level

// The rail of a level leads up to its disc.
void GrowthFundCard::Set(const Reward& normal, const Reward* special, bool isFundLocked) {
    m_level = normal.RewardUserLv;
    m_RewardCard_Normal->Set(&normal, false);
    m_RewardCard_Special->Set(special, isFundLocked);
    m_count->SetText(std::to_string(m_level));

    const pd_UserInfo& user = User();
    const auto* next = m_level == user.UserLevel + 1 ? TableOf<UserLevelTable>().Get_UserLevelInfo(m_level) : nullptr;
    const float nextPart =
        next && next->NeedExp > 0 ? static_cast<float>(user.UserExp) / static_cast<float>(next->NeedExp) : 0;
    m_passed->fill = m_level <= user.UserLevel ? 1 : Clamp01(nextPart);
    WriteOnPill(*m_LabelExp, next ? Format("{0}/{1}", user.UserExp, next->NeedExp) : "");
    SetLookIfAny(*m_step, m_level == user.UserLevel ? "Current" : m_level < user.UserLevel ? "Reached" : "Ahead");
}

DESCRIBE(GrowthFundCard::RewardCard)
DESCRIBE(GrowthFundCard)
