#pragma once
// What a command carries along.
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MatchEnums.h"

struct HitInfo;

struct KXActorCtrlArgs {
    int iValue = 0;
    std::optional<float> fValue;        // the fade time of an animation
    KXEventHandler pCallFunc;           // when the choice or movement is complete
    std::shared_ptr<HitInfo> pHitInfo;  // the hit for which fielders reckon

    KXActorCtrlArgs() = default;
    explicit KXActorCtrlArgs(int iValue, KXEventHandler pFunc = {}) : iValue(iValue), pCallFunc(std::move(pFunc)) {}
    // For a command to all fielders but these.
    explicit KXActorCtrlArgs(std::initializer_list<eDefensePosition> listPass) {
        for (eDefensePosition ePosition : listPass) iValue |= 1 << static_cast<int>(ePosition);
    }
    explicit KXActorCtrlArgs(float fValue) : fValue(fValue) {}
    explicit KXActorCtrlArgs(KXEventHandler pFunc) : pCallFunc(std::move(pFunc)) {}
    explicit KXActorCtrlArgs(std::shared_ptr<HitInfo> pHitInfo) : pHitInfo(std::move(pHitInfo)) {}
};
