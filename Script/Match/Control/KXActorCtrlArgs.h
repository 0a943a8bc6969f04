#pragma once
// What a command carries along.
#include "Script/Framework/MatchEnums.h"

struct HitInfo;

struct KXActorCtrlArgs {
    int iValue = 0;
    std::optional<float> fValue;        // the fade time of an animation
    Callback<> pCallFunc;               // when the choice or movement is complete
    Callback<bool> pSelectFunc;         // when the pitch is chosen; false: its gauge is left out
    std::shared_ptr<HitInfo> pHitInfo;  // the hit for which fielders reckon

    KXActorCtrlArgs() = default;
    explicit KXActorCtrlArgs(int iValue, Callback<> pFunc = {}) : iValue(iValue), pCallFunc(std::move(pFunc)) {}
    // For a command to all fielders but these.
    explicit KXActorCtrlArgs(std::initializer_list<eDefensePosition> listPass) {
        for (eDefensePosition ePosition : listPass) iValue |= 1 << static_cast<int>(ePosition);
    }
    explicit KXActorCtrlArgs(float fValue) : fValue(fValue) {}
    explicit KXActorCtrlArgs(Callback<> pFunc) : pCallFunc(std::move(pFunc)) {}
    explicit KXActorCtrlArgs(Callback<bool> pFunc) : pSelectFunc(std::move(pFunc)) {}
    explicit KXActorCtrlArgs(std::shared_ptr<HitInfo> pHitInfo) : pHitInfo(std::move(pHitInfo)) {}
};
