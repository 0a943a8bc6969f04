#include "Script/Match/Action/CatchChoice.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/CatchFrames.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

using Motion = CatchChoice::Motion;
using Height = eCatchBallHeight;  // the higher, the smaller: Jump, High, Middle, Low
using Side = eDirection3D;
using namespace FielderHelpers;

namespace {
constexpr float HighJump = 2.5f;  // metres, from which a special jump is needed
bool IsBattery(eDefensePosition position) {
    return position == eDefensePosition::PITCHER || position == eDefensePosition::CATCHER;
}
bool IsSide(Side side) { return side == Side::Front || side == Side::ForeHand || side == Side::BackHand; }

// Nobody is on the way to a base who has to be thrown out next: the fielder may stay down after the catch.
bool IsCatchForOut() {
    const HitFlyHistory* history = Single::GameState()->GetCatchHistoryToFirster();
    const bool isUnbounced = history && history->m_iBoundCnt == 0;
    return isUnbounced && (Single::GameState()->Is2Out() || Single::GameState()->GetRunnerCount() == 1);
}
}  // namespace

// ---- the choice

Motion CatchChoice::CheckAIToCatchMotion() {
    constexpr int LessonLead = 18;  // ticks before the catch
    if (KXHardKXT::IsTutorialMode() && Ball() && Ball()->IsState(eBallState::HitToFly) &&
        m_fielder.IsCatchBallOfTic(Ball()->HitFlyInfo().m_iFrame + LessonLead))
        EventManager::Instance().TriggerEvent(OnTutorialCatchNearEvent());
    KXGameState* state = Single::GameState();
    if (const eStateToDefender* chosen =
            state->PvPDicCatchMotion.Find(m_fielder.GetDefensePos())) {  // by the other client
        const eStateToDefender motion = *chosen;
        state->PvPDicCatchMotion.Remove(m_fielder.GetDefensePos());
        return motion;
    }
    if (!Ball()) return {};
    const eDecisionToHit decision = Ball()->GetDecision();
    if (decision == eDecisionToHit::Foul && !state->IsFlyCatchMan()) return {};
    if (decision == eDecisionToHit::HomeRun || decision == eDecisionToHit::NodoubtHomeRun ||
        !m_fielder.CheckExceptionToCatchBall())
        return {};

    Motion motion;
    if (m_fielder.m_bIdleFlyOut || m_fielder.m_eActionState == eDefenderActionState::IdleToWithOutBall ||
        m_fielder.m_eActionState == eDefenderActionState::StandCatching) {
        motion = CheckCatchBallToIdle();
    } else if (m_fielder.m_eActionState == eDefenderActionState::RunCatching ||
               m_fielder.m_eActionState == eDefenderActionState::Running) {
        motion = CheckCatchBallToRunning();
    } else {
        KXUtil::LogError("코드체크필수!! 어?? 공잡기 체크하면 안되는 수비상태인데?\?({0})",
                         NameOf(m_fielder.m_eActionState));
    }
    if (motion && !m_fielder.m_bFakeCatch && KXActionDefender::IsPvPAttack())
        state->PvPDicCatchMotion.Set(m_fielder.GetDefensePos(), *motion);
    return motion;
}

