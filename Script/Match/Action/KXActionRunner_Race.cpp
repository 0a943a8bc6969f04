// The race that every decision of a runner rests on: his ticks to a point against those of the ball and of who has it.
// On the same numbers stand how he stops, when he begins to, and when he yields a base.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/RunnerStops.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Teams.h"

using enum eBASE;
using Pace = eRunnerTypeToRun;
using Stop = eRunnerTypeToStop;
using Dir = eDirectionToDepth;

namespace {
constexpr int Never = INT32_MAX;
constexpr float NearDest = 8;  // metres
int Tics(float seconds) { return Single::Timer()->GetFixedTicToSec(seconds); }
KXActionDefender* Defender(eDefensePosition position) { return Single::Engine()->GetActionToDefender(position); }
}  // namespace

// ---- his speed, and the way and time of his stops

float KXActionRunner::GetSpeedToRunType(eRunnerTypeToRun runType) const {
    const HardValueTable* values = Single::HardValue();
    const bool isOutfielder = Info()->eGroupPosition() == ::eGroupPosition::OutFielder;
    const float slowSpeed = isOutfielder ? values->f_RUN_OUT_SlowSpeed : values->f_RUN_SlowSpeed;
    switch (runType) {
    case Pace::Walk: return isOutfielder ? values->f_RUN_OUT_WalkSpeed : values->f_RUN_WalkSpeed;
    case Pace::Slow:
    case Pace::Taunt: return slowSpeed;
    case Pace::Fast: return Info()->GetStatToRunSpeedOfRunner() * 1.2f;
    default: break;
    }
    const float leastSpeed = slowSpeed - 2, ownSpeed = Info()->GetStatToRunSpeedOfRunner();
    if (m_bPossibleTagUp && Info()->IsTagupSpeed())
        return std::max(ownSpeed * (1 + static_cast<float>(Info()->GetValue(eSkillCondition::TagupSpeed, 1)) / 100) -
                            m_fDecreaseSpeedAtRunning,
                        leastSpeed);
    const float speed = ownSpeed - m_fDecreaseSpeedAtRunning;
    return speed < leastSpeed
               ? leastSpeed
               : std::min(speed, isOutfielder ? values->f_RUN_OUT_MaxRunSpeed : values->f_RUN_MaxRunSpeed);
}
eRunnerTypeToRun KXActionRunner::GetRunTypeToSpeed(float speed) const {
    return speed <= GetSpeedToRunType(Pace::Walk)   ? Pace::Walk
           : speed <= GetSpeedToRunType(Pace::Slow) ? Pace::Slow
                                                    : Pace::Normal;
}
int KXActionRunner::GetTicToStopType(eRunnerTypeToStop stopType) const {
    const auto index = static_cast<size_t>(stopType);
    const int frames = index < std::size(RunnerStops) ? RunnerStops[index].frames : 0;
    return Single::Timer()->GetFixedTicToAnimFrame(frames);
}
float KXActionRunner::GetDiclineToStopType(eRunnerTypeToStop stopType) const {
    const HardValueTable* values = Single::HardValue();
    switch (stopType) {
    case Stop::Slow: return values->f_RUN_DeclineToSlow;
    case Stop::Normal: return values->f_RUN_DeclineToNormal;
    case Stop::SlidingFeet: return values->f_RUN_DeclineToSlidingFeet;
    default: return 1;
    }
}
float KXActionRunner::GetDistToStopType(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    const float leastDistance = KXHardKXT::GetDistToStopRunnerInTarget();
    if (runType == Pace::None || stopType == Stop::None) return leastDistance;
    const float distancePerTic =
        Single::Timer()->fixedDeltaTime() * GetSpeedToRunType(runType) * (1 + GetDiclineToStopType(stopType));
    return std::max(distancePerTic * 0.5f + distancePerTic * static_cast<float>(GetTicToStopType(stopType) / 2),
                    leastDistance);
}

