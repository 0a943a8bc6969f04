// With which motion a fielder catches the ball, and the tick at which it has to begin so that glove and ball meet.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/CatchFrames.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

using enum eStateToDefender;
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

KXActionDefender::Motion KXActionDefender::CheckAIToCatchMotion() {
    constexpr int LessonLead = 18;  // ticks before the catch
    if (KXHardKXT::IsTutorialMode() && Ball() && Ball()->IsState(eBallState::HitToFly) &&
        IsCatchBallOfTic(Ball()->HitFlyInfo().m_iFrame + LessonLead))
        EventManager::Instance().TriggerEvent(OnTutorialCatchNearEvent());
    KXGameState* pState = Single::GameState();
    if (const eStateToDefender* pChosen = pState->PvPDicCatchMotion.Find(GetDefensePos())) {  // by the other client
        const eStateToDefender eMotion = *pChosen;
        pState->PvPDicCatchMotion.Remove(GetDefensePos());
        return eMotion;
    }
    if (!Ball()) return {};
    const eDecisionToHit eDecision = Ball()->GetDecision();
    if (eDecision == eDecisionToHit::Foul && !pState->IsFlyCatchMan()) return {};
    if (eDecision == eDecisionToHit::HomeRun || eDecision == eDecisionToHit::NodoubtHomeRun ||
        !CheckExceptionToCatchBall())
        return {};

    Motion eMotion;
    if (m_bIdleFlyOut || m_eActionState == eDefenderActionState::IdleToWithOutBall ||
        m_eActionState == eDefenderActionState::StandCatching) {
        eMotion = CheckCatchBallToIdle();
    } else if (m_eActionState == eDefenderActionState::RunCatching || m_eActionState == eDefenderActionState::Running) {
        eMotion = CheckCatchBallToRunning();
    } else {
        KXUtil::LogError("코드체크필수!! 어?? 공잡기 체크하면 안되는 수비상태인데?\?({0})", NameOf(m_eActionState));
    }
    if (eMotion && !m_bFakeCatch && IsPvPAttack()) pState->PvPDicCatchMotion.Set(GetDefensePos(), *eMotion);
    return eMotion;
}

KXActionDefender::Motion KXActionDefender::CheckCatchBallToRunning() {
    const CatchPoint point = GetCatchBallInfo();
    if (point.IsNone()) return {};
    Side eSide = GetDirection3DToCatchPos(point.vCatchPos);
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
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
    const bool bStray =
        IsBallState(eBallState::Throw) && (m_pThrowInfo.m_bIsError || Ball()->ThrowInfo().m_iBound >= Rolls);
    if (bStray ? !IsInCatchBall(Actor->GetPosition(), Ball()->GetPosition()) : iDue > GetFixedTicToCatchReady(*eMotion))
        return {};

    // From here on as fast as it takes to arrive with the ball.
    const float fDist = Distance(Actor->GetPosition(true), point.vCatchPos.Flat());
    m_pRunInfo.m_fSpeed =
        KXMath::Divide(KXMath::Divide(fDist, static_cast<float>(iTic)), Single::Timer()->fixedDeltaTime());
    if (!IsActiveSkill(eSkillCondition::DashCatch)) {
        m_pRunInfo.m_fSpeed =
            Clamp(m_pRunInfo.m_fSpeed, 0.0f, Single::HardValue()->GetDefMaxNormalRunSpeed(IsOutfielder(Info())));
    }
    m_bAutoBackup = true;
    m_bRunControll = false;
    return eMotion;
}