Motion CatchChoice::CheckCatchBallToRunning() {
    const KXActionDefender::CatchPoint point = m_fielder.GetCatchBallInfo();
    if (point.IsNone()) return {};
    Side side = GetDirection3DToCatchPos(point.vCatchPos);
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(m_fielder.GetDefensePos());
    if (catchInfo && catchInfo->m_pBallHistory->m_iBoundCnt == 1 && catchInfo->m_pBallHistory->m_iBoundFenceCnt == 1)
        side = Side::Front;
    const Height height = GetHeightToCatchPos(point.vCatchPos);
    const Motion motion = GetMotionIDToRunCatchBall(side, height, point.vCatchPos);
    if (!motion) return {};

    int ballTics = point.iTicOfBall, dueTics = ballTics;
    const bool isDive = *motion == SlidingCatch_Front || *motion == DiveCatch_Forehand ||
                        *motion == DiveCatch_Backhand ||
                        IsFrom(*motion, DiveShortCatch_Forehand, DiveShortCatch_BackHand) ||
                        IsFrom(*motion, Dive_Roll_FrontHand, Super_Diving_CatchOut_Fronthand);
    constexpr int Flight = 4, Takeoff = 2;  // ticks of a dive
    if (isDive && height <= Height::High) {
        ballTics += Flight;
        dueTics = ballTics - Takeoff;
    }
    constexpr int Rolls = 6;  // bounces after which a throw is picked up, not received
    const bool stray = m_fielder.IsBallState(eBallState::Throw) &&
                       (m_fielder.m_pThrowInfo.m_bIsError || Ball()->ThrowInfo().m_iBound >= Rolls);
    if (stray ? !IsInCatchBall(m_fielder.Actor->GetPosition(), Ball()->GetPosition())
              : dueTics > GetFixedTicToCatchReady(*motion))
        return {};

    // From here on as fast as it takes to arrive with the ball.
    const float distance = Distance(m_fielder.Actor->GetPosition(true), point.vCatchPos.Flat());
    m_fielder.m_pRunInfo.m_fSpeed =
        KXMath::Divide(KXMath::Divide(distance, static_cast<float>(ballTics)), Single::Timer()->fixedDeltaTime());
    if (!m_fielder.IsActiveSkill(eSkillCondition::DashCatch)) {
        m_fielder.m_pRunInfo.m_fSpeed =
            Clamp(m_fielder.m_pRunInfo.m_fSpeed, 0.0f,
                  Single::HardValue()->GetDefMaxNormalRunSpeed(IsOutfielder(m_fielder.Info())));
    }
    m_fielder.m_bRunControll = false;
    return motion;
}

Motion CatchChoice::CheckCatchBallToIdle() {
    const KXActionDefender::CatchPoint point = m_fielder.GetCatchBallInfo();
    if (point.IsNone()) return {};
    const bool thrown = m_fielder.IsBallState(eBallState::Throw);
    if (Ball()->IsStop() && !IsInCatchBall(m_fielder.Actor->GetPosition(true), Ball()->GetPosition()))
        return {};  // it won't come to him
    const int LookAhead = KXTimerKXT::GetRevisionAbility(50), LookAheadToThrow = KXTimerKXT::GetRevisionAbility(16);
    const KXTimerKXT* timer = Single::Timer();
    if (static_cast<float>(point.iTicOfBall) > timer->GetFixedTicToGameSpeed(thrown ? LookAheadToThrow : LookAhead))
        return {};
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(m_fielder.GetDefensePos());
    const bool isRising = catchInfo && catchInfo->m_pBallHistory->m_bIsUp;
    Motion motion;
    if (IsCatchBase1OfThrowBall()) {
        motion = GetStateToCatchOfBase1(point.vCatchPos, isRising);
    } else if (m_fielder.m_bFakeCatch && m_fielder.GetDefensePos() == eDefensePosition::PITCHER &&
               Ball()->GetSpeed() >= HardHit) {
        motion = GetStateToAvoidBallOfPitcher(point.vCatchPos);
    } else {
        motion = GeStateToCatchOfIdle(point.vCatchPos, isRising);
    }
    if (!motion) return {};
    const int margin = IsStateActionDelayCheck(*motion) ? -1 : ToInt(timer->GetFixedTicToGameSpeed(2));
    const bool due = m_fielder.IsStrayThrow() ? IsInCatchBall(m_fielder.Actor->GetPosition(), Ball()->GetPosition())
                                              : point.iTicOfBall + margin <= GetFixedTicToCatchReady(*motion);
    if (!due) return {};
    m_fielder.m_bRunControll = false;
    return motion;
}

bool CatchChoice::IsCatchBase1OfThrowBall() const {
    return m_fielder.IsBallState(eBallState::Throw) && m_fielder.IsInBase(eBASE::BASE_1) &&
           Single::GameState()->IsFullRunnerToPreviousBase(eBASE::BASE_1, eBASE::BASE_HOME) &&
           ThrowChoice::GetDistToBallThrowing() >=
               Single::HardValue()->GetDefThrowDist_Shortest(IsOutfielder(m_fielder.Info()));
}

// ---- where the ball comes