// ---- his ticks

int KXActionRunner::GetTicToNoStopRunner(Vec3 from, Vec3 to, eRunnerTypeToRun runType) const {
    return KXPhysicsKXT::GetTicToMove(from, to, GetSpeedToRunType(runType));
}
int KXActionRunner::GetTicToRunner(Vec3 from, Vec3 to, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    const float distance = Distance(from, to) - GetDistToStopType(runType, stopType);  // up to where he begins to stop
    const int tics = KXPhysicsKXT::GetTicMove(Abs(distance), GetSpeedToRunType(runType));
    return GetTicToStopType(stopType) + (distance < 0 ? -tics : tics);
}
int KXActionRunner::GetTicToRunner(Vec3 to, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    return GetTicToRunner(Actor->GetPosition(true), to, runType, stopType);
}
int KXActionRunner::GetTicToRunner(eBASE base, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    return GetTicToRunner(GetPosToBase(base), runType, stopType);
}
int KXActionRunner::GetTicToRunner(Vec3 to) const { return GetTicToRunner(to, Pace::Normal, Stop::Normal); }

// ---- the ticks of the ball and the fielders

int KXActionRunner::GetTicToBallOf(Vec3 pos) {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball ? KXPhysicsKXT::GetTicToMove(ball->GetPosition(), pos, ball->GetDirection(), ball->GetSpeed()) : 0;
}
int KXActionRunner::GetTicToDefThrowOf(eDefensePosition defenderPosition, Vec3 catchPos, Vec3 pos) {
    KXActionDefender* defender = Defender(defenderPosition);
    return defender ? ThrowChoice(*defender).GetTicToThrow(catchPos, pos) : 0;
}
int KXActionRunner::GetTicToDefDelay(eDefensePosition defenderPosition) {
    const KXActionDefender* defender = Defender(defenderPosition);
    const bool isFree = !defender || defender->IsStateToRun() || defender->IsStateToImmediatelyMotion() ||
                        defender->IsLoopAnim() || defender->IsEndAnim();
    return isFree ? 0 : defender->GetTicToLeft();
}
int KXActionRunner::GetTicToDefRunAndThrow(Vec3 targetPos) {
    const eDefensePosition fielderPosition = Single::GameState()->GetCatchBallOfFirster();
    const Vec3 catchPos = Single::GameState()->GetCatchPosOfFirster();
    KXActionDefender* fielder =
        fielderPosition == eDefensePosition::NONE || catchPos == Vec3{} ? nullptr : Defender(fielderPosition);
    if (!fielder) return Never;
    const int catchTics = std::max(fielder->GetTicToMove(catchPos), GetTicToBallOf(catchPos));
    if (KXActionDefender* relay = Single::Engine()->GetActionOutToDefender(fielderPosition)) {
        const Vec3 relayPos = relay->GetPosToBroadCast();
        return catchTics + ThrowChoice(*fielder).GetTicToThrow(relayPos) +
               ThrowChoice(*relay).GetTicToThrow(relayPos, targetPos);
    }
    return catchTics + ThrowChoice(*fielder).GetTicToThrow(catchPos, targetPos) + GetTicToDefDelay(fielderPosition);
}

// The computer's runners may misjudge a long throw, until they have passed the next base.
void KXActionRunner::SetDeviationTic(float length, const KXActionDefender* defender) {
    constexpr float Long = 50;  // metres
    if (!defender || length <= Long || KXHardKXT::IsTutorialMode()) return;
    const TeamData* team = Info()->m_pTeamInfo;
    const PacketData::pd_AIDifficulty* ai = team ? team->AI.get() : nullptr;
    if (ai && KXUtil::RandomTrue(static_cast<float>(ai->OverRunCheck) * 0.01f)) m_iDeviationTic(ai->OverRunTic);
}

