// How a fielder runs: to a point or after something that moves, with the gait that fits, until he arrives or the run
// has lost its purpose.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/CatchChoice.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Play.h"

using enum eStateToDefender;
using Type = eDefenderTypeToRun;
using AimRun = eDefenderAimToRun;
using namespace FielderHelpers;

namespace {
constexpr float TagDistance = 3.5f;  // metres
float HomingAngle(float fAngle) { return fAngle == 0 ? Single::HardValue()->f_DEF_HommingAngle : fAngle; }
}  // namespace

// ---- starting

void KXActionDefender::SetAnimRun(float fSpeed, float fAngle) {
    fSpeed = GetRevisionToRunSpeed(fSpeed);
    const Type eType = GetRunTypeToSpeed(fSpeed, fAngle, false);
    SetActionDataToRunOfCommon(eType, fSpeed);
    m_pIdleInfo.Initialize();
    if (!m_pRunInfo.IsAimRun(AimRun::TagRun)) m_pTagRunInfo.Initialize();
    RemoveFlowAction();
    SetLookToFirstRun();
    const DefenderRun& run = GetAnimFuncToRun(eType);
    ChangeToState(run.state, run.fade);
}
void KXActionDefender::SetAnimRun(float fSpeed, Type eRunType, eStateToDefender eState) {
    SetActionDataToRunOfCommon(eRunType, GetRevisionToRunSpeed(fSpeed));
    m_pIdleInfo.Initialize();
    SetLookToFirstRun();
    ChangeToState(eState, 0);
}
void KXActionDefender::SetAnimRunToPosition(Type eRunType, AimRun eAimRun, Vec3 vDest, Vec3 vArrivalLookPos,
                                            float fHommingAngle, float fAngel) {
    if (vDest.Flat() == Vec3{}) {
        KXUtil::LogError("코드체크필수!! 특정위치를 목적지로 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
    } else if (eAimRun == AimRun::None) {
        KXUtil::LogError("코드체크필수!! 특정위치를 목적지로 달릴때는 달리는 목적이 설정되어야합니다.({0})",
                         NameOf(GetDefensePos()));
    } else if (!IsInDistanceToDest(vDest.Flat())) {
        SetActionDataToRunOfPosition(eRunType, eAimRun, vDest.Flat(), vArrivalLookPos, fHommingAngle);
        SetAnimRun(m_pRunInfo.m_fSpeed, fAngel);
    }
}
void KXActionDefender::SetAnimRunToTarget(Type eRunType, AimRun eAimRun, const KXTransform* pTarget,
                                          Vec3 vArrivalLookPos, float fHommingAngle, Vec3 vTargetDirection) {
    if (!pTarget) {
        KXUtil::LogError("코드체크필수!! 오브젝트를 타켓으로 달리는데 오브젝트가 설정되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
    } else if (eAimRun == AimRun::None) {
        KXUtil::LogError("코드체크필수!! 오브젝트를 타켓으로 달릴때는 달리는 목적이 설정되어야합니다.({0})",
                         NameOf(GetDefensePos()));
    } else {
        SetActionDataToRunOfObject(eRunType, eAimRun, pTarget, vArrivalLookPos, fHommingAngle, vTargetDirection);
        SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
    }
}

void KXActionDefender::SetActionDataToRunOfPosition(Type eRunType, AimRun eAimRun, Vec3 vDest, Vec3 vArrivalLookPos,
                                                    float fHommingAngle) {
    m_pRunInfo.Initialize();
    m_pRunInfo.m_eRunType = eRunType;
    m_pRunInfo.m_eAimRun = eAimRun;
    SetTargetPos(vDest.Flat());
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), vDest);
    m_pRunInfo.m_fSpeed = GetRunSpeedToRunType(eRunType);
    m_pRunInfo.m_vArrivalLookPos = vArrivalLookPos;
    m_pRunInfo.m_fHommingAngle = HomingAngle(fHommingAngle);
}
void KXActionDefender::SetActionDataToRunOfObject(Type eRunType, AimRun eAimRun, const KXTransform* pTarget,
                                                  Vec3 vArrivalLookPos, float fHommingAngle, Vec3 vTargetDirection) {
    m_pRunInfo.Initialize();
    m_pRunInfo.m_eRunType = eRunType;
    m_pRunInfo.m_eAimRun = eAimRun;
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), pTarget->m_vPos);
    m_pRunInfo.SetTargetTransformToRun(pTarget);
    m_pRunInfo.m_vTargetDirection = vTargetDirection;
    m_pRunInfo.m_pLookingTarget = pTarget;
    m_pRunInfo.m_fSpeed = GetRunSpeedToRunType(eRunType);
    m_pRunInfo.m_vArrivalLookPos = vArrivalLookPos;
    m_pRunInfo.m_fHommingAngle = fHommingAngle;
}
void KXActionDefender::ChangeToRunAni(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle, Type eRunType) {
    SetActionDataToRunOfBall(vDest, vArrivalLookPos, fHommingAngle, eRunType);
    SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
}
void KXActionDefender::SetActionDataToRunOfBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle, Type eRunType) {
    m_pRunInfo.Initialize();
    m_pRunInfo.m_eAimRun = AimRun::TrackingBall;
    SetTargetPos(vDest.Flat());
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), vDest);
    m_pRunInfo.m_fSpeed = GetRunSpeedToRunType(eRunType);
    if (KXBall* pBall = Ball()) {
        m_pRunInfo.m_pLookingTarget = &pBall->tTransform();
        m_pRunInfo.m_fSpeed =
            GetRevisionMyRunSpeedForYou(vDest, Actor->GetPosition(true), m_pRunInfo.m_fSpeed, pBall->GetPosition(),
                                        pBall->GetDirection(), pBall->GetSpeed());
    }
    m_pRunInfo.m_eRunType = GetRunTypeToSpeed(m_pRunInfo.m_fSpeed, NoAngle, false);
    m_pRunInfo.m_vArrivalLookPos = vArrivalLookPos;
    m_pRunInfo.m_fHommingAngle = HomingAngle(fHommingAngle);
}
void KXActionDefender::SetActionDataToRunOfCommon(Type eRunType, float fSpeed) {
    m_pRunInfo.m_fSpeed = fSpeed;
    m_pRunInfo.m_eRunType = eRunType;
}
Vec3 KXActionDefender::SetTargetPos(Vec3 vPos) { return std::exchange(m_pRunInfo.m_vTargetPos, vPos); }