eDirection3D CatchChoice::GetDirection3DToCatchPos(Vec3 catchPos) const {
    if (!Ball()) return Side::Front;
    const Vec3 ownPos = m_fielder.Actor->GetPosition(true);
    const float angle = KXPhysicsKXT::GetAngleToPosition(catchPos - ownPos, Ball()->GetPosition() - ownPos, true);
    constexpr float Ahead = 30, Behind = 115;  // degrees off the way to the ball
    if (Abs(angle) >= Behind) return Side::LookBack;
    if (Abs(angle) <= Ahead) return Side::Front;
    return (angle > 0) == m_fielder.IsRightHand() ? Side::ForeHand : Side::BackHand;
}
eCatchBallHeight CatchChoice::GetHeightToCatchPos(Vec3 catchPos) const {
    const float bodyHeight = BodyHeight(m_fielder.Info());
    if (catchPos.y > KXHardKXT::GetCatchBallHeightToJump(bodyHeight)) return Height::Jump;
    if (catchPos.y > KXHardKXT::GetCatchBallHeightToTop(bodyHeight)) return Height::High;
    return catchPos.y >= KXHardKXT::GetCatchBallHeightToBottom(bodyHeight) ? Height::Middle : Height::Low;
}
eCatchBallHeight CatchChoice::CorrectCatchHeightToRunSpeed(eDirection3D direction, eCatchBallHeight height) const {
    const bool isSlow =
        m_fielder.m_pRunInfo.m_fSpeed < Single::HardValue()->GetDefMinNormalRunSpeed(IsOutfielder(m_fielder.Info()));
    return isSlow && height == Height::Jump && (direction == Side::ForeHand || direction == Side::BackHand)
               ? Height::High
               : height;
}
eDirection CatchChoice::GetBaseCatchDirection(Vec3 catchPos) const {
    const Vec3 ownPos = m_fielder.Actor->GetPosition(true), facing = m_fielder.Actor->GetDirection();
    if (!Ball() || m_fielder.GetInBase(ownPos) == eBASE::BASE_NONE) return eDirection::None;
    // How far the ball passes beside the line he faces along.
    const Vec3 across = Quat::Around(Axis::Up, 90) * Ball()->GetDirection();
    auto Plan = [](Vec3 v) { return Vec2{v.x, v.z}; };
    const std::optional<Vec2> crossing =
        KXPhysicsKXT::CollisionLineToLine(Plan(ownPos + facing * 10), Plan(ownPos - facing * 10),
                                          Plan(catchPos + across * 10), Plan(catchPos - across * 10));
    if (!crossing) return eDirection::None;
    const float offset = Distance(*crossing, Plan(catchPos));
    constexpr float InReach = 0.5f, Step = 1.2f, LongStep = 1.5f;  // metres
    if (offset < InReach) return eDirection::None;
    const bool isRight =
        (KXPhysicsKXT::GetAngleToPosition(facing, catchPos - ownPos, true) > 0) == m_fielder.IsRightHand();
    if (offset > LongStep) return isRight ? eDirection::Right_Long : eDirection::Left_Long;
    if (offset > Step) return isRight ? eDirection::Right_Normal : eDirection::Left_Normal;
    return isRight ? eDirection::Right_Short : eDirection::Left_Short;
}
bool CatchChoice::IsInCatchBall(Vec3 pos, Vec3 ballPos) { return Distance(pos, ballPos) < 1.2f; }
bool CatchChoice::IsHardCatch(eStateToDefender state) {
    return IsFrom(state, SlidingCatch_Front, DiveShortCatch_BackHand) ||
           IsFrom(state, Dive_Roll_FrontHand, Dive_Roll_Low_Backhand) ||
           IsFrom(state, KneeSlidingCatch_Backhand_Low, KneeSlidingCatch_Forehand_Low);
}
bool CatchChoice::IsInGround(Vec3 pos) { return KXHardKXT::IsInGround(pos); }
bool CatchChoice::IsStateActionDelayCheck(eStateToDefender state) {
    return IsFrom(state, FielderR_Skill_Zef_JumpCatch_Backhand, FielderR_Skill_Zef_JumpCatch_Front);
}
int CatchChoice::GetFrameToCatchReady(eStateToDefender state) const {
    const float speed = m_fielder.Info()->GetCatchSpeed() * (1 + m_fielder.Info()->GetDefenseAnimationSpeed());
    return ToInt(KXMath::Divide(static_cast<float>(FrameOf(CatchFrames, state)), speed));
}
int CatchChoice::GetFixedTicToCatchReady(eStateToDefender state) const {
    return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToCatchReady(state));
}

// ---- on the run: the first motion that fits

