// How a fielder runs: to a point or after something that moves, with the gait that fits, until he arrives or the run
// has lost its purpose.
#include "Script/Data/Rules/HardValueTable.h"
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
float HomingAngle(float angle) { return angle == 0 ? Single::HardValue()->f_DEF_HommingAngle : angle; }
}  // namespace

// ---- starting

void KXActionDefender::SetAnimRun(float speed, float angle) {
    speed = GetRevisionToRunSpeed(speed);
    const Type type = GetRunTypeToSpeed(speed, angle, false);
    SetActionDataToRunOfCommon(type, speed);
    m_pIdleInfo.Initialize();
    if (!m_pRunInfo.IsAimRun(AimRun::TagRun)) m_pTagRunInfo.Initialize();
    RemoveFlowAction();
    SetLookToFirstRun();
    const DefenderRun& run = GetAnimFuncToRun(type);
    ChangeToState(run.state, run.fade);
}
void KXActionDefender::SetAnimRun(float speed, Type runType, eStateToDefender state) {
    SetActionDataToRunOfCommon(runType, GetRevisionToRunSpeed(speed));
    m_pIdleInfo.Initialize();
    SetLookToFirstRun();
    ChangeToState(state, 0);
}
void KXActionDefender::SetAnimRunToPosition(Type runType, AimRun aimRun, Vec3 goal, Vec3 arrivalLookPos,
                                            float homingAngle, float angle) {
    if (goal.Flat() == Vec3{}) {
        KXUtil::LogError("코드체크필수!! 특정위치를 목적지로 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
    } else if (aimRun == AimRun::None) {
        KXUtil::LogError("코드체크필수!! 특정위치를 목적지로 달릴때는 달리는 목적이 설정되어야합니다.({0})",
                         NameOf(GetDefensePos()));
    } else if (!IsInDistanceToDest(goal.Flat())) {
        SetActionDataToRunOfPosition(runType, aimRun, goal.Flat(), arrivalLookPos, homingAngle);
        SetAnimRun(m_pRunInfo.m_fSpeed, angle);
    }
}
void KXActionDefender::SetAnimRunToTarget(Type runType, AimRun aimRun, const KXTransform* target, Vec3 arrivalLookPos,
                                          float homingAngle, Vec3 targetDirection) {
    if (!target) {
        KXUtil::LogError("코드체크필수!! 오브젝트를 타켓으로 달리는데 오브젝트가 설정되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
    } else if (aimRun == AimRun::None) {
        KXUtil::LogError("코드체크필수!! 오브젝트를 타켓으로 달릴때는 달리는 목적이 설정되어야합니다.({0})",
                         NameOf(GetDefensePos()));
    } else {
        SetActionDataToRunOfObject(runType, aimRun, target, arrivalLookPos, homingAngle, targetDirection);
        SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
    }
}

void KXActionDefender::SetActionDataToRunOfPosition(Type runType, AimRun aimRun, Vec3 goal, Vec3 arrivalLookPos,
                                                    float homingAngle) {
    m_pRunInfo.Initialize();
    m_pRunInfo.m_eRunType = runType;
    m_pRunInfo.m_eAimRun = aimRun;
    SetTargetPos(goal.Flat());
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), goal);
    m_pRunInfo.m_fSpeed = GetRunSpeedToRunType(runType);
    m_pRunInfo.m_vArrivalLookPos = arrivalLookPos;
    m_pRunInfo.m_fHommingAngle = HomingAngle(homingAngle);
}
void KXActionDefender::SetActionDataToRunOfObject(Type runType, AimRun aimRun, const KXTransform* target,
                                                  Vec3 arrivalLookPos, float homingAngle, Vec3 targetDirection) {
    m_pRunInfo.Initialize();
    m_pRunInfo.m_eRunType = runType;
    m_pRunInfo.m_eAimRun = aimRun;
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), target->m_vPos);
    m_pRunInfo.SetTargetTransformToRun(target);
    m_pRunInfo.m_vTargetDirection = targetDirection;
    m_pRunInfo.m_pLookingTarget = target;
    m_pRunInfo.m_fSpeed = GetRunSpeedToRunType(runType);
    m_pRunInfo.m_vArrivalLookPos = arrivalLookPos;
    m_pRunInfo.m_fHommingAngle = homingAngle;
}
void KXActionDefender::ChangeToRunAni(Vec3 goal, Vec3 arrivalLookPos, float homingAngle, Type runType) {
    SetActionDataToRunOfBall(goal, arrivalLookPos, homingAngle, runType);
    SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
}
void KXActionDefender::SetActionDataToRunOfBall(Vec3 goal, Vec3 arrivalLookPos, float homingAngle, Type runType) {
    m_pRunInfo.Initialize();
    m_pRunInfo.m_eAimRun = AimRun::TrackingBall;
    SetTargetPos(goal.Flat());
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), goal);
    m_pRunInfo.m_fSpeed = GetRunSpeedToRunType(runType);
    if (KXBall* ball = Ball()) {
        m_pRunInfo.m_pLookingTarget = &ball->tTransform();
        m_pRunInfo.m_fSpeed = GetRevisionMyRunSpeedForYou(goal, Actor->GetPosition(true), m_pRunInfo.m_fSpeed,
                                                          ball->GetPosition(), ball->GetDirection(), ball->GetSpeed());
    }
    m_pRunInfo.m_eRunType = GetRunTypeToSpeed(m_pRunInfo.m_fSpeed, NoAngle, false);
    m_pRunInfo.m_vArrivalLookPos = arrivalLookPos;
    m_pRunInfo.m_fHommingAngle = HomingAngle(homingAngle);
}
void KXActionDefender::SetActionDataToRunOfCommon(Type runType, float speed) {
    m_pRunInfo.m_fSpeed = speed;
    m_pRunInfo.m_eRunType = runType;
}
Vec3 KXActionDefender::SetTargetPos(Vec3 pos) { return std::exchange(m_pRunInfo.m_vTargetPos, pos); }

