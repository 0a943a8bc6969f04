// What a runner decides for himself, tick after tick: to go on, to wait, to tag up, to turn back. Each check has a
// switch that his controller turns on, and a number under which it asks the race against the ball.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;
using AI = eRunnerTypeToAI;
using Dir = eDirectionToDepth;
using Pace = eRunnerTypeToRun;
using Stop = eRunnerTypeToStop;

namespace {
enum Question {  // leaves room for the phases of the ball
    TurnToSafe_Next = 100,
    TurnToSafe_Back = 110,
    TurnToMain = 2000,
    TurnToSafe = 3000,
    AddBase = 4000,
    StopShort = 5000,
    ForwardAgain = 6000,
    AdvanceNormal = 7000,
    AdvanceTagUp = 8000,
    ReturnToSafe = 9000
};

bool IsFlyOut() { return Single::Judge()->m_bIsFlyOut; }
// A fly that bounces just before the fielder: it looks like an out until it does.
bool IsNearFlyOut(const KXBall* ball) {
    return ball && ball->m_iAllBallBoundCount == 0 && Single::GameState()->IsMistakeFlyOut();
}
// Neither loose on the field nor thrown: no time to start.
bool IsBallInHand(const KXBall* ball) { return ball && !ball->IsHitFlyBall() && !ball->IsThrowBall(); }
int MarginTics(float tunedTics) {  // at the game speed, of ticks tuned for 0.02 s
    return ToInt(Single::Timer()->GetFixedTicToGameSpeed(KXTimerKXT::GetRevisionAbility(tunedTics)));
}
}  // namespace

// ---- switches

void KXActionRunner::SetAIChecker(eRunnerTypeToAI type) {
    if (type == AI::All) {
        m_dicAICheckType.fill(true);
    } else {
        m_dicAICheckType[static_cast<size_t>(type)] = true;
    }
}
void KXActionRunner::DelAIChecker(eRunnerTypeToAI type) {
    if (type == AI::All) {
        m_dicAICheckType.fill(false);
    } else {
        m_dicAICheckType[static_cast<size_t>(type)] = false;
    }
}
bool KXActionRunner::GetAutoAction() {  // against another player some decisions are his
    const KXGameStepManager* steps = Single::GameStep();
    return !steps->IsRealPvPStep() && !(steps->IsSinglePvPStep() && Single::GameState()->m_bIsUserAttacker);
}
void KXActionRunner::CheckAutoRunAI() {  // takes over a runner whom the user has stopped between two bases
    if (!IsStopCheck() || CheckExceptionToCheckAI(AI::All)) return;
    const KXGameState* state = Single::GameState();
    if (state->GetBaseToLinePlayer(Info()->eOrderID) != BASE_NONE && !state->IsSafeRunner(m_eBaseOfDest()) &&
        !IsMyLateArrivalBase())
        SetAIChecker(AI::All);
}

bool KXActionRunner::IsForced(eBASE base) const {
    return Single::GameState()->IsFullRunnerToPreviousBase(base, BASE_HOME);
}

// ---- tag-ups

bool KXActionRunner::CheckIdleToTagUp() {
    if (m_bPossibleTagUp || !IsFlyOut() || !Single::GameState()->IsFlyCatchMan() || !IsInBase(m_eBaseOfMainSafe()))
        return false;
    return m_bPossibleTagUp = true;
}
namespace {
// Who steals home on a pitch waits there until it has been called: it may be the last strike, or a foul, after which he
// goes back. Only a caught foul lets one come home.
bool IsPitchOpen() {
    using enum eGameStep;
    return Single::GameStep()->IsCurrentStep({StartPitch, Pitching, CatcherCatch});
}
}  // namespace
bool KXActionRunner::CheckSafeToTagUp(eBASE base) const {
    // The other client has counted his run, whatever became of the ball here.
    if (base == BASE_HOME && Single::Judge()->IsHomeInPlayer(Info()->eOrderID)) return true;
    if (base == BASE_HOME && !IsMainBase(base) && (IsPitchOpen() || (IsFoul() && !IsFlyOut()))) return false;
    const bool isFly = IsFlyOut() || (Single::GameState()->IsFlyCatchMan() && !Single::Judge()->m_bIsCatchError);
    return !isFly || IsHitterRunner() || IsMainBase(base) || m_bPossibleTagUp;
}

// ---- standing: on

bool KXActionRunner::CheckIdleToAdvance() {
    if (!GetAutoAction() && m_eBaseOfSafe() != m_eBaseOfMainSafe()) return false;
    return CheckExceptionToCheckAI(AI::Advance) &&
           (CheckToAdvanceOfNormal() || CheckToAdvanceOfTagUp() || CheckIdleToAdvanceOfFuzz());
}
bool KXActionRunner::CheckLongSideStepToAdvance() {
    return CheckExceptionToCheckAI(AI::Advance) && (CheckToAdvanceOfNormal() || CheckToAdvanceOfTagUp());
}