KXActionDefender::Motion KXActionDefender::CheckCatchBallToIdle() {
    const CatchPoint point = GetCatchBallInfo();
    if (point.IsNone()) return {};
    const bool bThrown = IsBallState(eBallState::Throw);
    if (Ball()->IsStop() && !IsInCatchBall(Actor->GetPosition(true), Ball()->GetPosition()))
        return {};                                        // it won't come to him
    constexpr int LookAhead = 50, LookAheadToThrow = 16;  // ticks
    const KXTimerKXT* pTimer = Single::Timer();
    if (static_cast<float>(point.iTicOfBall) > pTimer->GetFixedTicToGameSpeed(bThrown ? LookAheadToThrow : LookAhead))
        return {};
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    const bool bIsUp = pCatch && pCatch->m_pBallHistory->m_bIsUp;
    Motion eMotion;
    if (IsCatchBase1OfThrowBall()) {
        eMotion = GetStateToCatchOfBase1(point.vCatchPos, bIsUp);
    } else if (m_bFakeCatch && GetDefensePos() == eDefensePosition::PITCHER && Ball()->GetSpeed() >= HardHit) {
        eMotion = GetStateToAvoidBallOfPitcher(point.vCatchPos);
    } else {
        eMotion = GeStateToCatchOfIdle(point.vCatchPos, bIsUp);
    }
    if (!eMotion) return {};
    const int iMargin = IsStateActionDelayCheck(*eMotion) ? -1 : ToInt(pTimer->GetFixedTicToGameSpeed(2));
    const bool bDue = IsStrayThrow() ? IsInCatchBall(Actor->GetPosition(), Ball()->GetPosition())
                                     : point.iTicOfBall + iMargin <= GetFixedTicToCatchReady(*eMotion);
    if (!bDue) return {};
    m_bRunControll = false;
    return eMotion;
}

bool KXActionDefender::IsCatchBase1OfThrowBall() const {
    return IsBallState(eBallState::Throw) && IsInBase(eBASE::BASE_1) &&
           Single::GameState()->IsFullRunnerToPreviousBase(eBASE::BASE_1, eBASE::BASE_HOME) &&
           GetDistToBallThrowing() >= Single::HardValue()->GetDefThrowDist_Shortest(IsOutfielder(Info()));
}

// ---- where the ball comes

eDirection3D KXActionDefender::GetDirection3DToCatchPos(Vec3 vCatchPos) const {
    if (!Ball()) return Side::Front;
    const Vec3 vSelf = Actor->GetPosition(true);
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(vCatchPos - vSelf, Ball()->GetPosition() - vSelf, true);
    constexpr float Ahead = 30, Behind = 115;  // degrees off the way to the ball
    if (Abs(fAngle) >= Behind) return Side::LookBack;
    if (Abs(fAngle) <= Ahead) return Side::Front;
    return (fAngle > 0) == IsRightHand() ? Side::ForeHand : Side::BackHand;
}
eCatchBallHeight KXActionDefender::GetHeightToCatchPos(Vec3 vCatchPos) const {
    const float fHeight = BodyHeight(Info());
    if (vCatchPos.y > KXHardKXT::GetCatchBallHeightToJump(fHeight)) return Height::Jump;
    if (vCatchPos.y > KXHardKXT::GetCatchBallHeightToTop(fHeight)) return Height::High;
    return vCatchPos.y >= KXHardKXT::GetCatchBallHeightToBottom(fHeight) ? Height::Middle : Height::Low;
}
eCatchBallHeight KXActionDefender::CorrectCatchHeightToRunSpeed(eDirection3D eDirection,
                                                                eCatchBallHeight eHeight) const {
    const bool bSlow = m_pRunInfo.m_fSpeed < Single::HardValue()->GetDefMinNormalRunSpeed(IsOutfielder(Info()));
    return bSlow && eHeight == Height::Jump && (eDirection == Side::ForeHand || eDirection == Side::BackHand)
               ? Height::High
               : eHeight;
}
eDirection KXActionDefender::GetBaseCatchDirection(Vec3 vCatchPos) const {
    const Vec3 vSelf = Actor->GetPosition(true), vFacing = Actor->GetDirection();
    if (!Ball() || GetInBase(vSelf) == eBASE::BASE_NONE) return eDirection::None;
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
    const bool bRight = (KXPhysicsKXT::GetAngleToPosition(vFacing, vCatchPos - vSelf, true) > 0) == IsRightHand();
    if (fOffset > LongStep) return bRight ? eDirection::Right_Long : eDirection::Left_Long;
    if (fOffset > Step) return bRight ? eDirection::Right_Normal : eDirection::Left_Normal;
    return bRight ? eDirection::Right_Short : eDirection::Left_Short;
}
bool KXActionDefender::IsInCatchBall(Vec3 vPos, Vec3 vBallPos) { return Distance(vPos, vBallPos) < 1.2f; }
bool KXActionDefender::IsHardCatch(eStateToDefender eState) {
    return IsFrom(eState, SlidingCatch_Front, DiveShortCatch_BackHand) ||
           IsFrom(eState, Dive_Roll_FrontHand, Dive_Roll_Low_Backhand) ||
           IsFrom(eState, KneeSlidingCatch_Backhand_Low, KneeSlidingCatch_Forehand_Low);
}
bool KXActionDefender::IsInGround(Vec3 vPos) { return KXHardKXT::IsInGround(vPos); }
bool KXActionDefender::IsStateActionDelayCheck(eStateToDefender eState) {
    return IsFrom(eState, FielderR_Skill_Zef_JumpCatch_Backhand, FielderR_Skill_Zef_JumpCatch_Front);
}
int KXActionDefender::GetFrameToCatchReady(eStateToDefender eState) const {
    const float fSpeed = Info()->GetCatchSpeed() * (1 + Info()->GetDefenseAnimationSpeed());
    return ToInt(KXMath::Divide(static_cast<float>(FrameOf(CatchFrames, eState)), fSpeed));
}
int KXActionDefender::GetFixedTicToCatchReady(eStateToDefender eState) const {
    return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToCatchReady(eState));
}