// ---- speed and gait

const DefenderRun& KXActionDefender::GetAnimFuncToRun(Type runType) {
    const auto index = static_cast<size_t>(runType);
    return DefenderRuns[index < std::size(DefenderRuns) ? index : 0];
}
float KXActionDefender::GetRunSpeedToRunType(Type runType) const {
    const HardValueTable& table = *Single::HardValue();
    const bool isOutfielder = IsOutfielder(Info());
    switch (runType) {
    case Type::SlowWalk: return table.GetDefSlowWalkRunSpeed(isOutfielder);
    case Type::Walk: return table.GetDefWalkRunSpeed(isOutfielder);
    case Type::Slow: return table.GetDefMaxSlowRunSpeed(isOutfielder);
    default: return Info()->GetStatToRunSpeedOfDefender();
    }
}
float KXActionDefender::GetRevisionToRunSpeed(float speed) const {
    const HardValueTable& table = *Single::HardValue();
    const bool isOutfielder = IsOutfielder(Info());
    for (float walkSpeed : {table.GetDefBackWalkRunSpeed(isOutfielder), table.GetDefSlowWalkRunSpeed(isOutfielder),
                            table.GetDefWalkRunSpeed(isOutfielder)})
        if (speed <= walkSpeed) return walkSpeed;
    const float maxSlow = table.GetDefMaxSlowRunSpeed(isOutfielder);
    if (speed <= maxSlow) return Clamp(speed, table.GetDefMinSlowRunSpeed(isOutfielder), maxSlow);
    return Clamp(speed, table.GetDefMinNormalRunSpeed(isOutfielder), table.GetDefMaxNormalRunSpeed(isOutfielder));
}

namespace {
Type GaitTo(Quarter side) {
    switch (side) {
    case Quarter::Front: return Type::Walk;
    case Quarter::Right: return Type::SideWalk_R;
    case Quarter::Left: return Type::SideWalk_L;
    default: return Type::BackWalk;
    }
}
}  // namespace