// ---- speed and gait

const DefenderRun& KXActionDefender::GetAnimFuncToRun(Type eRunType) {
    const auto index = static_cast<size_t>(eRunType);
    return DefenderRuns[index < std::size(DefenderRuns) ? index : 0];
}
float KXActionDefender::GetRunSpeedToRunType(Type eRunType) const {
    const HardValueTable& table = *Single::HardValue();
    const bool bOut = IsOutfielder(Info());
    switch (eRunType) {
    case Type::SlowWalk: return table.GetDefSlowWalkRunSpeed(bOut);
    case Type::Walk: return table.GetDefWalkRunSpeed(bOut);
    case Type::Slow: return table.GetDefMaxSlowRunSpeed(bOut);
    default: return Info()->GetStatToRunSpeedOfDefender();
    }
}
float KXActionDefender::GetRevisionToRunSpeed(float fSpeed) const {
    const HardValueTable& table = *Single::HardValue();
    const bool bOut = IsOutfielder(Info());
    for (float fWalk :
         {table.GetDefBackWalkRunSpeed(bOut), table.GetDefSlowWalkRunSpeed(bOut), table.GetDefWalkRunSpeed(bOut)})
        if (fSpeed <= fWalk) return fWalk;
    const float fMaxSlow = table.GetDefMaxSlowRunSpeed(bOut);
    if (fSpeed <= fMaxSlow) return Clamp(fSpeed, table.GetDefMinSlowRunSpeed(bOut), fMaxSlow);
    return Clamp(fSpeed, table.GetDefMinNormalRunSpeed(bOut), table.GetDefMaxNormalRunSpeed(bOut));
}

namespace {
Type GaitTo(Quarter eSide) {
    switch (eSide) {
    case Quarter::Front: return Type::Walk;
    case Quarter::Right: return Type::SideWalk_R;
    case Quarter::Left: return Type::SideWalk_L;
    default: return Type::BackWalk;
    }
}
}  // namespace

