#pragma once
// With which motion a fielder throws, how far the throw counts as, and how many ticks it takes. Some of the choices of
// a motion are drawn, so each question may get another answer.
#include "Script/Match/Action/DefenderRecords.h"

class KXActionDefender;

class ThrowChoice {
public:
    using Motion = std::optional<eStateToDefender>;

    explicit ThrowChoice(const KXActionDefender& fielder) : m_fielder(fielder) {}

    // ---- ticks until a throw that starts now arrives; without a motion, with the one that he would choose
    int GetTicToThrow(Vec3 vThrowPos) const;
    int GetTicToThrow(Vec3 vThrowPos, eStateToDefender eThrowMotion) const;
    int GetTicToThrow(Vec3 vActorPos, Vec3 vThrowPos, eStateToDefender eThrowMotion) const;
    int GetTicToThrow(Vec3 vPos, Vec3 vThrowPos) const { return GetTicActorToThrow(vPos, vThrowPos); }
    int GetTicToThrow(eBASE eBase, eStateToDefender eThrowMotion) const;
    int GetTicActorToThrow(Vec3 vActor, Vec3 vThrowPos) const;
    int GetTicToDefThrowOf(Vec3 vPos) const;  // through the receiver or the relay man

    // ---- ticks that he waits before the motion begins, so that the receiver is there; may stop who covers the base
    int GetThrowWaitTic(eDefensePosition eCatcher, Vec3 vBasePos, eStateToDefender eThrowMotion) const;
    int GetThrowWaitTic(eDefensePosition eCatcher, eBASE eBase, eStateToDefender eThrowMotion) const;
    int GetThrowWaitTicForCurrentState() const;

    // ---- the motion
    Motion GetStateToThrow(Vec3 vThrowPos) const;  // from the current state, skills included
    Motion GetStateToThrow(Vec3 vThrowPos, eStateToDefender eState) const;
    int GetFrameToThrow(eStateToDefender eMotion, bool bRatio) const;  // at which the ball leaves the hand
    static eStateToDefender GetBaseThrowMotion(eStateToDefender eMotion);
    static eThrowGroup GetStateGroupToThrow(eStateToDefender eMotion);  // by the catch before it
    static bool IsThrowGroupA(eStateToDefender eMotion);
    static bool IsThrowGroupE(eStateToDefender eMotion);
    static bool IsSkillThrow(eStateToDefender eMotion);
    static bool IsThrowState(eStateToDefender eThrowMotion);

    // ---- the flight
    eThrowDist GetThrowDistID(Vec3 vThrowPos) const;
    float GetThrowHighToThrowDist2(Vec3 vThrowPos) const;  // its highest rise
    static int GetThrowTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed);
    static float GetDistToBallThrowing();  // of the throw that is under way

private:
    using enum eStateToDefender;

    eThrowDirection GetThrowDirectionID(Vec3 vThrowPos) const;
    Motion GetStateOfThrowDashCatchTo(eStateToDefender eState, Vec3 vThrowPos) const;
    Motion GetStateOfThrowAcrobaticCatchTo(eStateToDefender eState) const;
    Motion GetStateOfThrowGroupATo(Vec3 vThrowPos) const;
    Motion GetStateOfThrowRunningTo(eStateToDefender eState, Vec3 vThrowPos) const;
    static Motion GetStateOfThrowGroupETo(eStateToDefender eState);
    bool MayThrowOnRun() const;
    bool IsSlowRunningThrow(Vec3 vThrowPos) const;
    bool IsNormalRunningThrow(Vec3 vThrowPos) const;
    static eStateToDefender GetStateToSwitchThrowOf9hAnd3h(eStateToDefender eMotion);

    const KXActionDefender& m_fielder;

public:
    // Not called by the game itself.
    int GetTicToThrow(eBASE eBase) const;
    bool IsThrowState() const;  // he is in the middle of a throw
};