// A jog that somebody asks for becomes a full run, but at the end of a run.
Type KXActionDefender::GetRunTypeToSpeed(float& speed, float angle, bool runsSlowly) const {
    if (angle != NoAngle) return GaitTo(QuarterOf(angle));
    const HardValueTable& table = *Single::HardValue();
    const bool isOutfielder = IsOutfielder(Info());
    const bool throwsSlowly = m_pThrowInfo.m_eThrowMotion == Throw_Running_Slow;
    if (speed <= table.GetDefWalkRunSpeed(isOutfielder)) {
        const bool walksSlowly = speed <= table.GetDefBackWalkRunSpeed(isOutfielder),
                   isFly = Ball() && Ball()->IsFlyBall();
        if (!isFly || (!walksSlowly && !m_pRunInfo.m_pLookingTarget))
            return walksSlowly ? Type::SlowWalk : throwsSlowly ? Type::SlowThrow : Type::Walk;
        const float backAngle = KXPhysicsKXT::GetAngleToPosition(-Actor->GetDirection(),
                                                                 m_pRunInfo.m_vTargetPos - Actor->GetPosition(true));
        const Quarter quarter = QuarterOf(backAngle);
        if (quarter == Quarter::Back) return Type::FrontWalk;
        if (!walksSlowly) return backAngle > 0 ? Type::LookbackWalk_R : Type::LookbackWalk_L;
        return quarter == Quarter::Front   ? Type::BackWalk
               : quarter == Quarter::Right ? Type::SideWalk_L
                                           : Type::SideWalk_R;
    }
    if (speed > table.GetDefMaxSlowRunSpeed(isOutfielder)) return Type::Normal;
    if (runsSlowly) return Type::Slow;
    if (throwsSlowly) return Type::SlowThrow;
    speed = Info()->GetStatToRunSpeedOfDefender();
    return Type::Normal;
}

// Who would have to wait for the ball runs so that both arrive together.
float KXActionDefender::GetRevisionMyRunSpeedForYou(Vec3 goal, Vec3 myPos, float mySpeed, Vec3 youPos,
                                                    Vec3 youDirection, float youSpeed) const {
    const int ballTics = GetTicToMove(youPos, goal, youDirection, youSpeed);
    if (GetTicToMove(myPos, goal, mySpeed) >= ballTics) return mySpeed;
    return KXMath::Divide(KXMath::Divide(Distance(myPos, goal), static_cast<float>(ballTics)),
                          Single::Timer()->fixedDeltaTime());
}

std::optional<eStateToDefender> KXActionDefender::CheckRunMotionToDirection() const {
    const bool isOnDuty = m_pRunInfo.m_eAimRun >= AimRun::Relay && m_pRunInfo.m_eAimRun <= AimRun::SlowTuzlama;
    if (!m_pRunInfo.IsRunType(Type::Normal) || !m_pRunInfo.m_pLookingTarget || isOnDuty ||
        IsActiveSkill(eSkillCondition::DashCatch))
        return {};
    const Vec3 lookWay = m_pRunInfo.m_pLookingTarget->m_vPos - Actor->GetPosition();
    const float angle = KXPhysicsKXT::GetAngleToPosition(Actor->GetDirection(), lookWay, true), aside = Abs(angle);
    eStateToDefender state = Run_Normal;
    if (aside > 45 && aside < 135) state = angle > 0 ? Run_forehand : Run_backhand;
    if (aside > 135 && aside < 180) state = angle > 0 ? Run_Lookback_R : Run_Lookback_L;
    if (const SkillData* skill = Info()->GetSkillData()) {
        if (skill->Condition == eSkillCondition::JumpCatchThrow &&
            Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) >= 1)
            return {};
        if (skill->Condition == eSkillCondition::DefenseAniFast) {
            state = state == Run_Normal ? Brisa_Run_Normal : angle > 0 ? Brisa_Run_Forehand : Brisa_Run_Backhand;
        }
    }
    return IsState(state) ? std::nullopt : std::optional(state);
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
    const AimRun aim = m_pRunInfo.m_eAimRun;
    if (aim == AimRun::TagRun && SetAnimToCatchedAction(HeldBallChoice(*this).CheckToTagRunOfThrow(), WhileBusy))
        return;
    if (aim == AimRun::SlowTuzlama) {
        std::optional<Decision> decision = HeldBallChoice(*this).CheckAIToTuzlamaAction();
        if (decision && SetAnimToCatchedAction(*decision, WhileBusy)) return;
    }
    if (RunningToPosition(1)) {
        if (aim == AimRun::SlowTuzlama) {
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
        if (Vec3 point = CheckAIToTrackingBall(true); !(point == Vec3{})) {
            SetAnimRunToTrackingBall(point, {}, 0);
            return;
        }
    }
    if (RunningToPosition(1)) {
        SetActionDataToPositionRunStop();
        SetAnimIdle(GetIdleAimToRunStop());
    } else if (RunningToTarget()) {
        SetActionDataToTargetRunStop();
        SetAnimIdle(GetIdleAimToRunStop());
    } else if (Motion motion = CheckRunMotionToDirection()) {
        ChangeToState(*motion, 0.2f);
    }
}

