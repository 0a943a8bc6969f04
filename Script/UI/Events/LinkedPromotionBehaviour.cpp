#include "Script/UI/Events/LinkedPromotionBehaviour.h"

#include "Script/UI/Events/LinkedPromotionOrders.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Events/ChestTooltip.h"
#include "Script/UI/Events/LinkedPromotionItem.h"
#include "Script/UI/Framework/InputOff.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "Script/UI/Widgets/TimerUI.h"

using namespace ClientGameData;

namespace {

constexpr std::string_view ResetClip = "LinkedProm_Reset", BuyClip = "LinkedProm_Buy", FinishClip = "LinkedProm_Finish";

std::vector<LinkedPromotionItem::Param> Create_ItemInfo(const sd_LinkedPromotionReward& reward) {
    std::vector<LinkedPromotionItem::Param> items;
    for (const auto& group : reward.ProvideItems) {
        for (size_t i = 0; i < std::min(group->itemIDNs.size(), group->itemCounts.size()); ++i) {
            const std::string& id = group->itemIDNs[i];
            const bool isChest = group->itemType == pe_ItemType::Chest;
            items.push_back({OfferItem::Of(group->itemType, id, group->itemCounts[i]),
                             isChest ? &ChestTooltip::ChestOf(KXUtil::StringToEnum<eChestType>(id)) : nullptr});
        }
    }
    return items;
}

}  // namespace

void LinkedPromotionBehaviour::Set(std::shared_ptr<LinkedPromotion> linkedPrmotion, Callback<> onClose) {
    m_IsRunning = false;
    m_LinkedPromotion = std::move(linkedPrmotion);
    m_OnClose = std::move(onClose);
    SetLinkedPromotionItems();
    m_OpenBgmComp->PlayBGM();
    m_ends->Play(m_LinkedPromotion->PromotionEndAt, Call<&LinkedPromotionBehaviour::OnTimeOver>(this));
}

void LinkedPromotionBehaviour::OnEnable() {
    EventManager::Instance().AddHandler<OnClick_LinkedPromototion_ChestInfo>(
        Call<&LinkedPromotionBehaviour::OnToolTip>(this));
    GameDataManager::AddHandle<LinkedPromotionData>(Call<&LinkedPromotionBehaviour::OnResetLinkedPromotion>(this));
}

void LinkedPromotionBehaviour::OnDisable() {
    EventManager::Instance().RemoveHandler<OnClick_LinkedPromototion_ChestInfo>(
        Call<&LinkedPromotionBehaviour::OnToolTip>(this));
    GameDataManager::RemoveOwner(this);
}

// ---- the slots

void LinkedPromotionBehaviour::SetLinkedPromotionItems() {
    for (int i = 0; i < std::ssize(m_LinkedPromotionItemList); ++i)
        SetLinkedPromotionItem(i, m_LinkedPromotion->Get_Item(i));
    m_allTaken->SetActive(m_LinkedPromotion->RewardList().empty());
}

void LinkedPromotionBehaviour::SetLinkedPromotionItem(int index, int rewardIDN) {
    const LinkedPromotionTable& table = TableOf<LinkedPromotionTable>();
    LinkedPromotionItem& slot = *m_LinkedPromotionItemList[static_cast<size_t>(index)];
    const sd_LinkedPromotionReward* reward = table.Get_Reward(rewardIDN);
    if (!reward) return slot.Set({}, "", "");

    const std::vector<int>& allSteps = table.Get_Promotion(m_LinkedPromotion->ActivePromotion())->m_RewardList;
    slot.SetPlace(static_cast<int>(std::ranges::find(allSteps, rewardIDN) - allSteps.begin()) + 1,
                  index == 0 ? StepState::Ready : StepState::Locked);
    slot.Set(Create_ItemInfo(*reward), reward->Value, LinkedPromotionOrders::GetPriceString(rewardIDN));
    slot.m_ticket->onClaim = Call<&LinkedPromotionBehaviour::OnClick_UnLock>(this);
}

void LinkedPromotionBehaviour::OnToolTip(const OnClick_LinkedPromototion_ChestInfo& event) {
    m_tooltip->ShowAt(*event.rewardChest, event.postion);
}

// A reconnection has loaded the chains anew, and may have brought a step that was paid meanwhile.
void LinkedPromotionBehaviour::OnResetLinkedPromotion() {
    if (!m_LinkedPromotion) return;
    auto chain = Model<LinkedPromotionData>().GetLinkedPromotion(m_LinkedPromotion->ActivePromotion());
    if (!chain) return m_OnClose();
    m_LinkedPromotion = std::move(chain);
    if (!m_IsRunning) SetLinkedPromotionItems();
}

void LinkedPromotionBehaviour::OnTimeOver() { Purchases::EndOffer(m_OnClose); }

// ---- unlocking

void LinkedPromotionBehaviour::OnClick_UnLock() {
    if (m_LinkedPromotion->RewardList().empty() || std::exchange(m_IsRunning, true)) return;
    m_tooltip->HideTooltip();
    LinkedPromotionOrders::On_Unlock(*m_LinkedPromotion, Call<&LinkedPromotionBehaviour::OnPresented>(this),
                                     Call<&LinkedPromotionBehaviour::OnFailed_UnLock>(this),
                                     m_LinkedPromotionItemList.front()->Place().Position());
}

void LinkedPromotionBehaviour::OnPresented() {
    if (Active()) return void(Start(Co_Unlock()));
    SetLinkedPromotionItems();
    m_IsRunning = false;
}

Routine<> LinkedPromotionBehaviour::Co_Unlock() {
    const InputOff noTouches;
    const bool isLast = m_LinkedPromotion->RewardList().empty();
    co_await PlayToEnd(isLast ? FinishClip : BuyClip);
    SetLinkedPromotionItems();
    if (!isLast) co_await PlayToEnd(ResetClip);
    m_IsRunning = false;
}

Routine<> LinkedPromotionBehaviour::PlayToEnd(std::string_view clip) {
    m_UnlockAnim->Play(clip);
    while (m_UnlockAnim->Playing()) co_await NextFrame();
}

DESCRIBE(LinkedPromotionBehaviour)