bool KXActionRunner::CheckToAdvanceOfNormal() {
    const KXGameState* state = Single::GameState();
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (IsFlyOut() || state->IsFlyCatchMan() || (ball && ball->IsState(eBallState::HitToFly) && IsNearFlyOut(ball)))
        return false;
    const eEnterOrder ownID = Info()->eOrderID;
    const eBASE safeBase = m_eBaseOfSafe(), nextBase = KXHardKXT::GetNextBase(safeBase);
    if (nextBase == BASE_NONE) return false;
    if (!IsForced(state->GetPlayerToLineBase(safeBase) == ownID ? nextBase : safeBase)) {
        if (state->IsWhoRunnerOfTargetBase(nextBase, ownID) || (IsStopCheck() && IsLineRunner(safeBase)) ||
            IsBallInHand(ball))
            return false;
        if (!IsMyFastThanBall(nextBase, nextBase, Dir::Front, AdvanceNormal)) return false;
    }
    SetAnimRunToAdvance(nextBase);
    return true;
}
bool KXActionRunner::CheckToAdvanceOfTagUp() {
    if (!m_bPossibleTagUp || Single::GameState()->m_bIsInFieldFly) return false;
    // He may have reached the next base already, and the ball is still loose.
    const eBASE nextBase = KXHardKXT::GetNextBase(IsBaseTo123(m_eBaseOfSafe()) ? m_eBaseOfSafe() : m_eBaseOfMainSafe());
    if (Single::GameState()->IsWhoRunnerOfTargetBase(nextBase, Info()->eOrderID) ||
        !IsMyFastThanBall(nextBase, nextBase, Dir::Front, AdvanceTagUp))
        return false;
    SetAnimRunToTagUpAdvance(nextBase);
    return true;
}
bool KXActionRunner::CheckIdleToAdvanceOfFuzz() {  // half-way, as long as he can still be back after the catch
    const KXGameState* state = Single::GameState();
    const eBASE mainBase = m_eBaseOfMainSafe();
    if (IsFlyOut() || mainBase == BASE_HOME || m_bFuzzRun || m_b2OutRun || m_bStealHitplay || IsStealRun())
        return false;
    if (!state->IsFlyCatchMan() && !IsNearFlyOut(Single::Engine()->GetCurrentBall())) return false;
    const eDefensePosition fielderPosition = state->GetCatchBallOfFirster();
    if (m_bPossibleTagUp || KXHardKXT::IsInFieldDefender(fielderPosition) || KXCoach::IsTagUpReady(this)) return false;

    const int returnTics = MarginTics(25), leastTics = MarginTics(15);
    const int ballTics =
        GetTicToDefThrowOf(fielderPosition, state->GetCatchPosOfFirster(), GetPosToBase(mainBase)) - returnTics;
    if (ballTics < leastTics) return false;
    const Vec3 widths = Single::HardValue()->v_RUN_RunLeadWidth;
    const float width = mainBase == BASE_3 ? widths.z : mainBase == BASE_2 ? widths.y : widths.x;
    const int runnerTics = GetTicToRunner(GetPosToNextBaseRatio(mainBase, Dir::Front, width), Pace::Normal, Stop::Slow);
    SetAnimRunToFuzzAdvance(GetPosToFuzz(mainBase, KXHardKXT::GetNextBase(mainBase), std::min(ballTics, runnerTics)));
    return true;
}
bool KXActionRunner::CheckIdleTo2OutAdvance() {
    if (!CheckExceptionToCheckAI(AI::Advance2Out) || !Single::GameState()->Is2Out() || IsFlyOut() ||
        Single::GameStep()->IsCurrentStep(eGameStep::ErrorPlay))
        return false;
    SetAnimRunTo2OutAdvance(KXHardKXT::GetNextBase(m_eBaseOfSafe()));
    return true;
}

// ---- standing: back