Motion CatchChoice::GetMotionIDToRunCatchBall(eDirection3D direction, eCatchBallHeight catchHeight,
                                              Vec3 catchPos) const {
    const Vec3 ownPos = m_fielder.Actor->GetPosition(true), toBall = Ball() ? Ball()->GetPosition() - ownPos : Vec3{};
    const bool isLow = catchHeight == Height::Low, isMiddle = catchHeight == Height::Middle;
    const bool isForehand = direction == Side::ForeHand;
    auto Acrobatic = [&](bool withForehand) {
        if (isLow) return withForehand ? FielderR_Skill_Kip_Forehand_Low_Catch : FielderR_Skill_Kip_Backhand_Low_Catch;
        if (isMiddle)
            return withForehand ? FielderR_Skill_Kip_Forehand_Mid_Catch : FielderR_Skill_Kip_Backhand_Mid_Catch;
        return withForehand ? FielderR_Skill_Kip_Forehand_High_Catch : FielderR_Skill_Kip_Backhand_High_Catch;
    };
    switch (direction) {
    case Side::Front:
        if (IsCatchTypeToJumpCatch(catchHeight, true)) return FielderR_Skill_Zef_JumpCatch_Front;
        if (IsCatchTypeToKip(direction, catchHeight, true))
            return Acrobatic(KXPhysicsKXT::GetAngleToPosition(catchPos - ownPos, toBall) < 0);
        if (IsCatchTypeToDiveRoll(direction, catchHeight, true))
            return isLow ? Dive_Roll_Low_FrontHand : Dive_Roll_FrontHand;
        if (IsCatchTypeToSuperDiveCatch(direction, catchHeight, catchPos)) {
            return IsCatchForOut() ? Super_Diving_CatchOut_Fronthand : Super_Diving_Catch_Fronthand;
        }
        if (IsCatchTypeToSliding(direction, catchHeight, catchPos)) return SlidingCatch_Front;
        if (IsCatchTypeToDashCatch(direction, catchHeight)) {
            const bool isLeftOfBall = KXPhysicsKXT::GetAngleToPosition(catchPos - ownPos, toBall, true) < 0;
            return GetMotionIDToRunCatchBall(isLeftOfBall == m_fielder.IsRightHand() ? Side::BackHand : Side::ForeHand,
                                             catchHeight, catchPos.Flat());
        }
        return GetStateToCatchOfRunFront(catchHeight);
    case Side::LookBack:
        if (IsCatchTypeToJumpCatch(catchHeight, true)) return FielderR_Skill_Zef_JumpCatch_Front;
        return GetStateToCatchOfRunLookback(catchHeight);
    case Side::ForeHand:
    case Side::BackHand:
        if (IsCatchTypeToJumpCatch(catchHeight, true))
            return isForehand ? FielderR_Skill_Zef_JumpCatch_Forehand : FielderR_Skill_Zef_JumpCatch_Backhand;
        if (IsCatchTypeToKip(direction, catchHeight, true)) return Acrobatic(isForehand);
        if (IsCatchTypeToDiveRoll(direction, catchHeight, true)) {
            if (isForehand) return isLow ? Dive_Roll_Low_Forehand : Dive_Roll_Forehand;
            return isLow ? Dive_Roll_Low_Backhand : Dive_Roll_Backhand;
        }
        if (IsCatchTypeToSuperDiveCatch(direction, catchHeight, catchPos)) {
            if (IsCatchForOut()) return isForehand ? Super_Diving_CatchOut_Forehand : Super_Diving_CatchOut_Backhand;
            return isForehand ? Super_Diving_Catch_Forehand : Super_Diving_Catch_Backhand;
        }
        if (IsCatchTypeToDashCatch(direction, catchHeight)) {
            const eStateToDefender high = IsCatchForOut()
                                              ? (isForehand ? Dash_CatchOut_Forehand_High : Dash_CatchOut_Backhand_High)
                                              : (isForehand ? Dash_Catch_Forehand_High : Dash_Catch_Backhand_High);
            return After(high, catchHeight == Height::High ? 0 : isMiddle ? 1 : 2);
        }
        if (IsCatchTypeToSliding(direction, catchHeight, catchPos))
            return isForehand ? DiveCatch_Forehand : DiveCatch_Backhand;
        if (IsCatchTypeToShortSliding(direction, catchHeight, catchPos))
            return isForehand ? DiveShortCatch_Forehand : DiveShortCatch_BackHand;
        catchHeight = CorrectCatchHeightToRunSpeed(direction, catchHeight);
        return isForehand ? GetStateToCatchOfRunForehand(catchHeight, catchPos)
                          : GetStateToCatchOfRunBackhand(catchHeight, catchPos);
    default: return {};
    }
}

