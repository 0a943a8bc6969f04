#include "Script/Match/Action/CatchChoice.h"

#include "Script/Data/Model/HardValueTable.h"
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
using Height = eCatchBallHeight;
using Side = eDirection3D;
using namespace FielderHelpers;

namespace {
constexpr float HighJump = 2.5f;  // metres, from which a special jump is needed
bool IsBattery(eDefensePosition ePosition) {
    return ePosition == eDefensePosition::PITCHER || ePosition == eDefensePosition::CATCHER;
}
bool IsSide(Side eSide) { return eSide == Side::Front || eSide == Side::ForeHand || eSide == Side::BackHand; }

// Nobody is on the way to a base who has to be thrown out next: the fielder may stay down after the catch.
bool IsCatchForOut() {
    const HitFlyHistory* pHistory = Single::GameState()->GetCatchHistoryToFirster();
    const bool bNoBound = pHistory && pHistory->m_iBoundCnt == 0;
    return bNoBound && (Single::GameState()->Is2Out() || Single::GameState()->GetRunnerCount() == 1);
}
}  // namespace

// ---- the choice

Motion CatchChoice::CheckAIToCatchMotion() {
    constexpr int LessonLead = 18;  // ticks before the catch
    if (KXHardKXT::IsTutorialMode() && Ball() && Ball()->IsState(eBallState::HitToFly) &&
        m_fielder.IsCatchBallOfTic(Ball()->HitFlyInfo().m_iFrame + LessonLead))
        EventManager::Instance().TriggerEvent(OnTutorialCatchNearEvent());
    KXGameState* pState = Single::GameState();
    if (const eStateToDefender* pChosen =
            pState->PvPDicCatchMotion.Find(m_fielder.GetDefensePos())) {  // by the other client
        const eStateToDefender eMotion = *pChosen;
        pState->PvPDicCatchMotion.Remove(m_fielder.GetDefensePos());
        return eMotion;
    }
    if (!Ball()) return {};
    const eDecisionToHit eDecision = Ball()->GetDecision();
    if (eDecision == eDecisionToHit::Foul && !pState->IsFlyCatchMan()) return {};
    if (eDecision == eDecisionToHit::HomeRun || eDecision == eDecisionToHit::NodoubtHomeRun ||
        !m_fielder.CheckExceptionToCatchBall())
        return {};

    Motion eMotion;
    if (m_fielder.m_bIdleFlyOut || m_fielder.m_eActionState == eDefenderActionState::IdleToWithOutBall ||
        m_fielder.m_eActionState == eDefenderActionState::StandCatching) {
        eMotion = CheckCatchBallToIdle();
    } else if (m_fielder.m_eActionState == eDefenderActionState::RunCatching ||
               m_fielder.m_eActionState == eDefenderActionState::Running) {
        eMotion = CheckCatchBallToRunning();
    } else {
        KXUtil::LogError("코드체크필수!! 어?? 공잡기 체크하면 안되는 수비상태인데?\?({0})",
                         NameOf(m_fielder.m_eActionState));
    }
    if (eMotion && !m_fielder.m_bFakeCatch && KXActionDefender::IsPvPAttack())
        pState->PvPDicCatchMotion.Set(m_fielder.GetDefensePos(), *eMotion);
    return eMotion;
}