// Each check asks with a number of its own. One answer a check and phase of the ball is enough: it is noted which was
// given last, and the same question then gets 0.
int KXActionRunner::GetTicToBallOfState(Vec3 pos, int delimiter) {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return 0;
    auto IsAsked = [&](int phase) {
        if (delimiter == NoMemo) return true;
        return std::exchange(m_iCheckBallState, delimiter + phase) != delimiter + phase;
    };
    if (ball->IsAttach()) {
        if (!IsAsked(1)) return 0;
        KXActionDefender* holder = Defender(ball->AttachInfo().GetDefPosToAttach());
        if (!holder) return m_iDeviationTic();
        SetDeviationTic(Distance(holder->Actor->GetPosition(true), pos), holder);
        return ThrowChoice(*holder).GetTicToDefThrowOf(pos) + m_iDeviationTic();
    }
    if (ball->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::PitchFly})) {
        if (!IsAsked(2)) return 0;
        SetDeviationTic(Distance(Single::GameState()->GetCatchPosOfFirster(), pos),
                        Defender(Single::GameState()->GetCatchBallOfFirster()));
        const int tics = GetTicToDefRunAndThrow(pos);
        return tics == Never ? Never : tics + m_iDeviationTic();
    }
    const ThrowBallInfo& thrown = ball->ThrowInfo();
    if (!ball->IsState(eBallState::Throw) || !IsAsked(thrown.IsChaseBall() ? 4 : 3))
        return 0;  // again when it gets away

    KXActionDefender* receiver = Defender(thrown.m_eCatcher);
    Vec3 catchPos = thrown.m_vTargetPos;
    int runTics = 0;
    if (receiver && (receiver->m_pThrowInfo.m_bIsError || thrown.IsChaseBall())) {  // it goes past him to the fence
        constexpr float Height = 0.3f, Radius = 0.05f, Far = 300;
        const Vec3 start{thrown.m_vStartPos.x, Height, thrown.m_vStartPos.z};
        const Vec3 way = KXMath::GetDirection(thrown.m_vStartPos, thrown.m_vTargetPos).Flat();
        Hit hit;
        const bool hitsFence = KXPhysicsKXT::CheckGroundCollision(start, start + way * Far, Radius, hit);
        if (hitsFence || thrown.IsChaseBall()) {
            catchPos = hitsFence ? hit.point : ball->GetPosition().Flat();  // in foul ground it rolls out
            runTics = KXPhysicsKXT::GetTicToMove(receiver->Actor->GetPosition(true), catchPos,
                                                 receiver->Info()->GetStatToRunSpeedOfDefender());
        }
    }
    SetDeviationTic(Distance(catchPos, pos), receiver);
    return GetTicToBallOf(catchPos) + (receiver ? ThrowChoice(*receiver).GetTicToThrow(catchPos, pos) : 0) + runTics +
           m_iDeviationTic();
}

bool KXActionRunner::IsMyFastThanBall(eBASE goalBase, eBASE nextBase, eDirectionToDepth direction, int delimiter) {
    if (goalBase == BASE_NONE) return m_bRun;
    const int before = m_iCheckBallState, ballTics = GetTicToBallOfState(GetPosToBase(goalBase), delimiter);
    if (m_iCheckBallState == before) return m_bRun;

    int runnerTics = m_bIsLineToTurn ? Single::Timer()->GetFixedTicToAnimFrame(GetFrameToUTurn()) : 0;
    Vec3 from = Actor->GetPosition(true);
    eBASE base = nextBase == BASE_NONE ? goalBase : nextBase;
    for (int i = 0; i < 4 && base != goalBase; ++i) {
        const Vec3 basePos = GetPosToBase(base);
        runnerTics += GetTicToNoStopRunner(from, basePos, Pace::Normal);
        from = basePos;
        base = GetNextBase(base, direction);
    }
    runnerTics += GetTicToRunner(from, GetPosToBase(goalBase), Pace::Normal, Stop::Normal);
    return m_bRun = runnerTics < ballTics || Single::Hard()->AIDoTagUp();
}

