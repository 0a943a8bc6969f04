// What a runner decides for himself, tick after tick: to go on, to wait, to tag up, to turn back. Each check has a
// switch that his controller turns on, and a number under which it asks the race against the ball.
#include "Script/Data/Model/HardValueTable.h"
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
bool IsNearFlyOut(const KXBall* pBall) {
    return pBall && pBall->m_iAllBallBoundCount == 0 && Single::GameState()->IsMistakeFlyOut();
}
// Neither loose on the field nor thrown: no time to start.
bool IsBallInHand(const KXBall* pBall) { return pBall && !pBall->IsHitFlyBall() && !pBall->IsThrowBall(); }
int MarginTics(float fTuned) {  // at the game speed, of ticks tuned for 0.02 s
    return ToInt(Single::Timer()->GetFixedTicToGameSpeed(KXTimerKXT::GetRevisionAbility(fTuned)));
}
}  // namespace

// ---- switches

void KXActionRunner::SetAIChecker(eRunnerTypeToAI eType) {
    if (eType == AI::All) {
        m_dicAICheckType.fill(true);
    } else {
        m_dicAICheckType[static_cast<size_t>(eType)] = true;
    }
}
void KXActionRunner::DelAIChecker(eRunnerTypeToAI eType) {
    if (eType == AI::All) {
        m_dicAICheckType.fill(false);
    } else {
        m_dicAICheckType[static_cast<size_t>(eType)] = false;
    }
}
bool KXActionRunner::GetAutoAction() {  // against another player some decisions are his
    const KXGameStepManager* pStep = Single::GameStep();
    return !pStep->IsRealPvPStep() && !(pStep->IsSinglePvPStep() && Single::GameState()->m_bIsUserAttacker);
}
void KXActionRunner::CheckAutoRunAI() {  // takes over a runner whom the user has stopped between two bases
    if (!IsStopCheck() || CheckExceptionToCheckAI(AI::All)) return;
    const KXGameState* pState = Single::GameState();
    if (pState->GetBaseToLinePlayer(Info()->eOrderID) != BASE_NONE && !pState->IsSafeRunner(m_eBaseOfDest()) &&
        !IsMyLateArrivalBase())
        SetAIChecker(AI::All);
}