float KXActionDefender::GetRunSpeedRatio() {
    KXPlayerInfo* info = Info();
    KXBall* ball = Ball();
    float ratio = 1;
    if (ball && ball->IsState(eBallState::HitToFly)) ratio *= 1 + std::max(info->GetRunSpeedByChasingBallSkill(), 0.0f);
    ratio *= 1 + info->SkillRecordInfo.GetActionRunSpeedByBuff();
    ratio *= 1 + info->GetActionRunSpeedByDefenseAniFast();
    if (KXSkill* skill = info->GetSkillObject())
        ratio *= 1 + 0.01f * static_cast<float>(skill->GetSpeedMoveBySkill(info));
    if (!ball) return ratio;

    HitFlyBallInfo& flight = ball->HitFlyInfo();
    if (info->GetSkillData()) {
        const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
        const bool isJump = catchInfo && CatchChoice(*this).GetHeightToCatchPos(catchInfo->m_pBallHistory->m_vPos) <=
                                             eCatchBallHeight::High;
        ratio *= 1 + info->GetJumpCatchThrowRunSpeed(flight.m_iFrame, isJump);
    }
    const HitInfo* hit = flight.m_pHitInfo.get();
    if (hit && hit->m_bIsBunt && flight.m_iBoundCnt >= 1)
        ratio *= 1 + info->GetBoundByBuntSkill(std::exchange(m_bOneCheckEffect, false));
    return ratio;
}

bool KXActionDefender::RunningToPosition(float speedRatio) {
    RunActionInfo& run = m_pRunInfo;
    if (run.m_vTargetPos == Vec3{} || run.m_fSpeed == 0) return false;
    if (!IsPvPAttack()) {
        const Vec3 changed = GetPosToChangeRunPos(run.m_vTargetPos);
        SetTargetPos(changed);
    }
    const ActionState* state = GetStateInfo();
    const bool logicMoves = state && state->m_eUpdatetype == eStateUpdate::POSITION;
    Vec3 pos = logicMoves ? Actor->m_vBeforeUpdatePos.Flat() : Actor->GetPosition(true),
         direction = Actor->GetDirection();
    const Vec3 target = {run.m_vTargetPos.x, pos.y, run.m_vTargetPos.z};
    const bool thrown = IsBallState(eBallState::Throw);
    if (thrown) run.m_vTargetDirection = Ball()->GetSpeedToVector();

    const float speed = run.m_fSpeed * speedRatio * GetRunSpeedRatio() * fActionSpeedRatio;
    KXPhysicsKXT::GuidedMissile(pos, direction, target, run.m_fHommingAngle, speed, run.m_vTargetDirection, true, true);
    // Who has just fumbled the ball is no longer its first catcher, but still glides on towards the wall.
    if (Single::GameState()->IsCatchBallToFirster(GetDefensePos()) || m_bCathchingAction) {
        Actor->CheckCollisionAddPostition(pos - Actor->GetPosition(true));
    } else {
        Actor->SetPosition(pos);
    }
    Actor->m_vBeforeUpdatePos = pos;
    Vec3 next = pos, nextDirection = direction;
    KXPhysicsKXT::GuidedMissile(next, nextDirection, target, run.m_fHommingAngle, speed, run.m_vTargetDirection, true,
                                true);
    Actor->m_vNextPos = next;
    if (!IsStateToFlyOutWalkCatch(true)) Actor->SetRotation(direction, false);

    if (run.IsAimRun(AimRun::TrackingBall) && IsStrayThrow())
        return Distance({pos.x, 0.8f, pos.z}, Ball()->GetPosition()) < ArrivalDistance;
    return Distance(pos, run.m_vTargetPos) < ArrivalDistance;
}

