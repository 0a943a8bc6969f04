// The runner's states, what he does while he stands, and how his records begin anew.
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

using enum eStateToRunner;

void KXActionHitter::ChangeToState(eStateToRunner eState, float fFadeValue) {
    eRunnerState = eState;
    if (KXSkill* pSkill = Info()->GetSkillObject()) eState = pSkill->ExchangeActionBySkill(Info(), eState);
    KXAction::ChangeToState(static_cast<int>(eState), fFadeValue);
}

// ---- standing

void KXActionHitter::SetAnimToStandIdle() { ChangeToState(KXUtil::RandomTrue(0.5f) ? Stand_Idle1 : Stand_Idle2, 0); }
void KXActionHitter::SetAnimStopToStandIdle() {
    SetRunInfo(GetRPToStop(m_eBaseOfDest()));
    SetAnimToStandIdle();
}
void KXActionHitter::CheckAnimToStandIdle() {
    if (IsStateToLead()) SetAnimToStandIdle();
}

void KXActionHitter::OnFixedUpdateToStandIdle(int) {
    m_fSpeed(0);
    if (!CheckExceptionToActive()) return;
    CheckIdleToTagUp();
    CheckIdleToSafeBase(false);
    CheckAutoRunAI();
    if (IsStateToSlidingStand() || IsFoul() || IsHomeRun()) return;
    if (CheckIdleToAdvance() || CheckIdleToSafeBaseComback() || CheckSharedBase()) return;
    CheckIdleToFlyOutOfBaseComback();
}

bool KXActionHitter::IsActiveRunner() const { return Single::GameState()->IsRunner(Info()->eOrderID); }
bool KXActionHitter::CheckExceptionToActive() const {
    return !m_bStopPlay && !Single::GameState()->Is3Out() && IsActiveRunner();
}
bool KXActionHitter::IsLineRunner(eBASE eBase) const {
    const eEnterOrder eRunner = Single::GameState()->GetPlayerToLineBase(eBase);
    return eRunner != eEnterOrder::NONE && eRunner != Info()->eOrderID;
}
bool KXActionHitter::IsSafeRunner(eBASE eBase) const {
    const eEnterOrder eRunner = Single::GameState()->GetPlayerToSafeBase(eBase);
    return eRunner != eEnterOrder::NONE && eRunner != Info()->eOrderID;
}

// ---- tag-ups that another client must know of

void KXActionHitter::ReadyPossibleTagUp() {
    if (!m_bPossibleTagUp && IsSnedPvPSync()) {
        Tcp::PVP::C2C_PossibleTagUp packet;
        packet.iSeqId = Info()->PlayerSeq;
        Send(packet);
    }
    m_bPossibleTagUp = true;
}
bool KXActionHitter::IsSnedPvPSync() {
    using enum eGameStep;
    const KXGameStepManager* pStep = Single::GameStep();
    return pStep->IsSinglePvPStep() || (pStep->IsRealPvPStep() && Single::GameState()->m_bIsUserAttacker &&
                                        pStep->IsCurrentStep({HitsPlay, StealPlay, ErrorPlay}));
}

// ---- beginning anew

void KXActionHitter::InitRunnerActionInfo() {
    m_pRunInfo.Initialize();
    m_pBaseInfo.Initialize();
    InitRunnerToMainSafeBase();
    m_dicAICheckType.fill(false);
    m_iStopMotionFrame = 0;
    m_bContinuouslyRun = false;
    m_bTryTurn = true;
    m_fLeadLenRatio = 1;
    m_iCheckPlayCount = 0;
    m_bLeadDie = false;
    m_eMyFrontRunner = eEnterOrder::NONE;
    for (KXEvent* pEvent : {&EventToSafe, &EventToLeave, &EventToAdd, &EventToDel}) pEvent->Clear();
    RemoveFlowAction();
}
void KXActionHitter::InitRunnerToMainSafeBase() {
    Actor->m_fRunnerRevision = 0;
    Actor->ResetMovementXRotate();
    m_fDecreaseSpeedAtRunning = 0;
    m_bPossibleTagUp = m_bFuzzRun = m_b2OutRun = m_bStopPlay = m_bStealHitplay = false;
    m_bFirstAdvance = true;
    InitRunnerToSafeBase();
}
void KXActionHitter::InitRunnerToSafeBase() {
    m_bIsLineToTurn = m_bRun = false;
    m_iCheckBallState = -1;
}
void KXActionHitter::ResetCheckBallState() {
    m_iCheckBallState = -1;
    m_iCheckPlayCount = 0;
}
