#include "Script/UI/Events/EventMode_Reward.h"

#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/UICRPlaySound.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

bool IsChest(const pd_EventModeReward& reward) { return reward.type >= eEventModeRewardType::Common_Chest; }

OfferItem ItemOf(const pd_EventModeReward& reward) {
    if (IsChest(reward)) return OfferItem::Of(pe_ItemType::Chest, NameOf(reward.GetChestType()), reward.count);
    if (reward.type == eEventModeRewardType::None) return {"None", ""};
    const eGoodsType goods = reward.type == eEventModeRewardType::Gold ? eGoodsType::GOLD : eGoodsType::GEM;
    return {OfferItem::Of(goods, reward.count).picture, Format("x{0}", reward.count)};
}

void Report(const pd_EventModeReward& reward, const EventModeRewardRequestAck& answer) {
    if (IsChest(reward)) return Platform::Analytics::CustomEvent_Result(&answer);
    Platform::Analytics::CustomEvent(reward.type == eEventModeRewardType::Gold ? "source_gold" : "source_gem",
                                     "winstreak", reward.count);
}

}  // namespace

void EventMode_Reward::Set(const pd_EventMode& event, size_t index, Callback<eChestType, Vec3> onRewardInfo) {
    constexpr size_t SlotBits = 32;
    Reward = *event.rewards[index];
    RewardFlag = static_cast<EventModeRewardFlags>(1u << (index % SlotBits));
    m_eventIDN = event.event_idn;
    m_eventType = event.type;
    m_endsAt = event.ended_at;
    OnRewardInfo = std::move(onRewardInfo);
    m_ticket->onClaim = Call<&EventMode_Reward::OnClick_GetReward>(this);
    m_ticket->kind->SetText(
        Format(KFSLocalization::Get(Reward.condition_count == 1 ? "EventMode_OneWin" : "EventMode_Wins"),
               Reward.condition_count));
}

void EventMode_Reward::Show(int wins, EventModeRewardFlags taken, bool isTarget) {
    m_state = TrackStep{.progress = wins,
                        .threshold = Reward.condition_count,
                        .isTaken = (static_cast<int>(taken) & static_cast<int>(RewardFlag)) != 0}
                  .State();
    m_isTarget = isTarget;
    m_ticket->Set(ItemOf(Reward), m_state, KFSLocalization::Get(isTarget ? "EventMode_Next" : "EventMode_NotYet"));
    SetLookIfAny(m_ticket->stub->Object(), isTarget ? "Value" : "Free");
    const bool showsContents = IsChest(Reward) && m_state != StepState::Ready;
    m_info->SetActive(showsContents);
    Sound_Click->SetEnabled(showsContents);
}

void EventMode_Reward::SetRail(float part) { m_ticket->SetRail(Reward.condition_count, part, m_isTarget); }

void EventMode_Reward::OnClick_GetReward() {
    if (m_state == StepState::Ready) return Claim();
    if (IsChest(Reward)) OnRewardInfo(Reward.GetChestType(), Place().Position());
}

void EventMode_Reward::Claim() const {
    EventModeRewardRequest request;
    request.event_idn = m_eventIDN;
    request.reward_slot = RewardFlag;
    const auto apply = [request, reward = Reward, type = m_eventType](const EventModeRewardRequestAck& answer) {
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
        Model<EventMode>().UpdateEventModeReward(request.event_idn, request.reward_slot);
        if (type == eEventModeType::FullCount) Report(reward, answer);
    };
    const auto present = [isChest = IsChest(Reward),
                          from = Place().Position()](const EventModeRewardRequestAck& answer) {
        isChest ? KXUtil::Play_PurchaseItem(answer.result, {}) : KXUtil::Play_PurchaseGoods(answer.result, from);
    };
    Purchases::Buy<EventModeRewardRequestAck>({.endsAt = m_endsAt}, {Purchases::Request(request), apply, present});
}

DESCRIBE(EventMode_Reward)
