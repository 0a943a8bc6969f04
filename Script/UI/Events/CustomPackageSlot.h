#pragma once
// One step of a custom package as a ticket: goods, or copies of the card that the package was made for.
#include "Script/UI/Shop/TrackStep.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
class KeyMotion;
class TrackTicket;
namespace StaticData {
struct sd_CustomPackageRewardInfo;
}

class CustomPackageSlot : public ScreenPart {
public:
    using RewardRow = StaticData::sd_CustomPackageRewardInfo;

    void Set(const RewardRow& reward, int playerIDN, StepState state, int number);
    void PlayUnlock();
    void Relase();  // gives its card back to the pool
    void OnClick_Buy() { OnBuy(*this); }

    const RewardRow& Reward() const { return *sd_RewardInfo; }
    StepState State() const { return m_state; }

    Callback<CustomPackageSlot&> OnBuy;
    Ref<TrackTicket> m_ticket;
    Ref<SceneObject> Parent_PlayerCard, m_padlock;
    Ref<KeyMotion> Anim_Unlock;
    FIELDS_AFTER(ScreenPart, m_ticket, Parent_PlayerCard, m_padlock, Anim_Unlock)
    METHODS(OnClick_Buy)

private:
    void ShowPlayerCard(int playerIDN);

    const RewardRow* sd_RewardInfo = nullptr;
    StepState m_state = StepState::Locked;
    Ref<Control_PlayerCard> ControlPlayerCard;
};
