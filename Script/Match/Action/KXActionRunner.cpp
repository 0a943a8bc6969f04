// The runner's states, what he does while he stands, and how his records begin anew.
#include "Script/Match/Action/KXActionRunner.h"

#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/Network/Messages/Peer.h"

void KXActionRunner::ChangeToState(eStateToRunner state, float fadeValue) {
    if (KXSkill* skill = Info()->GetSkillObject()) state = skill->ExchangeActionBySkill(Info(), state);
    KXAction::ChangeToState(static_cast<int>(state), fadeValue);
}

// ---- standing

void KXActionRunner::SetAnimToStandIdle() { ChangeToState(KXUtil::RandomTrue(0.5f) ? Stand_Idle1 : Stand_Idle2, 0); }
void KXActionRunner::SetAnimStopToStandIdle() {
    SetRunInfo(GetRPToStop(m_eBaseOfDest()));
    SetAnimToStandIdle();
}
void KXActionRunner::CheckAnimToStandIdle() {
    if (IsStateToLead()) SetAnimToStandIdle();
}

void KXActionRunner::OnFixedUpdateToStandIdle(int) {
    m_fSpeed(0);
    if (!CheckExceptionToActive()) return;
    CheckIdleToTagUp();
    CheckIdleToSafeBase(false);
    CheckAutoRunAI();
    if (IsStateToSlidingStand() || IsFoul() || IsHomeRun()) return;
    if (CheckIdleToAdvance() || CheckIdleToSafeBaseComback() || CheckSharedBase()) return;
    CheckIdleToFlyOutOfBaseComback();
}

bool KXActionRunner::IsFoul() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->IsDecision(eDecisionToHit::Foul);
}
bool KXActionRunner::IsHomeRun() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && (ball->IsDecision(eDecisionToHit::HomeRun) || ball->IsDecision(eDecisionToHit::NodoubtHomeRun));
}
bool KXActionRunner::IsActiveRunner() const { return Single::GameState()->IsRunner(Info()->eOrderID); }
bool KXActionRunner::CheckExceptionToActive() const {
    return !m_bStopPlay && !Single::GameState()->Is3Out() && IsActiveRunner();
}
bool KXActionRunner::IsLineRunner(eBASE base) const {
    const eEnterOrder runnerID = Single::GameState()->GetPlayerToLineBase(base);
    return runnerID != eEnterOrder::NONE && runnerID != Info()->eOrderID;
}
bool KXActionRunner::IsSafeRunner(eBASE base) const {
    const eEnterOrder runnerID = Single::GameState()->GetPlayerToSafeBase(base);
    return runnerID != eEnterOrder::NONE && runnerID != Info()->eOrderID;
}

// ---- tag-ups that another client must know of

void KXActionRunner::ReadyPossibleTagUp() {
    if (!m_bPossibleTagUp && IsSnedPvPSync()) {
        Tcp::PVP::C2C_PossibleTagUp packet;
        packet.iSeqId = Info()->PlayerSeq;
        Send(packet);
    }
    m_bPossibleTagUp = true;
}
bool KXActionRunner::IsSnedPvPSync() {
    using enum eGameStep;
    const KXGameStepManager* steps = Single::GameStep();
    return steps->IsSinglePvPStep() || (steps->IsRealPvPStep() && Single::GameState()->m_bIsUserAttacker &&
                                        steps->IsCurrentStep({HitsPlay, StealPlay, ErrorPlay}));
}

// ---- beginning anew

void KXActionRunner::InitRunnerActionInfo() {
    m_pRunInfo.Initialize();
    m_pBaseInfo.Initialize();
    InitRunnerToMainSafeBase();
    m_dicAICheckType.fill(false);
    m_bTryTurn = true;
    for (KXEvent<EventRunnerParam>* event : {&EventToSafe, &EventToLeave, &EventToAdd, &EventToDel}) event->Clear();
    RemoveFlowAction();
}
void KXActionRunner::InitRunnerToMainSafeBase() {
    Actor->m_fRunnerRevision = 0;
    Actor->ResetMovementXRotate();
    m_fDecreaseSpeedAtRunning = 0;
    m_bPossibleTagUp = m_bFuzzRun = m_b2OutRun = m_bStopPlay = m_bStealHitplay = false;
    m_bFirstAdvance = true;
    InitRunnerToSafeBase();
}
void KXActionRunner::InitRunnerToSafeBase() {
    m_bIsLineToTurn = m_bRun = false;
    m_iCheckBallState = -1;
}

// ---- not called by the game itself

namespace {
constexpr float DiveWindow = 1.5f;  // times the way of a slide
}
bool KXActionRunner::IsTrySliding() const {
    constexpr float TooLate = 2;  // metres
    return IsStateToRunning() && (IsAdvanceRun() || IsTurn() || IsStealRun()) &&
           m_eRunType() != eRunnerTypeToRun::Slow &&
           CheckToMoveStop(m_vTarget(), m_eRunType(), eRunnerTypeToStop::SlidingHead, DiveWindow) &&
           GetDistToTarget(m_vTarget()) > TooLate;
}
bool KXActionRunner::IsRunStop() const {
    return IsStateToRunning() && (IsAdvanceRun() || IsTurn() || IsStealRun()) &&
           !CheckToMoveStop(m_vTarget(), m_eRunType(), eRunnerTypeToStop::SlidingHead, DiveWindow);
}
void KXActionRunner::RunnerOut(eBASE base) {
    KXUIDecisionEvent event;
    event.eUnit = eDecisionUnit::Out;
    event.m_fShowTime = 1;
    EventManager::Instance().TriggerEvent(event);
    Single::Judge()->OutRunner(Info()->eOrderID, eDefensePosition::NONE, base, eOutType::None);
}
bool KXActionRunner::FlowActionToDeltaTimeTo05s(int) { return FlowActionToCheckTimmer(0.5f); }
int KXActionRunner::GetTicToStop(eRunnerTypeToStop stopType) const {
    return IsStateToStopping() ? GetTicToLeft() : GetTicToStopType(stopType);
}
int KXActionRunner::GetTicToDefThrowOf(eDefensePosition defenderPosition, Vec3 pos) {
    KXActionDefender* defender = Single::Engine()->GetActionToDefender(defenderPosition);
    return defender ? ThrowChoice(*defender).GetTicToDefThrowOf(pos) : 0;
}
int KXActionRunner::GetTicToDefRunOf(eDefensePosition defenderPosition, Vec3 catchPos) {
    const KXActionDefender* defender = Single::Engine()->GetActionToDefender(defenderPosition);
    return defender ? defender->GetTicToMove(catchPos) : 0;
}
