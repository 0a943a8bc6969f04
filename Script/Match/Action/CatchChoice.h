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
    eDirection3D GetDirection3DToCatchPos(Vec3 catchPos) const;
    eCatchBallHeight GetHeightToCatchPos(Vec3 catchPos) const;
    int GetFrameToCatchReady(eStateToDefender state) const;  // until the ball is in the glove
    int GetFixedTicToCatchReady(eStateToDefender state) const;

private:
    using enum eStateToDefender;

    Motion CheckCatchBallToRunning();
    Motion CheckCatchBallToIdle();
    bool IsCatchBase1OfThrowBall() const;
    eCatchBallHeight CorrectCatchHeightToRunSpeed(eDirection3D direction, eCatchBallHeight height) const;
    eDirection GetBaseCatchDirection(Vec3 catchPos) const;
    static bool IsInCatchBall(Vec3 pos, Vec3 ballPos);
    static bool IsHardCatch(eStateToDefender state);
    static bool IsInGround(Vec3 pos);
    static bool IsStateActionDelayCheck(eStateToDefender state);

    Motion GetMotionIDToRunCatchBall(eDirection3D direction, eCatchBallHeight catchHeight, Vec3 catchPos) const;
    std::optional<bool> PeerHardCatch() const;
    bool IsReadyToDive() const;
    bool MayDive() const;
    bool MaySlide(eCatchBallHeight height) const;
    bool IsCatchTypeToJumpCatch(eCatchBallHeight height, bool checksSkill) const;
    bool IsCatchTypeToKip(eDirection3D direction, eCatchBallHeight height, bool checksSkill) const;
    bool IsCatchTypeToDiveRoll(eDirection3D direction, eCatchBallHeight height, bool checksSkill) const;
    bool IsCatchTypeToSuperDiveCatch(eDirection3D direction, eCatchBallHeight height, Vec3 catchPos) const;
    bool IsCatchTypeToDashCatch(eDirection3D direction, eCatchBallHeight height) const;
    bool IsCatchTypeToSliding(eDirection3D direction, eCatchBallHeight height, Vec3 catchPos) const;
    bool IsCatchTypeToShortSliding(eDirection3D direction, eCatchBallHeight height, Vec3 catchPos) const;
    Motion GetStateToCatchOfRunFront(eCatchBallHeight height) const;
    Motion GetStateToCatchOfRunForehand(eCatchBallHeight height, Vec3 catchPos) const;
    Motion GetStateToCatchOfRunBackhand(eCatchBallHeight height, Vec3 catchPos) const;
    Motion GetStateToCatchOfRunLookback(eCatchBallHeight height) const;

    Motion StandingCatch(Vec3 catchPos, bool isRising, bool isAtBase1) const;
    Motion GeStateToCatchOfIdle(Vec3 catchPos, bool isRising) const;
    Motion GetStateToCatchOfBase1(Vec3 catchPos, bool isRising) const;
    Motion GetStateToAvoidBallOfPitcher(Vec3 catchPos) const;

    KXActionDefender& m_fielder;

public:
    // Not called by the game itself.
    int GetMaxFrameToCatchReady() const { return GetFrameToCatchReady(eStateToDefender::DiveCatch_Forehand); }
};