Motion CatchChoice::CheckCatchBallToRunning() {
    const KXActionDefender::CatchPoint point = m_fielder.GetCatchBallInfo();
    if (point.IsNone()) return {};
    Side eSide = GetDirection3DToCatchPos(point.vCatchPos);
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(m_fielder.GetDefensePos());
    if (pCatch && pCatch->m_pBallHistory->m_iBoundCnt == 1 && pCatch->m_pBallHistory->m_iBoundFenceCnt == 1)
        eSide = Side::Front;
    const Height eHeight = GetHeightToCatchPos(point.vCatchPos);
    const Motion eMotion = GetMotionIDToRunCatchBall(eSide, eHeight, point.vCatchPos);
    if (!eMotion) return {};

    int iTic = point.iTicOfBall, iDue = iTic;
    const bool bDive = *eMotion == SlidingCatch_Front || *eMotion == DiveCatch_Forehand ||
                       *eMotion == DiveCatch_Backhand ||
                       IsFrom(*eMotion, DiveShortCatch_Forehand, DiveShortCatch_BackHand) ||
                       IsFrom(*eMotion, Dive_Roll_FrontHand, Super_Diving_CatchOut_Fronthand);
    constexpr int Flight = 4, Takeoff = 2;  // ticks of a dive
    if (bDive && eHeight <= Height::High) {
        iTic += Flight;
        iDue = iTic - Takeoff;
    }
    constexpr int Rolls = 6;  // bounces after which a throw is picked up, not received
    const bool bStray = m_fielder.IsBallState(eBallState::Throw) &&
                        (m_fielder.m_pThrowInfo.m_bIsError || Ball()->ThrowInfo().m_iBound >= Rolls);
    if (bStray ? !IsInCatchBall(m_fielder.Actor->GetPosition(), Ball()->GetPosition())
               : iDue > GetFixedTicToCatchReady(*eMotion))
        return {};

    // From here on as fast as it takes to arrive with the ball.
    const float fDist = Distance(m_fielder.Actor->GetPosition(true), point.vCatchPos.Flat());
    m_fielder.m_pRunInfo.m_fSpeed =
        KXMath::Divide(KXMath::Divide(fDist, static_cast<float>(iTic)), Single::Timer()->fixedDeltaTime());
    if (!m_fielder.IsActiveSkill(eSkillCondition::DashCatch)) {
        m_fielder.m_pRunInfo.m_fSpeed =
            Clamp(m_fielder.m_pRunInfo.m_fSpeed, 0.0f,
                  Single::HardValue()->GetDefMaxNormalRunSpeed(IsOutfielder(m_fielder.Info())));
    }
    m_fielder.m_bRunControll = false;
    return eMotion;
}

Motion CatchChoice::CheckCatchBallToIdle() {
    const KXActionDefender::CatchPoint point = m_fielder.GetCatchBallInfo();
    if (point.IsNone()) return {};
    const bool bThrown = m_fielder.IsBallState(eBallState::Throw);
    if (Ball()->IsStop() && !IsInCatchBall(m_fielder.Actor->GetPosition(true), Ball()->GetPosition()))
        return {};  // it won't come to him
    const int LookAhead = KXTimerKXT::GetRevisionAbility(50), LookAheadToThrow = KXTimerKXT::GetRevisionAbility(16);
    const KXTimerKXT* pTimer = Single::Timer();
    if (static_cast<float>(point.iTicOfBall) > pTimer->GetFixedTicToGameSpeed(bThrown ? LookAheadToThrow : LookAhead))
        return {};
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(m_fielder.GetDefensePos());
    const bool bIsUp = pCatch && pCatch->m_pBallHistory->m_bIsUp;
    Motion eMotion;
    if (IsCatchBase1OfThrowBall()) {
        eMotion = GetStateToCatchOfBase1(point.vCatchPos, bIsUp);
    } else if (m_fielder.m_bFakeCatch && m_fielder.GetDefensePos() == eDefensePosition::PITCHER &&
               Ball()->GetSpeed() >= HardHit) {
        eMotion = GetStateToAvoidBallOfPitcher(point.vCatchPos);
    } else {
        eMotion = GeStateToCatchOfIdle(point.vCatchPos, bIsUp);
    }
    if (!eMotion) return {};
    const int iMargin = IsStateActionDelayCheck(*eMotion) ? -1 : ToInt(pTimer->GetFixedTicToGameSpeed(2));
    const bool bDue = m_fielder.IsStrayThrow() ? IsInCatchBall(m_fielder.Actor->GetPosition(), Ball()->GetPosition())
                                               : point.iTicOfBall + iMargin <= GetFixedTicToCatchReady(*eMotion);
    if (!bDue) return {};
    m_fielder.m_bRunControll = false;
    return eMotion;
}

bool CatchChoice::IsCatchBase1OfThrowBall() const {
    return m_fielder.IsBallState(eBallState::Throw) && m_fielder.IsInBase(eBASE::BASE_1) &&
           Single::GameState()->IsFullRunnerToPreviousBase(eBASE::BASE_1, eBASE::BASE_HOME) &&
           ThrowChoice::GetDistToBallThrowing() >=
               Single::HardValue()->GetDefThrowDist_Shortest(IsOutfielder(m_fielder.Info()));
}

// ---- where the ball comes