// A jog that somebody asks for becomes a full run, but at the end of a run.
Type KXActionDefender::GetRunTypeToSpeed(float& fSpeed, float fAngle, bool bSlowRun) const {
    if (fAngle != NoAngle) return GaitTo(QuarterOf(fAngle));
    const HardValueTable& table = *Single::HardValue();
    const bool bOut = IsOutfielder(Info());
    const bool bSlowThrow = m_pThrowInfo.m_eThrowMotion == Throw_Running_Slow;
    if (fSpeed <= table.GetDefWalkRunSpeed(bOut)) {
        const bool bSlowWalk = fSpeed <= table.GetDefBackWalkRunSpeed(bOut), bFly = Ball() && Ball()->IsFlyBall();
        if (!bFly || (!bSlowWalk && !m_pRunInfo.m_pLookingTarget))
            return bSlowWalk ? Type::SlowWalk : bSlowThrow ? Type::SlowThrow : Type::Walk;
        const float fBack = KXPhysicsKXT::GetAngleToPosition(-Actor->GetDirection(),
                                                             m_pRunInfo.m_vTargetPos - Actor->GetPosition(true));
        const Quarter eBehind = QuarterOf(fBack);
        if (eBehind == Quarter::Back) return Type::FrontWalk;
        if (!bSlowWalk) return fBack > 0 ? Type::LookbackWalk_R : Type::LookbackWalk_L;
        return eBehind == Quarter::Front   ? Type::BackWalk
               : eBehind == Quarter::Right ? Type::SideWalk_L
                                           : Type::SideWalk_R;
    }
    if (fSpeed > table.GetDefMaxSlowRunSpeed(bOut)) return Type::Normal;
    if (bSlowRun) return Type::Slow;
    if (bSlowThrow) return Type::SlowThrow;
    fSpeed = Info()->GetStatToRunSpeedOfDefender();
    return Type::Normal;
}

// Who would have to wait for the ball runs so that both arrive together.
float KXActionDefender::GetRevisionMyRunSpeedForYou(Vec3 vDest, Vec3 vMyPos, float fMySpeed, Vec3 vYouPos,
                                                    Vec3 vYouDirection, float fYouSpeed) const {
    const int iBall = GetTicToMove(vYouPos, vDest, vYouDirection, fYouSpeed);
    if (GetTicToMove(vMyPos, vDest, fMySpeed) >= iBall) return fMySpeed;
    return KXMath::Divide(KXMath::Divide(Distance(vMyPos, vDest), static_cast<float>(iBall)),
                          Single::Timer()->fixedDeltaTime());
}

std::optional<eStateToDefender> KXActionDefender::CheckRunMotionToDirection() const {
    const bool bDuty = m_pRunInfo.m_eAimRun >= AimRun::Relay && m_pRunInfo.m_eAimRun <= AimRun::SlowTuzlama;
    if (!m_pRunInfo.IsRunType(Type::Normal) || !m_pRunInfo.m_pLookingTarget || bDuty ||
        IsActiveSkill(eSkillCondition::DashCatch))
        return {};
    const Vec3 vLook = m_pRunInfo.m_pLookingTarget->m_vPos - Actor->GetPosition();
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(Actor->GetDirection(), vLook, true), fAside = Abs(fAngle);
    eStateToDefender eState = Run_Normal;
    if (fAside > 45 && fAside < 135) eState = fAngle > 0 ? Run_forehand : Run_backhand;
    if (fAside > 135 && fAside < 180) eState = fAngle > 0 ? Run_Lookback_R : Run_Lookback_L;
    if (const SkillData* pSkill = Info()->GetSkillData()) {
        if (pSkill->Condition == eSkillCondition::JumpCatchThrow &&
            Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) >= 1)
            return {};
        if (pSkill->Condition == eSkillCondition::DefenseAniFast) {
            eState = eState == Run_Normal ? Brisa_Run_Normal : fAngle > 0 ? Brisa_Run_Forehand : Brisa_Run_Backhand;
        }
    }
    return IsState(eState) ? std::nullopt : std::optional(eState);
}

// ---- one tick

bool KXActionDefender::CheckExceptionToRunAction() const {
    return !(m_pRunInfo.m_vTargetPos == Vec3{}) || m_pRunInfo.m_pRunTarget;
}

void KXActionDefender::OnFixedUpdateToRun(int) {
    m_eActionState = eDefenderActionState::Running;
    if (!CheckExceptionToRunAction()) {
        SetAnimIdle(eDefenderAimToWait::None);
    } else if (IsHaveBall()) {
        FixedUpdateToRunOfWithBall();
    } else {
        FixedUpdateToRunOfWithOutBall();
    }
}

