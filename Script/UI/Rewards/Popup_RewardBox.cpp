#include "Script/UI/Rewards/Popup_RewardBox.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace Tcp::Session::Game;
using ClientGameData::GameDataManager;
using ClientGameData::Model;
using ClientGameData::RewardSlotBoost;
using ePass = ChestSlotFacts::ePass;

void Popup_RewardBox::OnEnable() {
    GameDataManager::AddHandle<RewardSlotBoost>(Call<&Popup_RewardBox::OnBoostChanged>(this));
}
void Popup_RewardBox::OnDisable() { GameDataManager::RemoveOwner(this); }

int Popup_RewardBox::SlotNumber() const { return m_slot ? m_slot->slot_idn : 0; }

void Popup_RewardBox::Set(eState state, std::shared_ptr<PacketData::pd_RewardSlotData> slot,
                          const StaticData::sd_RewardChest& chest, Callback<> after, Callback<> openWithGems) {
    mState = state;
    m_slot = std::move(slot);
    m_chest = &chest;
    m_Action = std::move(after);
    m_Action_OpenbyMoney = std::move(openWithGems);

    const eChestType type = Extensions::GetChestType(chest.ChestType);
    Set_Box(chest);
    poster->sprite = Format("ChestPoster.{0}.{1}", ChestLook::Of(type).hour, KXUtil::Get_CloseBoxSpriteName(type));
    label_league->SetText(Extensions::Format(eString::Common_League, KXUtil::DisplayLeague(chest.ConditionLeague)));
    SetLookIfAny(Object(), NameOf(state));
    ShowQueue(ChestSlotFacts::Of(*m_slot));
    OnBoostChanged();
}

void Popup_RewardBox::ShowQueue(const ChestSlotFacts& facts) const {
    const bool waits = mState == eState::ProgressOther, isQueued = facts.place > 0;
    SetLookIfAny(*go_Passes, facts.pass == ePass::Platinum ? "Platinum"
                             : facts.pass == ePass::Golden ? "Golden"
                                                           : "Offer");
    go_GoldenQueue->SetActive(waits && facts.pass == ePass::Golden && !isQueued);
    go_PlatinumQueue->SetActive(waits && facts.pass == ePass::Platinum);
    label_queueOrder->Object().Parent()->SetActive(waits && isQueued);
    if (isQueued) label_queueOrder->SetText(facts.QueueText());
    // A button that only looks disabled still takes the tap, and tells why.
    button_PlatinumQueue_1->SetState(facts.CanTakePlace(1) ? ButtonState::Normal : ButtonState::Disabled);
    button_PlatinumQueue_2->SetState(facts.CanTakePlace(2) ? ButtonState::Normal : ButtonState::Disabled);
}

// ---- times

void Popup_RewardBox::OnFrame() {
    if (!m_slot) return;
    if (go_Booost->ActiveSelf()) SetBoostInfo();
    if (mState != eState::Progress) return;
    if (m_slot->complete_at <= ServerInfo::ServerTime()) return Hide();
    SetTimeAndPrice();
}

void Popup_RewardBox::OnBoostChanged() {
    if (!m_slot) return;
    SetTimeAndPrice();
    SetBoostInfo();
}

void Popup_RewardBox::SetTimeAndPrice() const {
    const TimeSpan full = TimeSpan::Seconds(m_chest->CoolTime);
    const TimeSpan left = UnlockTimeLeft(*m_slot, *m_chest);
    WriteTimeLeft(*label_unlocktime, KXUtil::GetTimeSpanThree(left));
    button_OpenNow->SetCaption(Format("{0:n0}", GetChestCostByTime(left)));
    label_preUnlockTime->Object().SetActive(mState == eState::FirstOpen && left < full);
    label_preUnlockTime->SetText(KXUtil::GetTimeSpanThree(full));
}

void Popup_RewardBox::SetBoostInfo() const {
    const RewardSlotBoost& boost = Model<RewardSlotBoost>();
    go_Booost->SetActive(boost.isBoost() && Extensions::GetChestType(m_chest->ChestType) != eChestType::Tutorial_Chest);
    go_BoostUnlockTime->SetActive(m_slot->is_boost);
    if (!boost.isBoost()) return;
    label_BoostInfo->SetText(Extensions::Format(eString::Event_BoxBoost_Title, boost.BoostRate()));
    WriteTimeLeft(*label_BoostRemainTime, KXUtil::GetTimeSpanThree(boost.RemainTime()));
}

// ---- buttons

// The popup stays open; the answer fills it again.
void Popup_RewardBox::OnClick_StartUnLock() { Callback<>{m_Action}(); }

void Popup_RewardBox::OnClick_OpenNow() {
    Hide();
    Callback<>{m_Action_OpenbyMoney}();
}

template<class Request> void Popup_RewardBox::ChangeQueue() {
    Request request;
    if constexpr (requires { request.slot_idn; }) request.slot_idn = m_slot->slot_idn;
    Hide();
    ServerInfo::C2S_SendSession(request, {.apply = [](const auto& answer) { StoreChestSlots(answer.slot_data); },
                                          .show = [after = m_Action](const auto&) { after(); }});
}

void Popup_RewardBox::OnClick_GoldenQueue() { ChangeQueue<RewardSlotStart>(); }

void Popup_RewardBox::ChoosePlace(int queuePlace) {
    const ChestSlotFacts facts = ChestSlotFacts::Of(*m_slot);
    if (!facts.CanTakePlace(queuePlace)) {
        PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(facts.place == queuePlace
                                                                       ? eString::Seasonpass_Plat_Lobby_Que_Alert1
                                                                       : eString::Seasonpass_Plat_Lobby_Que_Alert2));
        return;
    }
    if (facts.place > 0) return ChangeQueue<RewardSlotReserveSwap>();
    if (queuePlace == 1) return ChangeQueue<RewardSlotStart>();
    ChangeQueue<RewardSlotStartPlatinumOnly>();
}

void Popup_RewardBox::OnClick_BuySeasonPass() { OpenPassOffer(Call<&Popup_RewardBox::Hide>(this)); }

DESCRIBE(Popup_RewardBox)