eDirection3D CatchChoice::GetDirection3DToCatchPos(Vec3 vCatchPos) const {
    if (!Ball()) return Side::Front;
    const Vec3 vSelf = m_fielder.Actor->GetPosition(true);
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(vCatchPos - vSelf, Ball()->GetPosition() - vSelf, true);
    constexpr float Ahead = 30, Behind = 115;  // degrees off the way to the ball
    if (Abs(fAngle) >= Behind) return Side::LookBack;
    if (Abs(fAngle) <= Ahead) return Side::Front;
    return (fAngle > 0) == m_fielder.IsRightHand() ? Side::ForeHand : Side::BackHand;
}
eCatchBallHeight CatchChoice::GetHeightToCatchPos(Vec3 vCatchPos) const {
    const float fHeight = BodyHeight(m_fielder.Info());
    if (vCatchPos.y > KXHardKXT::GetCatchBallHeightToJump(fHeight)) return Height::Jump;
    if (vCatchPos.y > KXHardKXT::GetCatchBallHeightToTop(fHeight)) return Height::High;
    return vCatchPos.y >= KXHardKXT::GetCatchBallHeightToBottom(fHeight) ? Height::Middle : Height::Low;
}
eCatchBallHeight CatchChoice::CorrectCatchHeightToRunSpeed(eDirection3D eDirection, eCatchBallHeight eHeight) const {
    const bool bSlow =
        m_fielder.m_pRunInfo.m_fSpeed < Single::HardValue()->GetDefMinNormalRunSpeed(IsOutfielder(m_fielder.Info()));
    return bSlow && eHeight == Height::Jump && (eDirection == Side::ForeHand || eDirection == Side::BackHand)
               ? Height::High
               : eHeight;
}
eDirection CatchChoice::GetBaseCatchDirection(Vec3 vCatchPos) const {
    const Vec3 vSelf = m_fielder.Actor->GetPosition(true), vFacing = m_fielder.Actor->GetDirection();
    if (!Ball() || m_fielder.GetInBase(vSelf) == eBASE::BASE_NONE) return eDirection::None;
    // How far the ball passes beside the line he faces along.
    const Vec3 vAcross = Quat::Around(Axis::Up, 90) * Ball()->GetDirection();
    auto Plan = [](Vec3 v) { return Vec2{v.x, v.z}; };
    const std::optional<Vec2> vCross =
        KXPhysicsKXT::CollisionLineToLine(Plan(vSelf + vFacing * 10), Plan(vSelf - vFacing * 10),
                                          Plan(vCatchPos + vAcross * 10), Plan(vCatchPos - vAcross * 10));
    if (!vCross) return eDirection::None;
    const float fOffset = Distance(*vCross, Plan(vCatchPos));
    constexpr float InReach = 0.5f, Step = 1.2f, LongStep = 1.5f;  // metres
    if (fOffset < InReach) return eDirection::None;
    const bool bRight =
        (KXPhysicsKXT::GetAngleToPosition(vFacing, vCatchPos - vSelf, true) > 0) == m_fielder.IsRightHand();
    if (fOffset > LongStep) return bRight ? eDirection::Right_Long : eDirection::Left_Long;
    if (fOffset > Step) return bRight ? eDirection::Right_Normal : eDirection::Left_Normal;
    return bRight ? eDirection::Right_Short : eDirection::Left_Short;
}
bool CatchChoice::IsInCatchBall(Vec3 vPos, Vec3 vBallPos) { return Distance(vPos, vBallPos) < 1.2f; }
bool CatchChoice::IsHardCatch(eStateToDefender eState) {
    return IsFrom(eState, SlidingCatch_Front, DiveShortCatch_BackHand) ||
           IsFrom(eState, Dive_Roll_FrontHand, Dive_Roll_Low_Backhand) ||
           IsFrom(eState, KneeSlidingCatch_Backhand_Low, KneeSlidingCatch_Forehand_Low);
}
bool CatchChoice::IsInGround(Vec3 vPos) { return KXHardKXT::IsInGround(vPos); }
bool CatchChoice::IsStateActionDelayCheck(eStateToDefender eState) {
    return IsFrom(eState, FielderR_Skill_Zef_JumpCatch_Backhand, FielderR_Skill_Zef_JumpCatch_Front);
}
int CatchChoice::GetFrameToCatchReady(eStateToDefender eState) const {
    const float fSpeed = m_fielder.Info()->GetCatchSpeed() * (1 + m_fielder.Info()->GetDefenseAnimationSpeed());
    return ToInt(KXMath::Divide(static_cast<float>(FrameOf(CatchFrames, eState)), fSpeed));
}
int CatchChoice::GetFixedTicToCatchReady(eStateToDefender eState) const {
    return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToCatchReady(eState));
}

