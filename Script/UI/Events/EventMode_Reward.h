#pragma once
// One step of the event mode's track: a reward for a number of wins.
#include "Script/Records/Events.h"
#include "Script/UI/Shop/TrackStep.h"
#include "engine/ui/Screen.h"

class TrackTicket;
class UICRPlaySound;

class EventMode_Reward : public ScreenPart {
public:
    // `onRewardInfo` is asked to show what a chest holds, with the step's world position.
    void Set(const PacketData::pd_EventMode& event, size_t index, Callback<eChestType, Vec3> onRewardInfo);
    // `isTarget`: it is the next step to be reached.
    void Show(int wins, PacketData::EventModeRewardFlags taken, bool isTarget);
    void SetRail(float part);  // of its own stretch
    StepState State() const { return m_state; }

    void OnClick_GetReward();

    Ref<TrackTicket> m_ticket;
    Ref<UICRPlaySound> Sound_Click;
    Ref<SceneObject> m_info;  // the mark of a chest
    FIELDS_AFTER(ScreenPart, m_ticket, Sound_Click, m_info)
    METHODS(OnClick_GetReward)

private:
    void Claim() const;

    PacketData::pd_EventModeReward Reward;
    PacketData::EventModeRewardFlags RewardFlag{};
    int m_eventIDN = 0;
    eEventModeType m_eventType{};
    DateTime m_endsAt;
    StepState m_state = StepState::Normal;
    bool m_isTarget = false;
    Callback<eChestType, Vec3> OnRewardInfo;
};