// ---- on the run: the first motion that fits

KXActionDefender::Motion KXActionDefender::GetMotionIDToRunCatchBall(eDirection3D eCatchXZ,
                                                                     eCatchBallHeight eCatchHeight,
                                                                     Vec3 vCatchPos) const {
    const Vec3 vSelf = Actor->GetPosition(true), vBall = Ball() ? Ball()->GetPosition() - vSelf : Vec3{};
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
            return GetMotionIDToRunCatchBall(bLeftOfBall == IsRightHand() ? Side::BackHand : Side::ForeHand,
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
std::optional<bool> KXActionDefender::PeerHardCatch() const {
    if (!IsPvPAttack()) return {};
    const eStateToDefender* pMotion = Single::GameState()->PvPDicCatchMotion.Find(GetDefensePos());
    return pMotion && IsHardCatch(*pMotion) && IsBallState(eBallState::HitToFly);
}
bool KXActionDefender::IsReadyToDive() const {  // fast enough, and not on the way out
    const float fMin = Single::HardValue()->GetDefMinNormalRunSpeed(IsOutfielder(Info()));
    const float fNormal = GetRunSpeedToRunType(eDefenderTypeToRun::Normal);
    const float fFacing = KXPhysicsKXT::GetAngleToPosition(Axis::Forward, Actor->GetDirection());
    return IsBallState(eBallState::HitToFly) && !Ball()->IsStop() && (fFacing <= -45 || fFacing >= 45) &&
           m_pRunInfo.m_fSpeed >= fMin + (fNormal - fMin) * 0.5f;
}

bool KXActionDefender::IsCatchTypeToJumpCatch(eCatchBallHeight eHeight, bool bSkillCheck) const {
    return !m_bFakeCatch && (!bSkillCheck || Info()->IsOnCondition(eSkillCondition::JumpCatchThrow)) &&
           IsBallState(eBallState::HitToFly) && !Ball()->IsStop() && eHeight <= Height::High;
}
bool KXActionDefender::IsCatchTypeToKip(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const {
    return !m_bFakeCatch && eHeight != Height::Jump &&
           (!bSkillCheck || Info()->IsOnCondition(eSkillCondition::AcrobaticCatch)) &&
           IsBallState(eBallState::HitToFly) && !IsBattery(GetDefensePos()) && IsSide(eDirection) && !Ball()->IsStop();
}
bool KXActionDefender::IsCatchTypeToDiveRoll(eDirection3D eDirection, eCatchBallHeight eHeight,
                                             bool bSkillCheck) const {
    if (m_bFakeCatch || eHeight == Height::Jump || (bSkillCheck && !Info()->IsDiveRoll())) return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    return !IsBattery(GetDefensePos()) && IsSide(eDirection) && IsReadyToDive() && Ball()->GetBoundCount() < 4;
}
bool KXActionDefender::IsCatchTypeToSuperDiveCatch(eDirection3D eDirection, eCatchBallHeight eHeight,
                                                   Vec3 vCatchPos) const {
    const Vec3 vSelf = Actor->GetPosition(true);
    if (m_bFakeCatch || !Info()->IsSuperCatch() || eHeight == Height::Jump || Distance(vSelf, vCatchPos.Flat()) < 2)
        return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    if (IsBattery(GetDefensePos()) || !IsSide(eDirection) || !IsReadyToDive() || Ball()->GetDirection().z < 0)
        return false;
    const HitFlyHistory* pHistory = Single::GameState()->GetCatchHistoryToFirster();
    if (!pHistory) return false;
    return pHistory->m_iBoundCnt == 0 ||
           (eDirection != Side::Front && pHistory->m_iBoundCnt == 1 && vCatchPos.z <= vSelf.z);
}
bool KXActionDefender::IsCatchTypeToDashCatch(eDirection3D eDirection, eCatchBallHeight eHeight) const {
    if (eHeight == Height::Jump || m_bFakeCatch || !IsActiveSkill(eSkillCondition::DashCatch)) return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    return IsSide(eDirection) && IsBallState(eBallState::HitToFly) && Ball()->GetDirection().z >= 0;
}
bool KXActionDefender::MayDive() const {
    if (m_bFakeCatch || !m_pCatchActionInfo.m_bHardCatchCheck ||
        (KXHardKXT::IsTutorialMode() && Info()->GetHandThrowSkill()))
        return false;
    return !KXHardKXT::IsOutFieldDefender(GetDefensePos()) || Single::GameState()->IsFlyCatchMan();
}
bool KXActionDefender::MaySlide(eCatchBallHeight eHeight) const {
    const eDefensePosition eSelf = GetDefensePos();
    return !IsBattery(eSelf) && !(KXHardKXT::IsInFieldDefender(eSelf) && eHeight <= Height::High);
}
bool KXActionDefender::IsCatchTypeToSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const {
    if (!MayDive()) return false;
    const eDefensePosition eSelf = GetDefensePos();
    const float fLength = Info()->AddSlidingLen();
    if (Distance(Actor->GetPosition(true), vCatchPos.Flat()) < 1.5f * fLength) return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    if (!MaySlide(eHeight) || !IsSide(eDirection) || !IsReadyToDive()) return false;
    const int iBound = Ball()->GetBoundCount();
    const bool bFits = eDirection == Side::Front
                           ? iBound == 0 && !IsInGround(vCatchPos.Flat()) && !KXHardKXT::IsInFieldDefender(eSelf)
                           : iBound <= 3;
    if (bFits && fLength != 1) KXUtil::Log("스킬 발동 : SlidingLength");
    return bFits;
}
bool KXActionDefender::IsCatchTypeToShortSliding(eDirection3D eDirection, eCatchBallHeight eHeight,
                                                 Vec3 vCatchPos) const {
    if (!MayDive()) return false;
    if (Distance(Actor->GetPosition(true), vCatchPos.Flat()) < 1) return false;
    if (std::optional<bool> bPeer = PeerHardCatch()) return *bPeer;
    return MaySlide(eHeight) && (eDirection == Side::ForeHand || eDirection == Side::BackHand) && IsReadyToDive() &&
           Ball()->GetBoundCount() < 4;
}

KXActionDefender::Motion KXActionDefender::GetStateToCatchOfRunFront(eCatchBallHeight eHeight) const {
    if (eHeight <= Height::High) return Ins_RunnigCatch_Front_High;
    if (eHeight == Height::Middle) return Ins_RunnigCatch_Front_Mid;
    if (m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    return Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_L : Ins_RunnigCatch_Front_Low;
}
KXActionDefender::Motion KXActionDefender::GetStateToCatchOfRunForehand(eCatchBallHeight eHeight,
                                                                        Vec3 vCatchPos) const {
    if (eHeight == Height::Jump && m_pCatchActionInfo.m_bHardCatchCheck) {
        const bool bHigh = vCatchPos.y > HighJump && !m_bFakeCatch;
        if (bHigh && Info()->GetHighJumpCatchSkill() > 1) return JumpHighCatch_Forehand;
        return bHigh && Info()->GetHighJumpCatchThrow() > 1 ? FielderR_Skill_Zef_JumpCatch_Forehand
                                                            : JumpCatch_Forehand;
    }
    if (eHeight <= Height::High) return Ins_RunnigCatch_Forehand_High;
    if (eHeight == Height::Middle) return Ins_RunnigCatch_Forehand_Mid;
    if (m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    return Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_L : Ins_RunnigCatch_Forehand_Low;
}
KXActionDefender::Motion KXActionDefender::GetStateToCatchOfRunBackhand(eCatchBallHeight eHeight,
                                                                        Vec3 vCatchPos) const {
    const bool bJumpThrow = Info()->GetHighJumpCatchThrow() > 1 && !m_bFakeCatch;
    if (eHeight == Height::Jump && m_pCatchActionInfo.m_bHardCatchCheck) {
        if (vCatchPos.y > HighJump && Info()->GetHighJumpCatchSkill() > 1 && !m_bFakeCatch)
            return JumpHighCatch_Backhand;
        return bJumpThrow ? FielderR_Skill_Zef_JumpCatch_Backhand : JumpCatch_Backhand;
    }
    if (eHeight <= Height::High)
        return eHeight == Height::High && bJumpThrow ? FielderR_Skill_Zef_JumpCatch_Front
                                                     : Ins_RunnigCatch_Backhand_High;
    if (eHeight == Height::Middle) return Ins_RunnigCatch_Backhand_Mid;
    if (m_bFakeCatch) return Ins_RunnigPassingball_Backhand;
    return Info()->GetHandThrowSkill() ? Ins_RunnigHandCatch_Low_R : Ins_RunnigCatch_Backhand_Low;
}
KXActionDefender::Motion KXActionDefender::GetStateToCatchOfRunLookback(eCatchBallHeight eHeight) const {
    if (eHeight == Height::Jump || !Ball()) return {};
    if (eHeight == Height::Low && m_bFakeCatch) return Ins_RunnigPassingball_Forehand;
    const float fAngle =
        KXPhysicsKXT::GetAngleToPosition(Ball()->GetPosition() - Actor->GetPosition(), Actor->GetDirection().Flat());
    return After(fAngle > 0 ? Ins_RunnigCatch_L_LookBackhand_High : Ins_RunnigCatch_R_LookBackhand_High,
                 static_cast<int>(eHeight) - 1);
}

// ---- standing

KXActionDefender::Motion KXActionDefender::StandingCatch(Vec3 vCatchPos, bool bIsUp, bool bBase1) const {
    constexpr float NoJump = 2.7f;  // a falling ball is let come down to here
    Height eHeight = GetHeightToCatchPos(vCatchPos);
    const eDirection eSide = GetBaseCatchDirection(vCatchPos);
    if (eHeight == Height::Jump && !bIsUp && vCatchPos.y < NoJump) eHeight = Height::High;
    const bool bJumpThrow = Info()->GetHighJumpCatchThrow() > 1 && !m_bFakeCatch;
    const eStateToDefender eJumpThrow =
        bBase1 ? FielderR_Skill_Zef_JumpCatch_Forehand : FielderR_Skill_Zef_JumpCatch_Front;
    if (eHeight == Height::Jump) {
        if (vCatchPos.y > HighJump && Info()->GetHighJumpCatchSkill() > 1 && !m_bFakeCatch) return JumpHighCatch_Front;
        if (bJumpThrow) return eJumpThrow;
        if (m_pCatchActionInfo.m_bHardCatchCheck) return JumpCatch_Front;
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
    return CheckDelayCatch(eHeight) ? StandingDelayCatch_Low : After(StandingCatch_High, iHeight);
}
KXActionDefender::Motion KXActionDefender::GeStateToCatchOfIdle(Vec3 vCatchPos, bool bIsUp) const {
    return StandingCatch(vCatchPos, bIsUp, false);
}
KXActionDefender::Motion KXActionDefender::GetStateToCatchOfBase1(Vec3 vCatchPos, bool bIsUp) const {
    return StandingCatch(vCatchPos, bIsUp, true);
}
KXActionDefender::Motion KXActionDefender::GetStateToAvoidBallOfPitcher(Vec3 vCatchPos) const {
    if (Abs(vCatchPos.x) > 0.5f) return {};
    switch (GetHeightToCatchPos(vCatchPos)) {
    case Height::Low: return LineDrive_Low;
    case Height::Middle: return LineDrive_Mid;
    case Height::High: return LineDrive_High;
    default: return {};
    }
}