// ---- on the run: the first motion that fits

Motion CatchChoice::GetMotionIDToRunCatchBall(eDirection3D eCatchXZ, eCatchBallHeight eCatchHeight,
                                              Vec3 vCatchPos) const {
    const Vec3 vSelf = m_fielder.Actor->GetPosition(true), vBall = Ball() ? Ball()->GetPosition() - vSelf : Vec3{};
    const bool bLow = eCatchHeight == Height::Low, bMiddle = eCatchHeight == Height::Middle;
    const bool bForehand = eCatchXZ == Side::ForeHand;
    auto Acrobatic = [&](bool bFore) {
        if (bLow) return bFore ? FielderR_Skill_Kip_Forehand_Low_Catch : FielderR_Skill_Kip_Backhand_Low_Catch;
        if (bMiddle) return bFore ? FielderR_Skill_Kip_Forehand_Mid_Catch : FielderR_Skill_Kip_Backhand_Mid_Catch;
        return bFore ? FielderR_Skill_Kip_Forehand_High_Catch : FielderR_Skill_Kip_Backhand_High_Catch;
    };
    switch (eCatchXZ) {
    case Side::Front:
        if (IsCatchTypeToJumpCatch(eCatchHeight, true)) return FielderR_Skill_Zef_JumpCatch_Front;
        if (IsCatchTypeToKip(eCatchXZ, eCatchHeight, true))
            return Acrobatic(KXPhysicsKXT::GetAngleToPosition(vCatchPos - vSelf, vBall) < 0);
        if (IsCatchTypeToDiveRoll(eCatchXZ, eCatchHeight, true))
            return bLow ? Dive_Roll_Low_FrontHand : Dive_Roll_FrontHand;
        if (IsCatchTypeToSuperDiveCatch(eCatchXZ, eCatchHeight, vCatchPos)) {
            return IsCatchForOut() ? Super_Diving_CatchOut_Fronthand : Super_Diving_Catch_Fronthand;
        }
        if (IsCatchTypeToSliding(eCatchXZ, eCatchHeight, vCatchPos)) return SlidingCatch_Front;
        if (IsCatchTypeToDashCatch(eCatchXZ, eCatchHeight)) {
            const bool bLeftOfBall = KXPhysicsKXT::GetAngleToPosition(vCatchPos - vSelf, vBall, true) < 0;
            return GetMotionIDToRunCatchBall(bLeftOfBall == m_fielder.IsRightHand() ? Side::BackHand : Side::ForeHand,
                                             eCatchHeight, vCatchPos.Flat());
        }
        return GetStateToCatchOfRunFront(eCatchHeight);
    case Side::LookBack:
        if (IsCatchTypeToJumpCatch(eCatchHeight, true)) return FielderR_Skill_Zef_JumpCatch_Front;
        return GetStateToCatchOfRunLookback(eCatchHeight);
    case Side::ForeHand:
    case Side::BackHand:
        if (IsCatchTypeToJumpCatch(eCatchHeight, true))
            return bForehand ? FielderR_Skill_Zef_JumpCatch_Forehand : FielderR_Skill_Zef_JumpCatch_Backhand;
        if (IsCatchTypeToKip(eCatchXZ, eCatchHeight, true)) return Acrobatic(bForehand);
        if (IsCatchTypeToDiveRoll(eCatchXZ, eCatchHeight, true)) {
            if (bForehand) return bLow ? Dive_Roll_Low_Forehand : Dive_Roll_Forehand;
            return bLow ? Dive_Roll_Low_Backhand : Dive_Roll_Backhand;
        }
        if (IsCatchTypeToSuperDiveCatch(eCatchXZ, eCatchHeight, vCatchPos)) {
            if (IsCatchForOut()) return bForehand ? Super_Diving_CatchOut_Forehand : Super_Diving_CatchOut_Backhand;
            return bForehand ? Super_Diving_Catch_Forehand : Super_Diving_Catch_Backhand;
        }
        if (IsCatchTypeToDashCatch(eCatchXZ, eCatchHeight)) {
            const eStateToDefender eHigh = IsCatchForOut()
                                               ? (bForehand ? Dash_CatchOut_Forehand_High : Dash_CatchOut_Backhand_High)
                                               : (bForehand ? Dash_Catch_Forehand_High : Dash_Catch_Backhand_High);
            return After(eHigh, eCatchHeight == Height::High ? 0 : bMiddle ? 1 : 2);
        }
        if (IsCatchTypeToSliding(eCatchXZ, eCatchHeight, vCatchPos))
            return bForehand ? DiveCatch_Forehand : DiveCatch_Backhand;
        if (IsCatchTypeToShortSliding(eCatchXZ, eCatchHeight, vCatchPos))
            return bForehand ? DiveShortCatch_Forehand : DiveShortCatch_BackHand;
        eCatchHeight = CorrectCatchHeightToRunSpeed(eCatchXZ, eCatchHeight);
        return bForehand ? GetStateToCatchOfRunForehand(eCatchHeight, vCatchPos)
                         : GetStateToCatchOfRunBackhand(eCatchHeight, vCatchPos);
    default: return {};
    }
}