void KXActionDefender::FixedUpdateToRunOfWithBall() {
    const AimRun eAim = m_pRunInfo.m_eAimRun;
    if (eAim == AimRun::TagRun && SetAnimToCatchedAction(HeldBallChoice(*this).CheckToTagRunOfThrow(), WhileBusy))
        return;
    if (eAim == AimRun::SlowTuzlama) {
        std::optional<Decision> decision = HeldBallChoice(*this).CheckAIToTuzlamaAction();
        if (decision && SetAnimToCatchedAction(*decision, WhileBusy)) return;
    }
    if (RunningToPosition(1)) {
        if (eAim == AimRun::SlowTuzlama) {
            SetFlowActionToSlowStopRunAimOfTuzlama();
            return;
        }
        SetActionDataToPositionRunStop();
        SetAnimIdle(GetIdleAimToRunStop());
    } else if (RunningToTarget(true)) {
        SetAnimIdle(GetIdleAimToRunStop());
    }
}

bool KXActionDefender::IsStrayThrow() const {
    return IsBallState(eBallState::Throw) && (m_pThrowInfo.m_bIsError || Ball()->ThrowInfo().IsChaseBall());
}

void KXActionDefender::FixedUpdateToRunOfWithOutBall() {
    if (CheckAIToEndRunAim()) {
        OnRunAimEnded();
        SetFlowActionToSlowStopRunAim();
    } else if (!BeginCatch(true)) {
        FixedUpdateRemainderToRunOfWithOutBall();
    }
}

void KXActionDefender::FixedUpdateRemainderToRunOfWithOutBall() {
    if (!m_pRunInfo.IsAimRun(AimRun::TrackingBall)) {
        if (Vec3 vPoint = CheckAIToTrackingBall(true); !(vPoint == Vec3{})) {
            SetAnimRunToTrackingBall(vPoint, {}, 0);
            return;
        }
    }
    if (RunningToPosition(1)) {
        SetActionDataToPositionRunStop();
        SetAnimIdle(GetIdleAimToRunStop());
    } else if (RunningToTarget()) {
        SetActionDataToTargetRunStop();
        SetAnimIdle(GetIdleAimToRunStop());
    } else if (Motion eMotion = CheckRunMotionToDirection()) {
        ChangeToState(*eMotion, 0.2f);
    }
}

float KXActionDefender::GetRunSpeedRatio() {
    KXPlayerInfo* pInfo = Info();
    KXBall* pBall = Ball();
    float fRatio = 1;
    if (pBall && pBall->IsState(eBallState::HitToFly))
        fRatio *= 1 + std::max(pInfo->GetRunSpeedByChasingBallSkill(), 0.0f);
    fRatio *= 1 + pInfo->SkillRecordInfo.GetActionRunSpeedByBuff();
    fRatio *= 1 + pInfo->GetActionRunSpeedByDefenseAniFast();
    if (KXSkill* pSkill = pInfo->GetSkillObject())
        fRatio *= 1 + 0.01f * static_cast<float>(pSkill->GetSpeedMoveBySkill(pInfo));
    if (!pBall) return fRatio;

    HitFlyBallInfo& flight = pBall->HitFlyInfo();
    if (pInfo->GetSkillData()) {
        const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
        const bool bJump =
            pCatch && CatchChoice(*this).GetHeightToCatchPos(pCatch->m_pBallHistory->m_vPos) <= eCatchBallHeight::High;
        fRatio *= 1 + pInfo->GetJumpCatchThrowRunSpeed(flight.m_iFrame, bJump);
    }
    const HitInfo* pHit = flight.m_pHitInfo.get();
    if (pHit && pHit->m_bIsBunt && flight.m_iBoundCnt >= 1)
        fRatio *= 1 + pInfo->GetBoundByBuntSkill(std::exchange(m_bOneCheckEffect, false));
    return fRatio;
}