bool KXActionDefender::RunningToTarget(bool isTag) {
    const RunActionInfo& run = m_pRunInfo;
    if (!run.m_pRunTarget || !run.m_IsSetTargetToRun || run.m_fSpeed == 0) return false;
    Vec3 pos = Actor->GetPosition(true), direction = Actor->GetDirection();
    const Vec3 target = {run.m_pRunTarget->m_vPos.x, pos.y, run.m_pRunTarget->m_vPos.z};
    KXPhysicsKXT::GuidedMissile(pos, direction, target, run.m_fHommingAngle, run.m_fSpeed * fActionSpeedRatio,
                                run.m_vTargetDirection, true, true);
    Actor->SetPosition(pos);
    Actor->m_vBeforeUpdatePos = Actor->m_vNextPos = pos;
    Actor->SetRotation(direction, false);
    return Distance(pos, target) < (isTag ? TagDistance : ArrivalDistance);
}

Vec3 KXActionDefender::GetPosToChangeRunPos(Vec3 targetPos) {
    switch (m_pRunInfo.m_eAimRun) {
    case AimRun::TrackingBall: {
        if (!IsStrayThrow()) return targetPos;
        const Vec3 ballPos = Ball()->GetPosition();
        const float angle =
            KXPhysicsKXT::GetAngleToPosition(ballPos - Actor->GetPosition(), Actor->GetDirection(), true);
        if (Abs(angle) >= 90) return ballPos;
        return ChangeCatcher(false, true, 1) == GetDefensePos() ? ballPos
                                                                : Actor->GetPosition();  // somebody else is nearer
    }
    case AimRun::Relay: return GetPosToBroadCast();
    case AimRun::BackUpToBase: return GetPosToBaseBackUP(m_pBackUpInfo.m_eBaseOfBackUp);
    case AimRun::BackUpToDefender: return GetPosToDefenderBackUP(m_pBackUpInfo.m_eDefenderOfBackUp).Flat();
    default: return targetPos;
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
    const eBASE base = m_pRunInfo.m_eTargetBase;
    if (base == eBASE::BASE_NONE) return false;
    const int ownTics = GetTicToMove(base, m_pRunInfo.m_fSpeed);
    for (eDefensePosition position : ValuesOf<eDefensePosition>()) {
        if (!KXHardKXT::IsFielderID(position) || position == GetDefensePos()) continue;
        const KXActionDefender* other = Single::Engine()->GetActionToDefender(position);
        if (!other || !other->IsStateToRun() || !other->m_pRunInfo.IsAimRun(AimRun::CoverToBase)) continue;
        if (other->m_pRunInfo.m_eTargetBase == base && other->GetTicToMove(base, other->m_pRunInfo.m_fSpeed) < ownTics)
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
        const Vec3 pos = m_pRunInfo.m_vTargetPos;
        if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), pos, false, false);
        const Vec3 lookPos = GetArrivalLook();
        Actor->SetPosition(pos);
        if (!(lookPos == Vec3{})) Actor->SetRotation(lookPos - pos, true);
    }
    m_pRunInfo.SetTargetPos({});
    m_pRunInfo.SetTargetTransformToRun(nullptr);
}

