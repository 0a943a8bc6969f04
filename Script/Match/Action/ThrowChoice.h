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
    int GetTicToThrow(Vec3 throwPos) const;
    int GetTicToThrow(Vec3 throwPos, eStateToDefender throwMotion) const;
    int GetTicToThrow(Vec3 actorPos, Vec3 throwPos, eStateToDefender throwMotion) const;
    int GetTicToThrow(Vec3 pos, Vec3 throwPos) const { return GetTicActorToThrow(pos, throwPos); }
    int GetTicToThrow(eBASE base, eStateToDefender throwMotion) const;
    int GetTicActorToThrow(Vec3 actorPos, Vec3 throwPos) const;
    int GetTicToDefThrowOf(Vec3 pos) const;  // through the receiver or the relay man

    // ---- ticks that he waits before the motion begins, so that the receiver is there; may stop who covers the base
    int GetThrowWaitTic(eDefensePosition receiverPosition, Vec3 basePos, eStateToDefender throwMotion) const;
    int GetThrowWaitTic(eDefensePosition receiverPosition, eBASE base, eStateToDefender throwMotion) const;
    int GetThrowWaitTicForCurrentState() const;

    // ---- the motion
    Motion GetStateToThrow(Vec3 throwPos) const;  // from the current state, skills included
    Motion GetStateToThrow(Vec3 throwPos, eStateToDefender state) const;
    int GetFrameToThrow(eStateToDefender motion, bool atSpeed) const;  // at which the ball leaves the hand
    static eStateToDefender GetBaseThrowMotion(eStateToDefender motion);
    static eThrowGroup GetStateGroupToThrow(eStateToDefender motion);  // by the catch before it
    static bool IsThrowGroupA(eStateToDefender motion);
    static bool IsThrowGroupE(eStateToDefender motion);
    static bool IsSkillThrow(eStateToDefender motion);
    static bool IsThrowState(eStateToDefender throwMotion);

    // ---- the flight
    eThrowDist GetThrowDistID(Vec3 throwPos) const;       // the farther, the smaller
    float GetThrowHighToThrowDist2(Vec3 throwPos) const;  // its highest rise
    static int GetThrowTicToMove(Vec3 pos, Vec3 goal, float speed);
    static float GetDistToBallThrowing();  // of the throw that is under way

private:
    using enum eStateToDefender;

    eThrowDirection GetThrowDirectionID(Vec3 throwPos) const;
    Motion GetStateOfThrowDashCatchTo(eStateToDefender state, Vec3 throwPos) const;
    Motion GetStateOfThrowAcrobaticCatchTo(eStateToDefender state) const;
    Motion GetStateOfThrowGroupATo(Vec3 throwPos) const;
    Motion GetStateOfThrowRunningTo(eStateToDefender state, Vec3 throwPos) const;
    static Motion GetStateOfThrowGroupETo(eStateToDefender state);
    bool MayThrowOnRun() const;
    bool IsSlowRunningThrow(Vec3 throwPos) const;
    bool IsNormalRunningThrow(Vec3 throwPos) const;
    static eStateToDefender GetStateToSwitchThrowOf9hAnd3h(eStateToDefender motion);

    const KXActionDefender& m_fielder;

public:
    // Not called by the game itself.
    int GetTicToThrow(eBASE base) const;
    bool IsThrowState() const;  // he is in the middle of a throw
};