// In a match that another client decides, a hard catch is one when that client has chosen one.
std::optional<bool> CatchChoice::PeerHardCatch() const {
    if (!KXActionDefender::IsPvPAttack()) return {};
    const eStateToDefender* motion = Single::GameState()->PvPDicCatchMotion.Find(m_fielder.GetDefensePos());
    return motion && IsHardCatch(*motion) && m_fielder.IsBallState(eBallState::HitToFly);
}
bool CatchChoice::IsReadyToDive() const {  // fast enough, and not on the way out
    const float minSpeed = Single::HardValue()->GetDefMinNormalRunSpeed(IsOutfielder(m_fielder.Info()));
    const float normalSpeed = m_fielder.GetRunSpeedToRunType(eDefenderTypeToRun::Normal);
    const float facingAngle = KXPhysicsKXT::GetAngleToPosition(Axis::Forward, m_fielder.Actor->GetDirection());
    return m_fielder.IsBallState(eBallState::HitToFly) && !Ball()->IsStop() &&
           (facingAngle <= -45 || facingAngle >= 45) &&
           m_fielder.m_pRunInfo.m_fSpeed >= minSpeed + (normalSpeed - minSpeed) * 0.5f;
}

bool CatchChoice::IsCatchTypeToJumpCatch(eCatchBallHeight height, bool checksSkill) const {
    return !m_fielder.m_bFakeCatch &&
           (!checksSkill || m_fielder.Info()->IsOnCondition(eSkillCondition::JumpCatchThrow)) &&
           m_fielder.IsBallState(eBallState::HitToFly) && !Ball()->IsStop() && height <= Height::High;
}
bool CatchChoice::IsCatchTypeToKip(eDirection3D direction, eCatchBallHeight height, bool checksSkill) const {
    return !m_fielder.m_bFakeCatch && height != Height::Jump &&
           (!checksSkill || m_fielder.Info()->IsOnCondition(eSkillCondition::AcrobaticCatch)) &&
           m_fielder.IsBallState(eBallState::HitToFly) && !IsBattery(m_fielder.GetDefensePos()) && IsSide(direction) &&
           !Ball()->IsStop();
}
bool CatchChoice::IsCatchTypeToDiveRoll(eDirection3D direction, eCatchBallHeight height, bool checksSkill) const {
    if (m_fielder.m_bFakeCatch || height == Height::Jump || (checksSkill && !m_fielder.Info()->IsDiveRoll()))
        return false;
    if (std::optional<bool> peerSays = PeerHardCatch()) return *peerSays;
    return !IsBattery(m_fielder.GetDefensePos()) && IsSide(direction) && IsReadyToDive() && Ball()->GetBoundCount() < 4;
}
bool CatchChoice::IsCatchTypeToSuperDiveCatch(eDirection3D direction, eCatchBallHeight height, Vec3 catchPos) const {
    const Vec3 ownPos = m_fielder.Actor->GetPosition(true);
    if (m_fielder.m_bFakeCatch || !m_fielder.Info()->IsSuperCatch() || height == Height::Jump ||
        Distance(ownPos, catchPos.Flat()) < 2)
        return false;
    if (std::optional<bool> peerSays = PeerHardCatch()) return *peerSays;
    if (IsBattery(m_fielder.GetDefensePos()) || !IsSide(direction) || !IsReadyToDive() || Ball()->GetDirection().z < 0)
        return false;
    const HitFlyHistory* history = Single::GameState()->GetCatchHistoryToFirster();
    if (!history) return false;
    return history->m_iBoundCnt == 0 ||
           (direction != Side::Front && history->m_iBoundCnt == 1 && catchPos.z <= ownPos.z);
}
bool CatchChoice::IsCatchTypeToDashCatch(eDirection3D direction, eCatchBallHeight height) const {
    if (height == Height::Jump || m_fielder.m_bFakeCatch || !m_fielder.IsActiveSkill(eSkillCondition::DashCatch))
        return false;
    if (std::optional<bool> peerSays = PeerHardCatch()) return *peerSays;
    return IsSide(direction) && m_fielder.IsBallState(eBallState::HitToFly) && Ball()->GetDirection().z >= 0;
}
bool CatchChoice::MayDive() const {
    if (m_fielder.m_bFakeCatch || !m_fielder.m_pCatchActionInfo.m_bHardCatchCheck ||
        (KXHardKXT::IsTutorialMode() && m_fielder.Info()->GetHandThrowSkill()))
        return false;
    return !KXHardKXT::IsOutFieldDefender(m_fielder.GetDefensePos()) || Single::GameState()->IsFlyCatchMan();
}
bool CatchChoice::MaySlide(eCatchBallHeight height) const {
    const eDefensePosition ownPosition = m_fielder.GetDefensePos();
    return !IsBattery(ownPosition) && !(KXHardKXT::IsInFieldDefender(ownPosition) && height <= Height::High);
}
bool CatchChoice::IsCatchTypeToSliding(eDirection3D direction, eCatchBallHeight height, Vec3 catchPos) const {
    if (!MayDive()) return false;
    const eDefensePosition ownPosition = m_fielder.GetDefensePos();
    const float lengthRatio = m_fielder.Info()->AddSlidingLen();
    if (Distance(m_fielder.Actor->GetPosition(true), catchPos.Flat()) < 1.5f * lengthRatio) return false;
    if (std::optional<bool> peerSays = PeerHardCatch()) return *peerSays;
    if (!MaySlide(height) || !IsSide(direction) || !IsReadyToDive()) return false;
    const int bounces = Ball()->GetBoundCount();
    const bool fits = direction == Side::Front
                          ? bounces == 0 && !IsInGround(catchPos.Flat()) && !KXHardKXT::IsInFieldDefender(ownPosition)
                          : bounces <= 3;
    if (fits && lengthRatio != 1) KXUtil::Log("스킬 발동 : SlidingLength");
    return fits;
}
bool CatchChoice::IsCatchTypeToShortSliding(eDirection3D direction, eCatchBallHeight height, Vec3 catchPos) const {
    if (!MayDive()) return false;
    if (Distance(m_fielder.Actor->GetPosition(true), catchPos.Flat()) < 1) return false;
    if (std::optional<bool> peerSays = PeerHardCatch()) return *peerSays;
    return MaySlide(height) && (direction == Side::ForeHand || direction == Side::BackHand) && IsReadyToDive() &&
           Ball()->GetBoundCount() < 4;
}