// ---- how he stops

eRunnerTypeToStop KXActionRunner::GetStopType(Vec3 targetPos) {
    if (const Stop forced = Single::Hard()->RunnerStopType(); forced != Stop::None) return forced;
    if (m_eStopType() != Stop::None) return m_eStopType();
    if (m_eRunType() == Pace::None || m_eRunType() == Pace::Walk) return Stop::Walk;
    if (m_eRunType() == Pace::Slow) return Stop::Slow;
    switch (GetInBase(targetPos.Flat())) {
    case BASE_HOME: return GetStopTypeToBaseHome();
    case BASE_1: return GetStopTypeToBase1();
    case BASE_2: return GetStopTypeToBase2();
    case BASE_3: return GetStopTypeToBase3();
    default: return Stop::Walk;
    }
}
eRunnerTypeToStop KXActionRunner::GetStopTypeToBase1() {
    return IsBackRun() ? GetStopTypeToCommon(BASE_1) : Stop::InToBase1;
}
eRunnerTypeToStop KXActionRunner::GetStopTypeToBaseHome() {
    const Stop stop = GetStopTypeToCommon(BASE_HOME);
    if (stop != Stop::Normal) return stop;
    if (!Single::Judge()->m_bIsHomeRun) return Stop::InToHomeOfNormal;
    return Info()->IsHomerunCelemony() ? Stop::InToHomeOfHomerunTaunt : Stop::InToHomeOfHomerun;
}
eRunnerTypeToStop KXActionRunner::GetStopTypeToCommon(eBASE base) {
    constexpr float TooNearToDive = 0.8f;
    if (base == BASE_HOME && Info()->IsRunningToHome()) return Stop::Normal;
    const Vec3 basePos = GetPosToBase(base);
    const int64_t margin =
        int64_t(GetTicToBallOfState(basePos, NoMemo)) - GetTicToRunner(basePos, m_eRunType(), Stop::SlidingHead);
    if (margin < Tics(2)) {
        if (Info()->GetHeadFirst(false) > 0) return Stop::SlidingHead_Tamberly;
        if (Single::GameStep()->IsCurrentStep(eGameStep::StealPlay) && Info()->GetStealingSkillForStealPercent() > 0)
            return Stop::SlidingHead;
    }
    if (margin >= Tics(1)) return Stop::Normal;
    if (margin >= Tics(0.5f)) return Stop::SlidingFeet;
    return GetDistToTarget(basePos) < TooNearToDive * GetDistToStopType(m_eRunType(), Stop::SlidingHead)
               ? Stop::SlidingFeet
               : Stop::SlidingHead;
}

bool KXActionRunner::IsArrivePos(Vec3 targetPos) const {
    constexpr float Passed = 0.8320503f;  // cosine of the turn of the way to the point since the last step
    if (IsInPoint(targetPos)) return true;
    const Vec3 now = (targetPos - Actor->GetPosition()).Flat(),
               before = (targetPos - Actor->GetBeforePosition()).Flat();
    return Dot(now.Normalized(), before.Normalized()) < Passed;
}
bool KXActionRunner::CheckToMoveStop(Vec3 targetPos, eRunnerTypeToRun runType, eRunnerTypeToStop stopType,
                                     float ratio) const {
    return GetDistToTarget(targetPos) <= GetDistToStopType(runType, stopType) * ratio || IsArrivePos(targetPos);
}
void KXActionRunner::StartSliding() { SetAnimToStop(m_eRunType(), Stop::SlidingHead); }

// ---- a base that another runner has, or will have first