PacketData::pd_JudgeDecision KXActionDefender::SetActionDataToTargetRunStop() {
    PacketData::pd_JudgeDecision decision;
    decision.eDefender = GetDefensePos();
    const KXJudge* judge = Single::Judge();
    const eEnterOrder runnerID = m_pRunInfo.m_pRunTarget ? m_pRunInfo.m_pRunTarget->m_eOrderID : eEnterOrder::NONE;
    const bool mayTag = !Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay) || judge->m_bIsSteal;
    if (m_pRunInfo.IsAimRun(AimRun::TagRun) && mayTag && !judge->IsHomeInPlayer(runnerID) &&
        Single::GameState()->IsRunner(runnerID) &&
        Single::GameState()->GetBaseToSafePlayer(runnerID) == eBASE::BASE_NONE) {
        if (NowDecision()) {
            Single::Judge()->SetTagOut(runnerID, GetDefensePos(), eBASE::BASE_NONE);
            SetDecision(eDecisionUnit::Out, runnerID, m_pRunInfo.m_eTargetBase);
        }
        decision.eDecision = ePvPJudgeDecision::TagOut;
        decision.eOrder = runnerID;
    }
    if (Vec3 lookPos = GetArrivalLook(); !(lookPos == Vec3{})) Actor->SetRotation(lookPos - Actor->GetPosition(), true);
    m_pRunInfo.SetTargetPos({});
    m_pRunInfo.SetTargetTransformToRun(nullptr);
    return decision;
}

void KXActionDefender::SetFlowActionToSlowStopRunAim() {
    if (!IsStateToRun() || IsFlowAction()) return;
    const bool isRelay = m_pRunInfo.IsAimRun(AimRun::Relay);
    m_iSlowStopTic = -1;
    AddFlowAction([this](int i) { return FlowActionToChangeRunAim(i); });
    AddFlowAction([this](int i) { return FlowActionToSpeedDownOfWalk(i); });
    AddFlowAction([this](int i) { return FlowActionToDeltaTimeTo1s(i); });
    if (isRelay) {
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
    const bool isOutfielder = IsOutfielder(Info());
    const float loss = Single::HardValue()->GetRunDecreaseSpeed(isOutfielder) * Single::Timer()->GetGameSpeed();
    m_pRunInfo.m_fSpeed = std::max(m_pRunInfo.m_fSpeed - loss, loss);
    // A metre ahead of where this tick takes him: nearer, a fast fielder would have arrived there and stop dead.
    const float ahead = 1 + m_pRunInfo.m_fSpeed * Single::Timer()->fixedDeltaTime();
    SetTargetPos(GetPosToLineDirection(m_pRunInfo.m_vDirection * ahead));
    m_pRunInfo.SetTargetTransformToRun(nullptr);  // else he would run after it as well
    const Type type = GetRunTypeToSpeed(m_pRunInfo.m_fSpeed, NoAngle, true);
    if (type != m_pRunInfo.m_eRunType) {
        const DefenderRun& run = GetAnimFuncToRun(type);
        m_fAnimFadeValue = 0.5f;
        ChangeToState(run.state, run.fade);
    }
    return m_pRunInfo.m_fSpeed <= Single::HardValue()->GetDefWalkRunSpeed(isOutfielder);  // he walks, whatever the gait
}
bool KXActionDefender::FlowActionToDeltaTimeTo1s(int) {
    const KXTimerKXT* timer = Single::Timer();
    if (m_iSlowStopTic < 0) m_iSlowStopTic = timer->FrameCount();
    return timer->FrameCount() - m_iSlowStopTic > timer->GetFixedTicToSec(1);
}
Vec3 KXActionDefender::GetPosToLineDirection(Vec3 direction) const { return Actor->GetPosition() + direction; }

// ---- where he looks

void KXActionDefender::SetLookToFirstRun() {
    if (m_eActionState == eDefenderActionState::Running) return;
    if (m_pRunInfo.m_pRunTarget) Actor->SetLook(m_pRunInfo.m_pRunTarget->m_vPos);
    if (!(m_pRunInfo.m_vTargetPos == Vec3{})) Actor->SetLook(m_pRunInfo.m_vTargetPos);
}
void KXActionDefender::SetLookTargetToRunning(eDefensePosition position) {
    if (KXActor* other = Single::Engine()->GetActorToDefender(position))
        m_pRunInfo.m_pLookingTarget = &other->m_tTransform;
}
void KXActionDefender::SetLookTargetToRunning(eEnterOrder runnerID) {
    if (KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID))
        m_pRunInfo.m_pLookingTarget = &runner->Actor->m_tTransform;
}
void KXActionDefender::SetLookBallToRunning() {
    if (Ball()) m_pRunInfo.m_pLookingTarget = &Ball()->tTransform();
}
void KXActionDefender::SetLookToBase(eBASE base) { Actor->SetLook(GetPosToBase(base)); }
Vec3 KXActionDefender::GetPositionToBall() const {
    if (!Ball()) return {};
    const KXActor* holder = Ball()->GetAttachActor();
    return holder ? holder->GetPosition(true) : Ball()->GetPosition();
}