Motion CatchChoice::GetStateToCatchOfRunFront(eCatchBallHeight height) const {
    if (height <= Height::High) return Ins_RunnigCatch_Front_High;
    if (height == Height::Middle) return Ins_RunnigCatch_Front_Mid;
    if (m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    return m_fielder.Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_L : Ins_RunnigCatch_Front_Low;
}
Motion CatchChoice::GetStateToCatchOfRunForehand(eCatchBallHeight height, Vec3 catchPos) const {
    if (height == Height::Jump && m_fielder.m_pCatchActionInfo.m_bHardCatchCheck) {
        const bool isHigh = catchPos.y > HighJump && !m_fielder.m_bFakeCatch;
        if (isHigh && m_fielder.Info()->GetHighJumpCatchSkill() > 1) return JumpHighCatch_Forehand;
        return isHigh && m_fielder.Info()->GetHighJumpCatchThrow() > 1 ? FielderR_Skill_Zef_JumpCatch_Forehand
                                                                       : JumpCatch_Forehand;
    }
    if (height <= Height::High) return Ins_RunnigCatch_Forehand_High;
    if (height == Height::Middle) return Ins_RunnigCatch_Forehand_Mid;
    if (m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    return m_fielder.Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_L : Ins_RunnigCatch_Forehand_Low;
}
Motion CatchChoice::GetStateToCatchOfRunBackhand(eCatchBallHeight height, Vec3 catchPos) const {
    const bool throwsInJump = m_fielder.Info()->GetHighJumpCatchThrow() > 1 && !m_fielder.m_bFakeCatch;
    if (height == Height::Jump && m_fielder.m_pCatchActionInfo.m_bHardCatchCheck) {
        if (catchPos.y > HighJump && m_fielder.Info()->GetHighJumpCatchSkill() > 1 && !m_fielder.m_bFakeCatch)
            return JumpHighCatch_Backhand;
        return throwsInJump ? FielderR_Skill_Zef_JumpCatch_Backhand : JumpCatch_Backhand;
    }
    if (height <= Height::High)
        return height == Height::High && throwsInJump ? FielderR_Skill_Zef_JumpCatch_Front
                                                      : Ins_RunnigCatch_Backhand_High;
    if (height == Height::Middle) return Ins_RunnigCatch_Backhand_Mid;
    if (m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Backhand;
    return m_fielder.Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_R : Ins_RunnigCatch_Backhand_Low;
}
Motion CatchChoice::GetStateToCatchOfRunLookback(eCatchBallHeight height) const {
    if (height == Height::Jump || !Ball()) return {};
    if (height == Height::Low && m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    const float angle = KXPhysicsKXT::GetAngleToPosition(Ball()->GetPosition() - m_fielder.Actor->GetPosition(),
                                                         m_fielder.Actor->GetDirection().Flat());
    return After(angle > 0 ? Ins_RunnigCatch_L_LookBackhand_High : Ins_RunnigCatch_R_LookBackhand_High,
                 static_cast<int>(height) - 1);
}

// ---- standing

Motion CatchChoice::StandingCatch(Vec3 catchPos, bool isRising, bool isAtBase1) const {
    constexpr float NoJump = 2.7f;  // a falling ball is let come down to here
    Height height = GetHeightToCatchPos(catchPos);
    const eDirection side = GetBaseCatchDirection(catchPos);
    if (height == Height::Jump && !isRising && catchPos.y < NoJump) height = Height::High;
    const bool throwsInJump = m_fielder.Info()->GetHighJumpCatchThrow() > 1 && !m_fielder.m_bFakeCatch;
    const eStateToDefender jumpThrow =
        isAtBase1 ? FielderR_Skill_Zef_JumpCatch_Forehand : FielderR_Skill_Zef_JumpCatch_Front;
    if (height == Height::Jump) {
        if (catchPos.y > HighJump && m_fielder.Info()->GetHighJumpCatchSkill() > 1 && !m_fielder.m_bFakeCatch)
            return JumpHighCatch_Front;
        if (throwsInJump) return jumpThrow;
        if (m_fielder.m_pCatchActionInfo.m_bHardCatchCheck) return JumpCatch_Front;
        return isAtBase1 ? ForceOut_1B_High : StandingCatch_High;
    }
    if (height == Height::High && throwsInJump) {
        const HitFlyHistory* history = Single::GameState()->GetCatchHistoryToFirster();
        if (!isAtBase1 || (history && history->m_iBoundCnt == 0)) return jumpThrow;
    }
    const int row = static_cast<int>(height) - 1;  // high, middle, low follow each other
    switch (side) {
    case eDirection::None: break;
    case eDirection::Left_Long: return After(Standing_L_BaseCatch_High_Long, row);
    case eDirection::Right_Long: return After(Standing_R_BaseCatch_High_Long, row);
    case eDirection::Left_Normal: return After(Standing_L_BaseCatch_High_Normal, row);
    case eDirection::Right_Normal: return After(Standing_R_BaseCatch_High_Normal, row);
    case eDirection::Right_Short: return After(Standing_R_BaseCatch_High_Short, row);
    default: return After(Standing_L_BaseCatch_High_Short, row);
    }
    if (isAtBase1) return After(ForceOut_1B_High, row);
    return m_fielder.CheckDelayCatch(height) ? StandingDelayCatch_Low : After(StandingCatch_High, row);
}
Motion CatchChoice::GeStateToCatchOfIdle(Vec3 catchPos, bool isRising) const {
    return StandingCatch(catchPos, isRising, false);
}
Motion CatchChoice::GetStateToCatchOfBase1(Vec3 catchPos, bool isRising) const {
    return StandingCatch(catchPos, isRising, true);
}
Motion CatchChoice::GetStateToAvoidBallOfPitcher(Vec3 catchPos) const {
    if (Abs(catchPos.x) > 0.5f) return {};
    switch (GetHeightToCatchPos(catchPos)) {
    case Height::Low: return LineDrive_Low;
    case Height::Middle: return LineDrive_Mid;
    case Height::High: return LineDrive_High;
    default: return {};
    }
}
