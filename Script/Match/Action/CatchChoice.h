#pragma once
// With which motion a fielder catches the ball, and when it has to begin so that glove and ball meet.
#include "Script/Match/Action/DefenderRecords.h"

class KXActionDefender;

class CatchChoice {
public:
    using Motion = std::optional<eStateToDefender>;

    explicit CatchChoice(KXActionDefender& fielder) : m_fielder(fielder) {}

    // The motion that begins in this tick. A fielder who runs also gets the speed that takes him to the ball in time.
    Motion CheckAIToCatchMotion();
    eDirection3D GetDirection3DToCatchPos(Vec3 vCatchPos) const;
    eCatchBallHeight GetHeightToCatchPos(Vec3 vCatchPos) const;
    int GetFrameToCatchReady(eStateToDefender eState) const;  // until the ball is in the glove
    int GetFixedTicToCatchReady(eStateToDefender eState) const;

private:
    using enum eStateToDefender;

    Motion CheckCatchBallToRunning();
    Motion CheckCatchBallToIdle();
    bool IsCatchBase1OfThrowBall() const;
    eCatchBallHeight CorrectCatchHeightToRunSpeed(eDirection3D eDirection, eCatchBallHeight eHeight) const;
    eDirection GetBaseCatchDirection(Vec3 vCatchPos) const;
    static bool IsInCatchBall(Vec3 vPos, Vec3 vBallPos);
    static bool IsHardCatch(eStateToDefender eState);
    static bool IsInGround(Vec3 vPos);
    static bool IsStateActionDelayCheck(eStateToDefender eState);

    Motion GetMotionIDToRunCatchBall(eDirection3D eCatchXZ, eCatchBallHeight eCatchHeight, Vec3 vCatchPos) const;
    std::optional<bool> PeerHardCatch() const;
    bool IsReadyToDive() const;
    bool MayDive() const;
    bool MaySlide(eCatchBallHeight eHeight) const;
    bool IsCatchTypeToJumpCatch(eCatchBallHeight eHeight, bool bSkillCheck) const;
    bool IsCatchTypeToKip(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const;
    bool IsCatchTypeToDiveRoll(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const;
    bool IsCatchTypeToSuperDiveCatch(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    bool IsCatchTypeToDashCatch(eDirection3D eDirection, eCatchBallHeight eHeight) const;
    bool IsCatchTypeToSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    bool IsCatchTypeToShortSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    Motion GetStateToCatchOfRunFront(eCatchBallHeight eHeight) const;
    Motion GetStateToCatchOfRunForehand(eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    Motion GetStateToCatchOfRunBackhand(eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    Motion GetStateToCatchOfRunLookback(eCatchBallHeight eHeight) const;

    Motion StandingCatch(Vec3 vCatchPos, bool bIsUp, bool bBase1) const;
    Motion GeStateToCatchOfIdle(Vec3 vCatchPos, bool bIsUp) const;
    Motion GetStateToCatchOfBase1(Vec3 vCatchPos, bool bIsUp) const;
    Motion GetStateToAvoidBallOfPitcher(Vec3 vCatchPos) const;

    KXActionDefender& m_fielder;

public:
    // Not called by the game itself.
    int GetMaxFrameToCatchReady() const { return GetFrameToCatchReady(eStateToDefender::DiveCatch_Forehand); }
};