// ---- handlers of the runs

void KXActionDefender::OnEnterRunEffectCheck(int, int) { CheckSkillEffect(eEffectActive::Activate_DefendRun); }
void KXActionDefender::OnEnterRunEffectStopCheck(int, int) {
    TimeScale = 1;
    StopSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnEnterAniRun(int, int) {
    if (KXSkill* skill = Info()->GetSkillObject())
        TimeScale = 1 + 0.01f * static_cast<float>(skill->GetSpeedMoveBySkill(Info()));
}
void KXActionDefender::OnEnterWalk(int stateID, int) {
    CheckSkillEffect(eEffectActive::Activate_DefendRun);
    if (!m_bIdleFlyOut) return;
    struct Stroll {
        eStateToDefender state;
        Type type;
        int from, to;  // degrees
    };
    static constexpr Stroll strolls[] = {{Run_FrontWalk, Type::FrontWalk, 175, 185},
                                         {Run_BackWalk, Type::BackWalk, -5, 5},
                                         {Run_SideWalk_L, Type::SideWalk_L, 85, 95},
                                         {Run_SideWalk_R, Type::SideWalk_R, -95, -85}};
    for (const Stroll& stroll : strolls) {
        if (stateID != static_cast<int>(stroll.state)) continue;
        const auto yaw = static_cast<float>(KXUtil::RandomRange(stroll.from, stroll.to));
        m_pRunInfo.m_eRunType = stroll.type;
        m_pRunInfo.m_fSpeed = 0.5f;
        m_pRunInfo.m_eAimRun = AimRun::TrackingBall;
        m_pRunInfo.m_vTargetPos = Actor->GetPosition() + YawToVector3(yaw);
    }
}

// ---- ticks and distances

int KXActionDefender::GetTicToMove(Vec3 pos, Vec3 goal, float speed) {
    return KXPhysicsKXT::GetTicToMove(pos, goal, speed);
}
int KXActionDefender::GetTicToMove(Vec3 pos, Vec3 goal, Vec3 direction, float speed) {
    return KXPhysicsKXT::GetTicToMove(pos, goal, direction, speed);
}
int KXActionDefender::GetTicToMove(const KXActor* actor, Vec3 goal, float speed) {
    return GetTicToMove(actor->GetPosition(true), goal, speed);
}
int KXActionDefender::GetTicToMove(Vec3 goal, float speed) const { return GetTicToMove(Actor, goal, speed); }
int KXActionDefender::GetTicToMove(Vec3 goal) const {
    return GetTicToMove(Actor, goal, GetRunSpeedToRunType(Type::Normal));
}
int KXActionDefender::GetTicToMove(eBASE base) const { return GetTicToMove(GetPosToBase(base)); }
int KXActionDefender::GetTicToMove(eBASE base, float speed) const { return GetTicToMove(GetPosToBase(base), speed); }
int KXActionDefender::GetTicToMove() const { return GetTicToMove(m_pRunInfo.m_vTargetPos, m_pRunInfo.m_fSpeed); }
bool KXActionDefender::IsInDistanceToDest(Vec3 target, float distanceOffset) const {
    return IsInDistanceToDest(Actor->GetPosition(true), target, ArrivalDistance + distanceOffset);
}
float KXActionDefender::GetDistToTarget(Vec3 target) const { return Distance(Actor->GetPosition(true), target); }