bool KXActionRunner::CheckIdleToSafeBaseComback() {
    constexpr float LongestStand = 2;  // seconds between two bases
    const KXGameState* state = Single::GameState();
    const eBASE safeBase = m_eBaseOfSafe(), nextBase = KXHardKXT::GetNextBase(safeBase);
    if (!CheckExceptionToCheckAI(AI::Turn) || (IsFlyOut() && !m_bPossibleTagUp) || !IsBaseTo123(safeBase) ||
        IsInBase(safeBase) || !state->m_bIsDefensive || (IsPitchOpen() && IsInBase(BASE_HOME)))
        return false;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (ball && ball->IsState(eBallState::HitToFly) && IsNearFlyOut(ball) &&
        state->IsWhoRunnerOfTargetBase(safeBase, Info()->eOrderID))
        return false;
    const bool isOccupied = IsHeldByOther(nextBase) && IsInBase(nextBase);  // the one ahead has the right to it
    const bool isLate = IsLongBetweenBases(LongestStand);
    if (!isOccupied && !isLate &&
        (IsMyFastThanBall(nextBase, nextBase, Dir::Front, ReturnToSafe) || state->IsCatchErrorOfFirster()))
        return false;
    SetAnimToCombackBaseOfNormal(safeBase, Stop::None);
    return true;
}
bool KXActionRunner::IsLongBetweenBases(float seconds) const {  // and a fielder has the ball
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->IsAttach() && m_iCurFixedTic > Single::Timer()->GetFixedTicToSec(seconds) &&
           GetBaseToSafeOfGameState() == BASE_NONE;
}
bool KXActionRunner::CheckSharedBase() {
    const eBASE base = GetInBase(), safeBase = m_eBaseOfSafe();
    if (base != BASE_NONE) return TagOutIfHeldByOther(base);
    // He may have stopped on his way to either. The batter can't go back.
    return TagOutIfHeldByOther(m_eBaseOfDest()) || (safeBase != BASE_HOME && TagOutIfHeldByOther(safeBase));
}
void KXActionRunner::OnFixedUpdateToLying(int) {
    if (!CheckExceptionToActive()) return;
    // The other client may have dropped out before it said that he is safe.
    if (Single::GameStep()->IsSinglePvPStep()) CheckIdleToSafeBase(false);
    // He stopped short of a base that another runner held, and who may have left it since.
    if (GetInBase() == BASE_NONE) TagOutAfterLongStand(m_eBaseOfDest());
    else TagOutIfHeldByOther(m_eBaseOfDest());
}
bool KXActionRunner::TagOutIfHeldByOther(eBASE base) {
    return base != BASE_NONE && IsHeldByOther(base) && TagOutAfterLongStand(base);
}
bool KXActionRunner::TagOutAfterLongStand(eBASE base) {
    constexpr float LongestStand = 3;  // seconds
    if (!IsLongBetweenBases(LongestStand)) return false;
    KXActionDefender* holder = Single::Engine()->GetCurrentBall()->GetAttachAction();
    if (holder) holder->RuleTagOut(Info()->eOrderID, base);
    return holder != nullptr;
}
bool KXActionRunner::CheckIdleToFlyOutOfBaseComback() {
    const KXGameState* state = Single::GameState();
    const eBASE mainBase = m_eBaseOfMainSafe();
    if (!CheckExceptionToCheckAI(AI::FlyTurn) || state->Is3Out() || !IsBaseTo123(mainBase) || m_bPossibleTagUp ||
        IsInBase(mainBase))
        return false;
    if (!IsFlyOut() && (!state->IsFlyCatchMan() || Single::Judge()->m_bIsCatchError || state->IsCatchErrorOfFirster() ||
                        state->Is2Out() || !KXCoach::IsTagUpReady(this)))
        return false;
    SetAnimToCombackBaseOfNormal(mainBase, Stop::None);
    return true;
}

// ---- running: back, and on again