bool KXActionDefender::RunningToPosition(float fSpeedRatio) {
    RunActionInfo& run = m_pRunInfo;
    if (run.m_vTargetPos == Vec3{} || run.m_fSpeed == 0) return false;
    if (!IsPvPAttack()) {
        const Vec3 vNew = GetPosToChangeRunPos(run.m_vTargetPos);
        SetTargetPos(vNew);
    }
    const ActionState* pState = GetStateInfo();
    const bool bLogicMoves = pState && pState->m_eUpdatetype == eStateUpdate::POSITION;
    Vec3 vPos = bLogicMoves ? Actor->m_vBeforeUpdatePos.Flat() : Actor->GetPosition(true),
         vDirection = Actor->GetDirection();
    const Vec3 vTarget = {run.m_vTargetPos.x, vPos.y, run.m_vTargetPos.z};
    const bool bThrown = IsBallState(eBallState::Throw);
    if (bThrown) run.m_vTargetDirection = Ball()->GetSpeedToVector();

    const float fSpeed = run.m_fSpeed * fSpeedRatio * GetRunSpeedRatio() * fActionSpeedRatio;
    KXPhysicsKXT::GuidedMissile(vPos, vDirection, vTarget, run.m_fHommingAngle, fSpeed, run.m_vTargetDirection, true,
                                true);
    // Who has just fumbled the ball is no longer its first catcher, but still glides on towards the wall.
    if (Single::GameState()->IsCatchBallToFirster(GetDefensePos()) || m_bCathchingAction) {
        Actor->CheckCollisionAddPostition(vPos - Actor->GetPosition(true));
    } else {
        Actor->SetPosition(vPos);
    }
    Actor->m_vBeforeUpdatePos = vPos;
    Vec3 vNext = vPos, vNextDirection = vDirection;
    KXPhysicsKXT::GuidedMissile(vNext, vNextDirection, vTarget, run.m_fHommingAngle, fSpeed, run.m_vTargetDirection,
                                true, true);
    Actor->m_vNextPos = vNext;
    if (!IsStateToFlyOutWalkCatch(true)) Actor->SetRotation(vDirection, false);

    if (run.IsAimRun(AimRun::TrackingBall) && IsStrayThrow())
        return Distance({vPos.x, 0.8f, vPos.z}, Ball()->GetPosition()) < ArrivalDistance;
    return Distance(vPos, run.m_vTargetPos) < ArrivalDistance;
}

bool KXActionDefender::RunningToTarget(bool bTagTouch) {
    const RunActionInfo& run = m_pRunInfo;
    if (!run.m_pRunTarget || !run.m_IsSetTargetToRun || run.m_fSpeed == 0) return false;
    Vec3 vPos = Actor->GetPosition(true), vDirection = Actor->GetDirection();
    const Vec3 vTarget = {run.m_pRunTarget->m_vPos.x, vPos.y, run.m_pRunTarget->m_vPos.z};
    KXPhysicsKXT::GuidedMissile(vPos, vDirection, vTarget, run.m_fHommingAngle, run.m_fSpeed * fActionSpeedRatio,
                                run.m_vTargetDirection, true, true);
    Actor->SetPosition(vPos);
    Actor->m_vBeforeUpdatePos = Actor->m_vNextPos = vPos;
    Actor->SetRotation(vDirection, false);
    return Distance(vPos, vTarget) < (bTagTouch ? TagDistance : ArrivalDistance);
}

Vec3 KXActionDefender::GetPosToChangeRunPos(Vec3 vTargetPos) {
    switch (m_pRunInfo.m_eAimRun) {
    case AimRun::TrackingBall: {
        if (!IsStrayThrow()) return vTargetPos;
        const Vec3 vBall = Ball()->GetPosition();
        const float fAngle =
            KXPhysicsKXT::GetAngleToPosition(vBall - Actor->GetPosition(), Actor->GetDirection(), true);
        if (Abs(fAngle) >= 90) return vBall;
        return ChangeCatcher(false, true, 1) == GetDefensePos() ? vBall
                                                                : Actor->GetPosition();  // somebody else is nearer
    }
    case AimRun::Relay: return GetPosToBroadCast();
    case AimRun::BackUpToBase: return GetPosToBaseBackUP(m_pBackUpInfo.m_eBaseOfBackUp);
    case AimRun::BackUpToDefender: return GetPosToDefenderBackUP(m_pBackUpInfo.m_eDefenderOfBackUp).Flat();
    default: return vTargetPos;
    }
}

// ---- runs that have lost their purpose

