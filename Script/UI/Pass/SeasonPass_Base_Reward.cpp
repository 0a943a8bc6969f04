#include "Script/UI/Pass/SeasonPass_Base_Reward.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Pass/PassOrders.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;
using enum SeasonPass_Base_Reward::E_BUTTON_STATE;

namespace {

// By StepState, and by eSeasonPassRewardType.
constexpr SeasonPass_Base_Reward::E_BUTTON_STATE ButtonStates[] = {DEFAULT, ENABLE_GET_REWARD, REWARDED, GET_PASS};
constexpr std::string_view TrackNames[] = {"SeasonPass_2nd_Main_Info_FREE", "SeasonPass_2nd_Main_Info_Gold",
                                           "SeasonPass_2nd_Main_Info_Platinum", "Pass_Bonus"};

bool HasInfo(pe_ItemType type) {
    return type == pe_ItemType::Chest || type == pe_ItemType::Uniform || type == pe_ItemType::SeasonPassBonusOne;
}

}  // namespace

void SeasonPass_Base_Reward::OnCreate() { ticket->onClaim = Call<&SeasonPass_Base_Reward::OnClick_Reward>(this); }

SecondSeasonPass_UI& SeasonPass_Base_Reward::Track() const { return *Object().GetUp<SecondSeasonPass_UI>(); }

// ---- showing

void SeasonPass_Base_Reward::Set(std::shared_ptr<const PassRules::Reward> reward, bool isBuySeasonPass) {
    info = std::move(reward);
    Refresh();
    if (isBuySeasonPass) PlayUnlockRewardAnimation();
}

void SeasonPass_Base_Reward::Refresh() {
    if (!info) return;
    const StepState state = PassRules::StateOf(*Model<SeasonInfo>().SeasonPassData, *info);
    const int tier = Model<SeasonInfo>().CurrentTier();
    ticket->Set(SeasonPassRewardIconUI::ItemOf(*info), state,
                KFSLocalization::Get(state == StepState::Locked ? "Pass_NeedsPass" : "Pass_NotYet"));
    ticket->SetRail(info->Sequence, info->Sequence <= tier ? 1 : 0,
                    info->Sequence == tier && state != StepState::Taken);
    ticket->kind->SetText(KFSLocalization::Get(TrackNames[static_cast<size_t>(info->RewardType())]));
    SetLookIfAny(*card, NameOf(info->RewardType()));
    goInfo->SetActive(HasInfo(info->ProvideItem_Type));
    ShowState(ButtonStates[static_cast<size_t>(state)]);
}

void SeasonPass_Base_Reward::ShowState(E_BUTTON_STATE state) {
    buttonState = state;
    goGetPass->SetActive(state == SELECTED_GET_PASS);
}

void SeasonPass_Base_Reward::PlayUnlockRewardAnimation() const {
    if (buttonState == ENABLE_GET_REWARD) Pop();
}

void SeasonPass_Base_Reward::Pop() const {
    anim->Reset();
    anim->PlayForward();
}

// ---- claiming

void SeasonPass_Base_Reward::OnClick_Reward() {
    if (buttonState == REWARDED) return;
    if (PassRules::BonusNumber(*info) > Model<SeasonInfo>().SeasonPassData->plus_rewarded_count + 1) {
        PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("SeasonPass_RewardFirst"));
        return Track().ScrollToGetBonusReward();
    }
    const Callback<> onPresented(this, "Co_GetReward", [this, claimed = info] {
        if (Active() && info == claimed) Start(Co_GetReward());
    });
    PassOrders::RequestReward(info, Place().Position(), onPresented);
}

Routine<> SeasonPass_Base_Reward::Co_GetReward() {
    co_await NextFrame();
    OnGetSeasonPassReward event;
    event.reward = this;
    EventManager::Instance().TriggerEvent(event);
    Pop();
}

// ---- selection and info

void SeasonPass_Base_Reward::OnClick_Select() {
    Track().Select(this);
    if (buttonState == GET_PASS) ShowState(SELECTED_GET_PASS);
    if (buttonState == DEFAULT)
        PopupManager::Instance()->Open_Popup_Toast(
            Extensions::Get(eString::SeasonPass_2nd_Main_BT_Info_Claim_Bubble_Msg));
}

void SeasonPass_Base_Reward::DeSelect() {
    if (buttonState == SELECTED_GET_PASS) ShowState(GET_PASS);
}

void SeasonPass_Base_Reward::OnClick_Info() { Track().ToggleInfo(*this); }

void SeasonPass_Base_Reward::OnClick_GetPass() { PassOrders::OpenBuyChoice(); }

DESCRIBE(SeasonPass_Base_Reward)