bool KXActionRunner::IsForced(eBASE eBase) const {
    return Single::GameState()->IsFullRunnerToPreviousBase(eBase, BASE_HOME);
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
bool KXActionRunner::CheckSafeToTagUp(eBASE eBase) const {
    // The other client has counted his run, whatever became of the ball here.
    if (eBase == BASE_HOME && Single::Judge()->IsHomeInPlayer(Info()->eOrderID)) return true;
    if (eBase == BASE_HOME && !IsMainBase(eBase) && (IsPitchOpen() || (IsFoul() && !IsFlyOut()))) return false;
    const bool bFly = IsFlyOut() || (Single::GameState()->IsFlyCatchMan() && !Single::Judge()->m_bIsCatchError);
    return !bFly || IsHitterRunner() || IsMainBase(eBase) || m_bPossibleTagUp;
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
    const KXGameState* pState = Single::GameState();
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (IsFlyOut() || pState->IsFlyCatchMan() || (pBall && pBall->IsState(eBallState::HitToFly) && IsNearFlyOut(pBall)))
        return false;
    const eEnterOrder eSelf = Info()->eOrderID;
    const eBASE eSafe = m_eBaseOfSafe(), eNext = KXHardKXT::GetNextBase(eSafe);
    if (eNext == BASE_NONE) return false;
    if (!IsForced(pState->GetPlayerToLineBase(eSafe) == eSelf ? eNext : eSafe)) {
        if (pState->IsWhoRunnerOfTargetBase(eNext, eSelf) || (IsStopCheck() && IsLineRunner(eSafe)) ||
            IsBallInHand(pBall))
            return false;
        if (!IsMyFastThanBall(eNext, eNext, Dir::Front, AdvanceNormal)) return false;
    }
    SetAnimRunToAdvance(eNext);
    return true;
}
bool KXActionRunner::CheckToAdvanceOfTagUp() {
    if (!m_bPossibleTagUp || Single::GameState()->m_bIsInFieldFly) return false;
    // He may have reached the next base already, and the ball is still loose.
    const eBASE eNext = KXHardKXT::GetNextBase(IsBaseTo123(m_eBaseOfSafe()) ? m_eBaseOfSafe() : m_eBaseOfMainSafe());
    if (Single::GameState()->IsWhoRunnerOfTargetBase(eNext, Info()->eOrderID) ||
        !IsMyFastThanBall(eNext, eNext, Dir::Front, AdvanceTagUp))
        return false;
    SetAnimRunToTagUpAdvance(eNext);
    return true;
}
bool KXActionRunner::CheckIdleToAdvanceOfFuzz() {  // half-way, as long as he can still be back after the catch
    const KXGameState* pState = Single::GameState();
    const eBASE eMain = m_eBaseOfMainSafe();
    if (IsFlyOut() || eMain == BASE_HOME || m_bFuzzRun || m_b2OutRun || m_bStealHitplay || IsStealRun()) return false;
    if (!pState->IsFlyCatchMan() && !IsNearFlyOut(Single::Engine()->GetCurrentBall())) return false;
    const eDefensePosition eCatcher = pState->GetCatchBallOfFirster();
    if (m_bPossibleTagUp || KXHardKXT::IsInFieldDefender(eCatcher) || KXCoach::IsTagUpReady(this)) return false;

    const int iReturn = MarginTics(25), iLeast = MarginTics(15);
    const int iBall = GetTicToDefThrowOf(eCatcher, pState->GetCatchPosOfFirster(), GetPosToBase(eMain)) - iReturn;
    if (iBall < iLeast) return false;
    const Vec3 vWidth = Single::HardValue()->v_RUN_RunLeadWidth;
    const float fWidth = eMain == BASE_3 ? vWidth.z : eMain == BASE_2 ? vWidth.y : vWidth.x;
    const int iRunner = GetTicToRunner(GetPosToNextBaseRatio(eMain, Dir::Front, fWidth), Pace::Normal, Stop::Slow);
    SetAnimRunToFuzzAdvance(GetPosToFuzz(eMain, KXHardKXT::GetNextBase(eMain), std::min(iBall, iRunner)));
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
    const KXGameState* pState = Single::GameState();
    const eBASE eSafe = m_eBaseOfSafe(), eNext = KXHardKXT::GetNextBase(eSafe);
    if (!CheckExceptionToCheckAI(AI::Turn) || (IsFlyOut() && !m_bPossibleTagUp) || !IsBaseTo123(eSafe) ||
        IsInBase(eSafe) || !pState->m_bIsDefensive || (IsPitchOpen() && IsInBase(BASE_HOME)))
        return false;
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (pBall && pBall->IsState(eBallState::HitToFly) && IsNearFlyOut(pBall) &&
        pState->IsWhoRunnerOfTargetBase(eSafe, Info()->eOrderID))
        return false;
    const bool bNoPlace = IsHeldByOther(eNext) && IsInBase(eNext);  // the one ahead has the right to it
    const bool bLate = IsLongBetweenBases(LongestStand);
    if (!bNoPlace && !bLate &&
        (IsMyFastThanBall(eNext, eNext, Dir::Front, ReturnToSafe) || pState->IsCatchErrorOfFirster()))
        return false;
    SetAnimToCombackBaseOfNormal(eSafe, Stop::None);
    return true;
}
bool KXActionRunner::IsLongBetweenBases(float fSecond) const {  // and a fielder has the ball
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall && pBall->IsAttach() && m_iCurFixedTic > Single::Timer()->GetFixedTicToSec(fSecond) &&
           GetBaseToSafeOfGameState() == BASE_NONE;
}
bool KXActionRunner::CheckSharedBase() {
    const eBASE eIn = GetInBase(), eSafe = m_eBaseOfSafe();
    if (eIn != BASE_NONE) return TagOutIfHeldByOther(eIn);
    // He may have stopped on his way to either. The batter can't go back.
    return TagOutIfHeldByOther(m_eBaseOfDest()) || (eSafe != BASE_HOME && TagOutIfHeldByOther(eSafe));
}
void KXActionRunner::OnFixedUpdateToLying(int) {
    if (!CheckExceptionToActive()) return;
    // The other client may have dropped out before it said that he is safe.
    if (Single::GameStep()->IsSinglePvPStep()) CheckIdleToSafeBase(false);
    // He stopped short of a base that another runner held, and who may have left it since.
    if (GetInBase() == BASE_NONE) TagOutAfterLongStand(m_eBaseOfDest());
    else TagOutIfHeldByOther(m_eBaseOfDest());
}
bool KXActionRunner::TagOutIfHeldByOther(eBASE eBase) {
    return eBase != BASE_NONE && IsHeldByOther(eBase) && TagOutAfterLongStand(eBase);
}
bool KXActionRunner::TagOutAfterLongStand(eBASE eBase) {
    constexpr float LongestStand = 3;  // seconds
    if (!IsLongBetweenBases(LongestStand)) return false;
    KXActionDefender* pHolder = Single::Engine()->GetCurrentBall()->GetAttachAction();
    if (pHolder) pHolder->RuleTagOut(Info()->eOrderID, eBase);
    return pHolder != nullptr;
}
bool KXActionRunner::CheckIdleToFlyOutOfBaseComback() {
    const KXGameState* pState = Single::GameState();
    const eBASE eMain = m_eBaseOfMainSafe();
    if (!CheckExceptionToCheckAI(AI::FlyTurn) || pState->Is3Out() || !IsBaseTo123(eMain) || m_bPossibleTagUp ||
        IsInBase(eMain))
        return false;
    if (!IsFlyOut() && (!pState->IsFlyCatchMan() || Single::Judge()->m_bIsCatchError ||
                        pState->IsCatchErrorOfFirster() || pState->Is2Out() || !KXCoach::IsTagUpReady(this)))
        return false;
    SetAnimToCombackBaseOfNormal(eMain, Stop::None);
    return true;
}

// ---- running: back, and on again

bool KXActionRunner::CheckRunToTurnBackOfMain() {
    const KXGameState* pState = Single::GameState();
    const eBASE eMain = m_eBaseOfMainSafe();
    if (!GetAutoAction() || !CheckExceptionToCheckAI(AI::FlyTurn) || !IsStateToRunning() || IsBackRun() ||
        !IsBaseTo123(eMain) || m_bPossibleTagUp)
        return false;
    if (!IsFlyOut()) {
        if (!pState->IsFlyCatchMan() || pState->Is2Out()) return false;
        if (IsMyFastThanBall(eMain, m_eBaseOfSafe(), Dir::Back, TurnToMain) || pState->IsCatchErrorOfFirster())
            return false;
    }
    return SetAnimToTurn(eMain);
}
bool KXActionRunner::CheckRunToTurnBackOfSafe(bool bNextBaseCheck, bool bBackBaseCheck) {
    constexpr float MostOfTheWay = 0.6f;
    const KXGameState* pState = Single::GameState();
    const eBASE eSafe = m_eBaseOfSafe();
    const eEnterOrder eSelf = Info()->eOrderID;
    if (!GetAutoAction() || !CheckExceptionToCheckAI(AI::Turn) || !IsStateToRunning() || IsBackRun() ||
        !IsBaseTo123(eSafe))
        return false;
    if (IsForced(eSafe) || pState->IsWhoRunnerOfTargetBase(eSafe, eSelf)) return false;
    const eBASE eNext = KXHardKXT::GetNextBase(eSafe);
    if (!bNextBaseCheck || !pState->IsFrontRunnerOfTargetBase(eNext, eSelf)) {
        const KXBall* pBall = Single::Engine()->GetCurrentBall();
        if (IsMyFastThanBall(eNext, eNext, Dir::Front, TurnToSafe) || GetDistRatioToRunner() >= MostOfTheWay ||
            IsSameSafeBaseToDefenderPosition(pBall))
            return false;
        const bool bFlies = pBall && pBall->IsStates({eBallState::HitToFly, eBallState::ErrorCatch});
        if (bFlies && GetTicToRunner(eNext, Pace::Normal, Stop::Normal) <
                          GetTicToBallOfState(GetPosToBase(eNext), TurnToSafe_Next))
            return false;
        if (bBackBaseCheck) {
            const int iBall = GetTicToBallOfState(GetPosToBase(eSafe), TurnToSafe_Back);
            if (iBall < GetTicToRunner(eSafe, Pace::Normal, Stop::Normal) + MarginTics(30)) return false;
        }
    }
    return SetAnimToTurn(eSafe);
}
bool KXActionRunner::CheckRunToAdvance() {
    const KXGameState* pState = Single::GameState();
    if (!CheckExceptionToCheckAI(AI::Advance) || !IsStateToRunning() || IsFrontRun() || IsFlyOut() ||
        pState->IsFlyCatchMan())
        return false;
    const eBASE eNext = KXHardKXT::GetNextBase(m_eBaseOfDest());
    return !pState->IsFrontRunnerOfTargetBase(eNext, Info()->eOrderID) &&
           IsMyFastThanBall(eNext, eNext, Dir::Front, ForwardAgain) && SetAnimToTurn(eNext);
}

// ---- running: one base more, or fewer

bool KXActionRunner::CheckRunToAddAdvance() {
    constexpr float Near = 15;  // metres: from here on he takes the curve at once
    const KXGameState* pState = Single::GameState();
    const eBASE eDest = m_eBaseOfDest();
    if (!IsAICheck(AI::AddAdvance) || !IsStateToRunning() || IsBackRun() || !IsBaseTo123(eDest)) return false;
    if (KXHardKXT::IsTutorialMode() || !GetAutoAction() || IsFlyOut() || pState->IsFlyCatchMan()) return false;
    if (IsBallInHand(Single::Engine()->GetCurrentBall()) || KXHardKXT::GetBaseDist(eDest, m_eBaseOfSafe()) > 1)
        return false;
    const eBASE eNext = KXHardKXT::GetNextBase(eDest);
    if (pState->IsWhoRunnerOfTargetBase(eNext, Info()->eOrderID) || (IsStopCheck() && IsLineRunner(eDest)))
        return false;
    if (!IsMyFastThanBall(eNext, m_eBaseOfNext(), Dir::Front, AddBase)) return false;
    SetAnimToRun(GetRPToAddAdvance(eNext, GetDistToBase(eDest) < Near));
    return true;
}
bool KXActionRunner::CheckRunToStopAdvance() {
    const eBASE eDest = m_eBaseOfDest(), eNext = m_eBaseOfNext();
    if (!IsAICheck(AI::AddAdvance) || !IsStateToRunning() || IsBackRun() || eDest == BASE_NONE || eDest == eNext)
        return false;
    if (!Single::GameState()->IsFrontRunnerOfTargetBase(eDest, Info()->eOrderID) &&
        IsMyFastThanBall(eDest, eNext, Dir::Front, StopShort))
        return false;
    m_iCheckBallState = -1;
    SetAnimToRun(GetRPToAddAdvance(eNext, true));
    return true;
}

// ---- what he sees

bool KXActionRunner::CheckRunToStealHitPlay() const {
    const KXGameState* pState = Single::GameState();
    return Single::Engine()->GetCurrentBall() && (IsFlyOut() || (pState->IsFlyCatchMan() && !pState->Is2Out()));
}
bool KXActionRunner::IsFullCountRun() const {
    const KXGameState* pState = Single::GameState();
    if (IsStealBase() || pState->IsPullBase()) return true;
    if (m_eBaseOfMainSafe() == BASE_1) return !pState->IsMainSafeToBase2() || !pState->IsMainSafeToBase3();
    return m_eBaseOfMainSafe() == BASE_2 && pState->IsMainSafeToBase1() && !pState->IsMainSafeToBase3();
}
bool KXActionRunner::IsSameSafeBaseToDefenderPosition(const KXBall* pBall) const {
    const KXActor* pHolder = pBall ? pBall->GetAttachActor() : nullptr;
    return pHolder && IsInBase(m_eBaseOfSafe(), pHolder);
}