bool KXActionDefender::CheckAIToEndRunAim() {
    if (IsPvPAttack()) return false;
    switch (m_pRunInfo.m_eAimRun) {
    case AimRun::TrackingBall: return CheckToEndRunAnimOfTrackingBall();
    case AimRun::TagRun: return HeldBallChoice(*this).CheckToEndRunAnimOfTagRun();
    case AimRun::CoverToBase: return CheckToEndRunAnimOfCoverToBase();
    case AimRun::Relay: return CheckToEndRunAnimOfBroadCast();
    case AimRun::BackUpToBase: return CheckToEndRunAnimOfBaseBackUp();
    case AimRun::BackUpToDefender: return CheckToEndRunAnimOfDefenderBackUp();
    default: return false;
    }
}
bool KXActionDefender::CheckToEndRunAnimOfCoverToBase() const {
    const eBASE eBase = m_pRunInfo.m_eTargetBase;
    if (eBase == eBASE::BASE_NONE) return false;
    const int iMine = GetTicToMove(eBase, m_pRunInfo.m_fSpeed);
    for (eDefensePosition ePosition : ValuesOf<eDefensePosition>()) {
        if (!KXHardKXT::IsFielderID(ePosition) || ePosition == GetDefensePos()) continue;
        const KXActionDefender* pOther = Single::Engine()->GetActionToDefender(ePosition);
        if (!pOther || !pOther->IsStateToRun() || !pOther->m_pRunInfo.IsAimRun(AimRun::CoverToBase)) continue;
        if (pOther->m_pRunInfo.m_eTargetBase == eBase &&
            pOther->GetTicToMove(eBase, pOther->m_pRunInfo.m_fSpeed) < iMine)
            return true;
    }
    return false;
}
bool KXActionDefender::CheckToEndRunAnimOfBroadCast() const {
    return IsBallState(eBallState::Throw) && Ball()->ThrowInfo().m_eCatcher != GetDefensePos();
}
bool KXActionDefender::CheckToEndRunAnimOfBaseBackUp() {
    return IsMyCatchBallToFirster() || !Single::GameState()->IsRunningRunner();
}
bool KXActionDefender::CheckToEndRunAnimOfDefenderBackUp() {
    return !IsMyCatchBallToFirster() && (IsWhoCatchBall() || IsBallState(eBallState::Throw));
}

// ---- stopping

eDefenderAimToWait KXActionDefender::GetIdleAimToRunStop() const {
    switch (m_pRunInfo.m_eAimRun) {
    case AimRun::MovePos: return eDefenderAimToWait::Stretch;
    case AimRun::Positioning: return eDefenderAimToWait::Defend;
    case AimRun::TrackingBall: return eDefenderAimToWait::CatchToHitBall;
    case AimRun::CatchToThrowBall: return eDefenderAimToWait::CatchToThrowBall;
    case AimRun::TagRun: return eDefenderAimToWait::TagTouch;
    case AimRun::Relay: return eDefenderAimToWait::RelayStand;
    default: return eDefenderAimToWait::None;
    }
}
Vec3 KXActionDefender::GetArrivalLook() const {
    if (!(m_pRunInfo.m_vArrivalLookPos == Vec3{})) return m_pRunInfo.m_vArrivalLookPos;
    return m_pRunInfo.m_pLookingTarget ? m_pRunInfo.m_pLookingTarget->m_vPos : Vec3{};
}
void KXActionDefender::SetActionDataToPositionRunStop() {
    if (!IsStateToFlyOutWalkCatch(false)) {
        const Vec3 vPos = m_pRunInfo.m_vTargetPos;
        if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), vPos, false, false);
        const Vec3 vLook = GetArrivalLook();
        Actor->SetPosition(vPos);
        if (!(vLook == Vec3{})) Actor->SetRotation(vLook - vPos, true);
    }
    m_pRunInfo.SetTargetPos({});
    m_pRunInfo.SetTargetTransformToRun(nullptr);
}

PacketData::pd_JudgeDecision KXActionDefender::SetActionDataToTargetRunStop() {
    PacketData::pd_JudgeDecision decision;
    decision.eDefender = GetDefensePos();
    const KXJudge* pJudge = Single::Judge();
    const eEnterOrder eRunner = m_pRunInfo.m_pRunTarget ? m_pRunInfo.m_pRunTarget->m_eOrderID : eEnterOrder::NONE;
    const bool bMayTag = !Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay) || pJudge->m_bIsSteal;
    if (m_pRunInfo.IsAimRun(AimRun::TagRun) && bMayTag && !pJudge->IsHomeInPlayer(eRunner) &&
        Single::GameState()->IsRunner(eRunner) &&
        Single::GameState()->GetBaseToSafePlayer(eRunner) == eBASE::BASE_NONE) {
        if (NowDecision()) {
            Single::Judge()->SetTagOut(eRunner, GetDefensePos(), eBASE::BASE_NONE);
            SetDecision(eDecisionUnit::Out, eRunner, m_pRunInfo.m_eTargetBase);
        }
        decision.eDecision = ePvPJudgeDecision::TagOut;
        decision.eOrder = eRunner;
    }
    if (Vec3 vLook = GetArrivalLook(); !(vLook == Vec3{})) Actor->SetRotation(vLook - Actor->GetPosition(), true);
    m_pRunInfo.SetTargetPos({});
    m_pRunInfo.SetTargetTransformToRun(nullptr);
    return decision;
}

