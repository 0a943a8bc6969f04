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
    explicit KXActorCtrlArgs(int value, Callback<> call = {}) : iValue(value), pCallFunc(std::move(call)) {}
    // For a command to all fielders but these.
    explicit KXActorCtrlArgs(std::initializer_list<eDefensePosition> excepted) {
        for (eDefensePosition position : excepted) iValue |= 1 << static_cast<int>(position);
    }
    explicit KXActorCtrlArgs(float value) : fValue(value) {}
    explicit KXActorCtrlArgs(Callback<> call) : pCallFunc(std::move(call)) {}
    explicit KXActorCtrlArgs(Callback<bool> call) : pSelectFunc(std::move(call)) {}
    explicit KXActorCtrlArgs(std::shared_ptr<HitInfo> hitInfo) : pHitInfo(std::move(hitInfo)) {}
};