bool KXActionRunner::IsStopCheck() {
    const KXGameStepManager* steps = Single::GameStep();
    return Single::GameState()->m_bIsUserAttacker && (steps->IsPlayStep() || steps->IsPvPStep()) &&
           !steps->IsHomerunStep(true);
}
bool KXActionRunner::IsMyLateArrivalBase() const {
    const eBASE goalBase = m_eBaseOfDest();
    if (goalBase == BASE_NONE || GetDistToBase(goalBase) > NearDest) return false;
    const KXActionHitter* other =
        Single::GameState()->GetActionToLineBase(IsFrontRun() ? goalBase : KXHardKXT::GetPreviousBase(goalBase));
    if (!other || !other->IsStateToMoving()) return false;
    const bool meets = (IsFrontRun() && other->IsBackRun()) || (IsBackRun() && other->IsFrontRun());
    const Vec3 goalPos = GetPosToBase(goalBase);
    return meets && GetTicToRunner(other->Actor->GetPosition(true), goalPos, Pace::Normal, Stop::Normal) <
                        GetTicToRunner(goalPos);
}
bool KXActionRunner::CheckNowStop() {
    constexpr float Apart = 3;  // metres to the base
    if (!IsStopCheck()) return false;
    const float distance = GetDistToBase(m_eBaseOfDest());
    if (!(IsSafeRunner(m_eBaseOfDest()) && distance <= NearDest) && !IsMyLateArrivalBase()) return false;
    const Vec3 pos = Actor->GetPosition(true);
    SetRunInfo(GetRPToSlowStop(m_eBaseOfDest(), m_eDir()),
               pos + KXMath::GetDirectionZeroY(pos, m_vTarget()) * std::max(distance - Apart, 0.0f));
    DelAIChecker(eRunnerTypeToAI::All);
    SetAnimToStop(m_eRunType(), Stop::Normal);
    return true;
}

// ---- ways

float KXActionRunner::GetDistToTarget(Vec3 target) const { return Distance(Actor->GetPosition(true), target.Flat()); }
float KXActionRunner::GetDistToBase(eBASE base) const { return GetDistToTarget(GetPosToBase(base)); }
float KXActionRunner::GetDistToLead(float defaultDistance) const {
    const Vec3 widths = Single::HardValue()->v_RUN_LeadWidth;
    const eBASE base = m_eBaseOfSafe();
    if (!IsBaseTo123(base)) return defaultDistance;
    const float width = base == BASE_1 ? widths.x : base == BASE_2 ? widths.y : widths.z;
    return Distance(GetPosToBase(base), GetPosToBase(KXHardKXT::GetNextBase(base))) * width;
}
float KXActionRunner::GetDistRatioToBase(eBASE fromBase, eBASE toBase) const {
    return KXMath::Divide(GetDistToBase(fromBase), Distance(GetPosToBase(fromBase), GetPosToBase(toBase)));
}
float KXActionRunner::GetDistRatioToRunner() const {
    if (m_vTarget() == Vec3{}) return 1;
    return 1 - KXMath::Divide(GetDistToTarget(m_vTarget()), Distance(GetPosToBase(BASE_1), GetPosToBase(BASE_2)));
}
Vec3 KXActionRunner::GetDirectionToBaseOfBase(eBASE fromBase, eBASE toBase) {
    return KXMath::GetDirectionZeroY(GetPosToBase(fromBase), GetPosToBase(toBase));
}
Vec3 KXActionRunner::GetPosToNextBaseRatio(eBASE base, eDirectionToDepth runDirection, float ratio) {
    return KXMath::Lerp(GetPosToBase(base), GetPosToBase(GetNextBase(base, runDirection)), ratio);
}
Vec3 KXActionRunner::GetPosToFuzz(eBASE fromBase, eBASE toBase, int tics) const {
    const float distancePerTic = GetSpeedToRunType(Pace::Normal) * Single::Timer()->fixedDeltaTime();
    return GetPosToBase(fromBase) +
           GetDirectionToBaseOfBase(fromBase, toBase) * (distancePerTic * static_cast<float>(tics));
}