void KXActionDefender::SetFlowActionToSlowStopRunAim() {
    if (!IsStateToRun() || IsFlowAction()) return;
    const bool bRelay = m_pRunInfo.IsAimRun(AimRun::Relay);
    m_iSlowStopTic = -1;
    AddFlowAction([this](int i) { return FlowActionToChangeRunAim(i); });
    AddFlowAction([this](int i) { return FlowActionToSpeedDownOfWalk(i); });
    AddFlowAction([this](int i) { return FlowActionToDeltaTimeTo1s(i); });
    if (bRelay) {
        AddFlowAction([this](int i) { return RelayToIdle(i); });
    } else {
        AddFlowAction([this](int i) { return FlowActionToIdle(i); });
    }
}
void KXActionDefender::SetFlowActionToSlowStopRunAimOfTuzlama() {
    if (!IsStateToRun() || IsFlowAction()) return;
    m_iSlowStopTic = -1;
    AddFlowAction([this](int i) { return FlowActionToSpeedDownOfWalk(i); });
    AddFlowAction([this](int i) { return FlowActionToDeltaTimeTo1s(i); });
    AddFlowAction([this](int i) { return FlowActionToIdle(i); });
}
bool KXActionDefender::FlowActionToChangeRunAim(int) {
    m_pRunInfo.m_eAimRun = AimRun::SlowDown;
    return true;
}
bool KXActionDefender::FlowActionToSpeedDownOfWalk(int) {
    if (!IsStateToRun()) return true;
    const bool bOut = IsOutfielder(Info());
    const float fLoss = Single::HardValue()->GetRunDecreaseSpeed(bOut) * Single::Timer()->GetGameSpeed();
    m_pRunInfo.m_fSpeed = std::max(m_pRunInfo.m_fSpeed - fLoss, fLoss);
    // A metre ahead of where this tick takes him: nearer, a fast fielder would have arrived there and stop dead.
    const float fAhead = 1 + m_pRunInfo.m_fSpeed * Single::Timer()->fixedDeltaTime();
    SetTargetPos(GetPosToLineDirection(m_pRunInfo.m_vDirection * fAhead));
    m_pRunInfo.SetTargetTransformToRun(nullptr);  // else he would run after it as well
    const Type eType = GetRunTypeToSpeed(m_pRunInfo.m_fSpeed, NoAngle, true);
    if (eType != m_pRunInfo.m_eRunType) {
        const DefenderRun& run = GetAnimFuncToRun(eType);
        m_fAnimFadeValue = 0.5f;
        ChangeToState(run.state, run.fade);
    }
    return m_pRunInfo.m_fSpeed <= Single::HardValue()->GetDefWalkRunSpeed(bOut);  // he walks, whatever the gait
}
bool KXActionDefender::FlowActionToDeltaTimeTo1s(int) {
    const KXTimerKXT* pTimer = Single::Timer();
    if (m_iSlowStopTic < 0) m_iSlowStopTic = pTimer->FrameCount();
    return pTimer->FrameCount() - m_iSlowStopTic > pTimer->GetFixedTicToSec(1);
}
Vec3 KXActionDefender::GetPosToLineDirection(Vec3 vDirection) const { return Actor->GetPosition() + vDirection; }

// ---- where he looks