// In a match that another client decides, a hard catch is one when that client has chosen one.
std::optional<bool> CatchChoice::PeerHardCatch() const {
    if (!KXActionDefender::IsPvPAttack()) return {};
    const eStateToDefender* pMotion = Single::GameState()->PvPDicCatchMotion.Find(m_fielder.GetDefensePos());
    return pMotion && IsHardCatch(*pMotion) && m_fielder.IsBallState(eBallState::HitToFly);
}
bool CatchChoice::IsReadyToDive() const {  // fast enough, and not on the way out
    const float fMin = Single::HardValue()->GetDefMinNormalRunSpeed(IsOutfielder(m_fielder.Info()));
    const float fNormal = m_fielder.GetRunSpeedToRunType(eDefenderTypeToRun::Normal);
    const float fFacing = KXPhysicsKXT::GetAngleToPosition(Axis::Forward, m_fielder.Actor->GetDirection());
    return m_fielder.IsBallState(eBallState::HitToFly) && !Ball()->IsStop() && (fFacing <= -45 || fFacing >= 45) &&
           m_fielder.m_pRunInfo.m_fSpeed >= fMin + (fNormal - fMin) * 0.5f;
}

bool CatchChoice::IsCatchTypeToJumpCatch(eCatchBallHeight eHeight, bool bSkillCheck) const {
    return !m_fielder.m_bFakeCatch &&
           (!bSkillCheck || m_fielder.Info()->IsOnCondition(eSkillCondition::JumpCatchThrow)) &&
           m_fielder.IsBallState(eBallState::HitToFly) && !Ball()->IsStop() && eHeight <= Height::High;
}
bool CatchChoice::IsCatchTypeToKip(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const {
    return !m_fielder.m_bFakeCatch && eHeight != Height::Jump &&
           (!bSkillCheck || m_fielder.Info()->IsOnCondition(eSkillCondition::AcrobaticCatch)) &&
           m_fielder.IsBallState(eBallState::HitToFly) && !IsBattery(m_fielder.GetDefensePos()) && IsSide(eDirection) &&
           !Ball()->IsStop();
}
bool CatchChoice::IsCatchTypeToDiveRoll(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const {
    if (m_fielder.m_bFakeCatch || eHeight == Height::Jump || (bSkillCheck && !m_fielder.Info()->IsDiveRoll()))
        return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    return !IsBattery(m_fielder.GetDefensePos()) && IsSide(eDirection) && IsReadyToDive() &&
           Ball()->GetBoundCount() < 4;
}
bool CatchChoice::IsCatchTypeToSuperDiveCatch(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const {
    const Vec3 vSelf = m_fielder.Actor->GetPosition(true);
    if (m_fielder.m_bFakeCatch || !m_fielder.Info()->IsSuperCatch() || eHeight == Height::Jump ||
        Distance(vSelf, vCatchPos.Flat()) < 2)
        return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    if (IsBattery(m_fielder.GetDefensePos()) || !IsSide(eDirection) || !IsReadyToDive() || Ball()->GetDirection().z < 0)
        return false;
    const HitFlyHistory* pHistory = Single::GameState()->GetCatchHistoryToFirster();
    if (!pHistory) return false;
    return pHistory->m_iBoundCnt == 0 ||
           (eDirection != Side::Front && pHistory->m_iBoundCnt == 1 && vCatchPos.z <= vSelf.z);
}
bool CatchChoice::IsCatchTypeToDashCatch(eDirection3D eDirection, eCatchBallHeight eHeight) const {
    if (eHeight == Height::Jump || m_fielder.m_bFakeCatch || !m_fielder.IsActiveSkill(eSkillCondition::DashCatch))
        return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    return IsSide(eDirection) && m_fielder.IsBallState(eBallState::HitToFly) && Ball()->GetDirection().z >= 0;
}
bool CatchChoice::MayDive() const {
    if (m_fielder.m_bFakeCatch || !m_fielder.m_pCatchActionInfo.m_bHardCatchCheck ||
        (KXHardKXT::IsTutorialMode() && m_fielder.Info()->GetHandThrowSkill()))
        return false;
    return !KXHardKXT::IsOutFieldDefender(m_fielder.GetDefensePos()) || Single::GameState()->IsFlyCatchMan();
}
bool CatchChoice::MaySlide(eCatchBallHeight eHeight) const {
    const eDefensePosition eSelf = m_fielder.GetDefensePos();
    return !IsBattery(eSelf) && !(KXHardKXT::IsInFieldDefender(eSelf) && eHeight <= Height::High);
}
bool CatchChoice::IsCatchTypeToSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const {
    if (!MayDive()) return false;
    const eDefensePosition eSelf = m_fielder.GetDefensePos();
    const float fLength = m_fielder.Info()->AddSlidingLen();
    if (Distance(m_fielder.Actor->GetPosition(true), vCatchPos.Flat()) < 1.5f * fLength) return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    if (!MaySlide(eHeight) || !IsSide(eDirection) || !IsReadyToDive()) return false;
    const int iBound = Ball()->GetBoundCount();
    const bool bFits = eDirection == Side::Front
                           ? iBound == 0 && !IsInGround(vCatchPos.Flat()) && !KXHardKXT::IsInFieldDefender(eSelf)
                           : iBound <= 3;
    if (bFits && fLength != 1) KXUtil::Log("스킬 발동 : SlidingLength");
    return bFits;
}
bool CatchChoice::IsCatchTypeToShortSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const {
    if (!MayDive()) return false;
    if (Distance(m_fielder.Actor->GetPosition(true), vCatchPos.Flat()) < 1) return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    return MaySlide(eHeight) && (eDirection == Side::ForeHand || eDirection == Side::BackHand) && IsReadyToDive() &&
           Ball()->GetBoundCount() < 4;
}

Motion CatchChoice::GetStateToCatchOfRunFront(eCatchBallHeight eHeight) const {
    if (eHeight <= Height::High) return Ins_RunnigCatch_Front_High;
    if (eHeight == Height::Middle) return Ins_RunnigCatch_Front_Mid;
    if (m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    return m_fielder.Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_L : Ins_RunnigCatch_Front_Low;
}
Motion CatchChoice::GetStateToCatchOfRunForehand(eCatchBallHeight eHeight, Vec3 vCatchPos) const {
    if (eHeight == Height::Jump && m_fielder.m_pCatchActionInfo.m_bHardCatchCheck) {
        const bool bHigh = vCatchPos.y > HighJump && !m_fielder.m_bFakeCatch;
        if (bHigh && m_fielder.Info()->GetHighJumpCatchSkill() > 1) return JumpHighCatch_Forehand;
        return bHigh && m_fielder.Info()->GetHighJumpCatchThrow() > 1 ? FielderR_Skill_Zef_JumpCatch_Forehand
                                                                      : JumpCatch_Forehand;
    }
    if (eHeight <= Height::High) return Ins_RunnigCatch_Forehand_High;
    if (eHeight == Height::Middle) return Ins_RunnigCatch_Forehand_Mid;
    if (m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    return m_fielder.Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_L : Ins_RunnigCatch_Forehand_Low;
}
Motion CatchChoice::GetStateToCatchOfRunBackhand(eCatchBallHeight eHeight, Vec3 vCatchPos) const {
    const bool bJumpThrow = m_fielder.Info()->GetHighJumpCatchThrow() > 1 && !m_fielder.m_bFakeCatch;
    if (eHeight == Height::Jump && m_fielder.m_pCatchActionInfo.m_bHardCatchCheck) {
        if (vCatchPos.y > HighJump && m_fielder.Info()->GetHighJumpCatchSkill() > 1 && !m_fielder.m_bFakeCatch)
            return JumpHighCatch_Backhand;
        return bJumpThrow ? FielderR_Skill_Zef_JumpCatch_Backhand : JumpCatch_Backhand;
    }
    if (eHeight <= Height::High)
        return eHeight == Height::High && bJumpThrow ? FielderR_Skill_Zef_JumpCatch_Front
                                                     : Ins_RunnigCatch_Backhand_High;
    if (eHeight == Height::Middle) return Ins_RunnigCatch_Backhand_Mid;
    if (m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Backhand;
    return m_fielder.Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_R : Ins_RunnigCatch_Backhand_Low;
}
Motion CatchChoice::GetStateToCatchOfRunLookback(eCatchBallHeight eHeight) const {
    if (eHeight == Height::Jump || !Ball()) return {};
    if (eHeight == Height::Low && m_fielder.m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(Ball()->GetPosition() - m_fielder.Actor->GetPosition(),
                                                          m_fielder.Actor->GetDirection().Flat());
    return After(fAngle > 0 ? Ins_RunnigCatch_L_LookBackhand_High : Ins_RunnigCatch_R_LookBackhand_High,
                 static_cast<int>(eHeight) - 1);
}

// ---- standing

Motion CatchChoice::StandingCatch(Vec3 vCatchPos, bool bIsUp, bool bBase1) const {
    constexpr float NoJump = 2.7f;  // a falling ball is let come down to here
    Height eHeight = GetHeightToCatchPos(vCatchPos);
    const eDirection eSide = GetBaseCatchDirection(vCatchPos);
    if (eHeight == Height::Jump && !bIsUp && vCatchPos.y < NoJump) eHeight = Height::High;
    const bool bJumpThrow = m_fielder.Info()->GetHighJumpCatchThrow() > 1 && !m_fielder.m_bFakeCatch;
    const eStateToDefender eJumpThrow =
        bBase1 ? FielderR_Skill_Zef_JumpCatch_Forehand : FielderR_Skill_Zef_JumpCatch_Front;
    if (eHeight == Height::Jump) {
        if (vCatchPos.y > HighJump && m_fielder.Info()->GetHighJumpCatchSkill() > 1 && !m_fielder.m_bFakeCatch)
            return JumpHighCatch_Front;
        if (bJumpThrow) return eJumpThrow;
        if (m_fielder.m_pCatchActionInfo.m_bHardCatchCheck) return JumpCatch_Front;
        return bBase1 ? ForceOut_1B_High : StandingCatch_High;
    }
    if (eHeight == Height::High && bJumpThrow) {
        const HitFlyHistory* pHistory = Single::GameState()->GetCatchHistoryToFirster();
        if (!bBase1 || (pHistory && pHistory->m_iBoundCnt == 0)) return eJumpThrow;
    }
    const int iHeight = static_cast<int>(eHeight) - 1;  // high, middle, low follow each other
    switch (eSide) {
    case eDirection::None: break;
    case eDirection::Left_Long: return After(Standing_L_BaseCatch_High_Long, iHeight);
    case eDirection::Right_Long: return After(Standing_R_BaseCatch_High_Long, iHeight);
    case eDirection::Left_Normal: return After(Standing_L_BaseCatch_High_Normal, iHeight);
    case eDirection::Right_Normal: return After(Standing_R_BaseCatch_High_Normal, iHeight);
    case eDirection::Right_Short: return After(Standing_R_BaseCatch_High_Short, iHeight);
    default: return After(Standing_L_BaseCatch_High_Short, iHeight);
    }
    if (bBase1) return After(ForceOut_1B_High, iHeight);
    return m_fielder.CheckDelayCatch(eHeight) ? StandingDelayCatch_Low : After(StandingCatch_High, iHeight);
}
Motion CatchChoice::GeStateToCatchOfIdle(Vec3 vCatchPos, bool bIsUp) const {
    return StandingCatch(vCatchPos, bIsUp, false);
}
Motion CatchChoice::GetStateToCatchOfBase1(Vec3 vCatchPos, bool bIsUp) const {
    return StandingCatch(vCatchPos, bIsUp, true);
}
Motion CatchChoice::GetStateToAvoidBallOfPitcher(Vec3 vCatchPos) const {
    if (Abs(vCatchPos.x) > 0.5f) return {};
    switch (GetHeightToCatchPos(vCatchPos)) {
    case Height::Low: return LineDrive_Low;
    case Height::Middle: return LineDrive_Mid;
    case Height::High: return LineDrive_High;
    default: return {};
    }
}
