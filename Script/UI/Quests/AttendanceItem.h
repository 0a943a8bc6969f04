#pragma once
// One day of an attendance book, on a ticket. A touch collects its reward, or says why it can't.
#include "Script/Records/Enums.h"
#include "Script/UI/Shop/TrackStep.h"
#include "engine/ui/Screen.h"

class TrackTicket;
namespace StaticData {
struct sd_AttendanceRewardInfo;
}
namespace engine {
class Sprite;
}

class AttendanceItem : public ScreenPart {
public:
    using Track = PacketData::eAttendanceRewardActiveType;

    void Set(const StaticData::sd_AttendanceRewardInfo& row, Track track);
    void SetState();
    void OnClick_GetReward();
    void PlayUnLock();  // the ticket springs, as one that has just been collected

    Ref<TrackTicket> ticket;
    Ref<SceneObject> card;
    Ref<Sprite> twin;  // the second of two chests
    FIELDS_AFTER(ScreenPart, ticket, card, twin)
    METHODS(OnClick_GetReward)

private:
    int Today() const;  // the last day of its book that has opened
    StepState State() const;

    const StaticData::sd_AttendanceRewardInfo* RewardInfo = nullptr;
    Track Type = Track::None;
    bool m_isAsking = false;
};