void KXActionDefender::SetLookToFirstRun() {
    if (m_eActionState == eDefenderActionState::Running) return;
    if (m_pRunInfo.m_pRunTarget) Actor->SetLook(m_pRunInfo.m_pRunTarget->m_vPos);
    if (!(m_pRunInfo.m_vTargetPos == Vec3{})) Actor->SetLook(m_pRunInfo.m_vTargetPos);
}
void KXActionDefender::SetLookTargetToRunning(eDefensePosition ePosition) {
    if (KXActor* pOther = Single::Engine()->GetActorToDefender(ePosition))
        m_pRunInfo.m_pLookingTarget = &pOther->m_tTransform;
}
void KXActionDefender::SetLookTargetToRunning(eEnterOrder eRunner) {
    if (KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner))
        m_pRunInfo.m_pLookingTarget = &pRunner->Actor->m_tTransform;
}
void KXActionDefender::SetLookBallToRunning() {
    if (Ball()) m_pRunInfo.m_pLookingTarget = &Ball()->tTransform();
}
void KXActionDefender::SetLookToBase(eBASE eBase) { Actor->SetLook(GetPosToBase(eBase)); }
Vec3 KXActionDefender::GetPositionToBall() const {
    if (!Ball()) return {};
    const KXActor* pHolder = Ball()->GetAttachActor();
    return pHolder ? pHolder->GetPosition(true) : Ball()->GetPosition();
}

// ---- handlers of the runs

void KXActionDefender::OnEnterRunEffectCheck(int, int) { CheckSkillEffect(eEffectActive::Activate_DefendRun); }
void KXActionDefender::OnEnterRunEffectStopCheck(int, int) {
    TimeScale = 1;
    StopSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnEnterAniRun(int, int) {
    if (KXSkill* pSkill = Info()->GetSkillObject())
        TimeScale = 1 + 0.01f * static_cast<float>(pSkill->GetSpeedMoveBySkill(Info()));
}
void KXActionDefender::OnEnterWalk(int iStateID, int) {
    CheckSkillEffect(eEffectActive::Activate_DefendRun);
    if (!m_bIdleFlyOut) return;
    struct Stroll {
        eStateToDefender eState;
        Type eType;
        int iFrom, iTo;  // degrees
    };
    static constexpr Stroll strolls[] = {{Run_FrontWalk, Type::FrontWalk, 175, 185},
                                         {Run_BackWalk, Type::BackWalk, -5, 5},
                                         {Run_SideWalk_L, Type::SideWalk_L, 85, 95},
                                         {Run_SideWalk_R, Type::SideWalk_R, -95, -85}};
    for (const Stroll& stroll : strolls) {
        if (iStateID != static_cast<int>(stroll.eState)) continue;
        const auto fYaw = static_cast<float>(KXUtil::RandomRange(stroll.iFrom, stroll.iTo));
        m_pRunInfo.m_eRunType = stroll.eType;
        m_pRunInfo.m_fSpeed = 0.5f;
        m_pRunInfo.m_eAimRun = AimRun::TrackingBall;
        m_pRunInfo.m_vTargetPos = Actor->GetPosition() + YawToVector3(fYaw);
    }
}

// ---- ticks and distances

int KXActionDefender::GetTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed) {
    return KXPhysicsKXT::GetTicToMove(vPos, vDest, fSpeed);
}
int KXActionDefender::GetTicToMove(Vec3 vPos, Vec3 vDest, Vec3 vDir, float fSpeed) {
    return KXPhysicsKXT::GetTicToMove(vPos, vDest, vDir, fSpeed);
}
int KXActionDefender::GetTicToMove(const KXActor* pActor, Vec3 vDest, float fSpeed) {
    return GetTicToMove(pActor->GetPosition(true), vDest, fSpeed);
}
int KXActionDefender::GetTicToMove(Vec3 vDest, float fSpeed) const { return GetTicToMove(Actor, vDest, fSpeed); }
int KXActionDefender::GetTicToMove(Vec3 vDest) const {
    return GetTicToMove(Actor, vDest, GetRunSpeedToRunType(Type::Normal));
}
int KXActionDefender::GetTicToMove(eBASE eBase) const { return GetTicToMove(GetPosToBase(eBase)); }
int KXActionDefender::GetTicToMove(eBASE eBase, float fSpeed) const {
    return GetTicToMove(GetPosToBase(eBase), fSpeed);
}
int KXActionDefender::GetTicToMove() const { return GetTicToMove(m_pRunInfo.m_vTargetPos, m_pRunInfo.m_fSpeed); }
bool KXActionDefender::IsInDistanceToDest(Vec3 vTarget, float fDistOffset) const {
    return IsInDistanceToDest(Actor->GetPosition(true), vTarget, ArrivalDistance + fDistOffset);
}
float KXActionDefender::GetDistToTarget(Vec3 vTarget) const { return Distance(Actor->GetPosition(true), vTarget); }