bool KXActionRunner::CheckRunToTurnBackOfMain() {
    const KXGameState* state = Single::GameState();
    const eBASE mainBase = m_eBaseOfMainSafe();
    if (!GetAutoAction() || !CheckExceptionToCheckAI(AI::FlyTurn) || !IsStateToRunning() || IsBackRun() ||
        !IsBaseTo123(mainBase) || m_bPossibleTagUp)
        return false;
    if (!IsFlyOut()) {
        if (!state->IsFlyCatchMan() || state->Is2Out()) return false;
        if (IsMyFastThanBall(mainBase, m_eBaseOfSafe(), Dir::Back, TurnToMain) || state->IsCatchErrorOfFirster())
            return false;
    }
    return SetAnimToTurn(mainBase);
}
bool KXActionRunner::CheckRunToTurnBackOfSafe(bool checksNextBase, bool checksBackBase) {
    constexpr float MostOfTheWay = 0.6f;
    const KXGameState* state = Single::GameState();
    const eBASE safeBase = m_eBaseOfSafe();
    const eEnterOrder ownID = Info()->eOrderID;
    if (!GetAutoAction() || !CheckExceptionToCheckAI(AI::Turn) || !IsStateToRunning() || IsBackRun() ||
        !IsBaseTo123(safeBase))
        return false;
    if (IsForced(safeBase) || state->IsWhoRunnerOfTargetBase(safeBase, ownID)) return false;
    const eBASE nextBase = KXHardKXT::GetNextBase(safeBase);
    if (!checksNextBase || !state->IsFrontRunnerOfTargetBase(nextBase, ownID)) {
        const KXBall* ball = Single::Engine()->GetCurrentBall();
        if (IsMyFastThanBall(nextBase, nextBase, Dir::Front, TurnToSafe) || GetDistRatioToRunner() >= MostOfTheWay ||
            IsSameSafeBaseToDefenderPosition(ball))
            return false;
        const bool flies = ball && ball->IsStates({eBallState::HitToFly, eBallState::ErrorCatch});
        if (flies && GetTicToRunner(nextBase, Pace::Normal, Stop::Normal) <
                         GetTicToBallOfState(GetPosToBase(nextBase), TurnToSafe_Next))
            return false;
        if (checksBackBase) {
            const int ballTics = GetTicToBallOfState(GetPosToBase(safeBase), TurnToSafe_Back);
            if (ballTics < GetTicToRunner(safeBase, Pace::Normal, Stop::Normal) + MarginTics(30)) return false;
        }
    }
    return SetAnimToTurn(safeBase);
}
bool KXActionRunner::CheckRunToAdvance() {
    const KXGameState* state = Single::GameState();
    if (!CheckExceptionToCheckAI(AI::Advance) || !IsStateToRunning() || IsFrontRun() || IsFlyOut() ||
        state->IsFlyCatchMan())
        return false;
    const eBASE nextBase = KXHardKXT::GetNextBase(m_eBaseOfDest());
    return !state->IsFrontRunnerOfTargetBase(nextBase, Info()->eOrderID) &&
           IsMyFastThanBall(nextBase, nextBase, Dir::Front, ForwardAgain) && SetAnimToTurn(nextBase);
}

// ---- running: one base more, or fewer

bool KXActionRunner::CheckRunToAddAdvance() {
    constexpr float Near = 15;  // metres: from here on he takes the curve at once
    const KXGameState* state = Single::GameState();
    const eBASE goalBase = m_eBaseOfDest();
    if (!IsAICheck(AI::AddAdvance) || !IsStateToRunning() || IsBackRun() || !IsBaseTo123(goalBase)) return false;
    if (KXHardKXT::IsTutorialMode() || !GetAutoAction() || IsFlyOut() || state->IsFlyCatchMan()) return false;
    if (IsBallInHand(Single::Engine()->GetCurrentBall()) || KXHardKXT::GetBaseDist(goalBase, m_eBaseOfSafe()) > 1)
        return false;
    const eBASE nextBase = KXHardKXT::GetNextBase(goalBase);
    if (state->IsWhoRunnerOfTargetBase(nextBase, Info()->eOrderID) || (IsStopCheck() && IsLineRunner(goalBase)))
        return false;
    if (!IsMyFastThanBall(nextBase, m_eBaseOfNext(), Dir::Front, AddBase)) return false;
    SetAnimToRun(GetRPToAddAdvance(nextBase, GetDistToBase(goalBase) < Near));
    return true;
}
bool KXActionRunner::CheckRunToStopAdvance() {
    const eBASE goalBase = m_eBaseOfDest(), nextBase = m_eBaseOfNext();
    if (!IsAICheck(AI::AddAdvance) || !IsStateToRunning() || IsBackRun() || goalBase == BASE_NONE ||
        goalBase == nextBase)
        return false;
    if (!Single::GameState()->IsFrontRunnerOfTargetBase(goalBase, Info()->eOrderID) &&
        IsMyFastThanBall(goalBase, nextBase, Dir::Front, StopShort))
        return false;
    m_iCheckBallState = -1;
    SetAnimToRun(GetRPToAddAdvance(nextBase, true));
    return true;
}

// ---- what he sees

bool KXActionRunner::CheckRunToStealHitPlay() const {
    const KXGameState* state = Single::GameState();
    return Single::Engine()->GetCurrentBall() && (IsFlyOut() || (state->IsFlyCatchMan() && !state->Is2Out()));
}
bool KXActionRunner::IsFullCountRun() const {
    const KXGameState* state = Single::GameState();
    if (IsStealBase() || state->IsPullBase()) return true;
    if (m_eBaseOfMainSafe() == BASE_1) return !state->IsMainSafeToBase2() || !state->IsMainSafeToBase3();
    return m_eBaseOfMainSafe() == BASE_2 && state->IsMainSafeToBase1() && !state->IsMainSafeToBase3();
}
bool KXActionRunner::IsSameSafeBaseToDefenderPosition(const KXBall* ball) const {
    const KXActor* holder = ball ? ball->GetAttachActor() : nullptr;
    return holder && IsInBase(m_eBaseOfSafe(), holder);
}
