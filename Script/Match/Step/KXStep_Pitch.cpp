#include "Script/Match/Step/KXStep_Pitch.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

namespace {
// Between two counts of ticks that were tuned for 0.02 s.
int RandomTicks(int from, int to) {
    return KXTimerKXT::GetRevisionAbility(static_cast<float>(KXUtil::RandomRange(from, to)));
}
}  // namespace

bool KXStep_InPlay::CheckBase() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    return pitcher && pitcher->IsCheckBase();
}
void KXStep_InPlay::MoveOn(eGameStep chosen) {
    const eGameStep next = Single::GameState()->IsEndGameOfPlaying() ? EndInning : CheckBase() ? CheckPlay : chosen;
    if (next != None) MoveTo(next);
}

// ---- ready

void KXStep_InPlayReady::InitGameState() {
    Single::GameState()->InitToStartInPlay();
    Single::Engine()->SetIngameProductionSpeed(1);
}
void KXStep_InPlayReady::ReadyCatcherAndUmpires() {
    Ctrl(C::ToggleCameraViewMode);
    Ctrl(C::Sign, KXActorCtrlArgs(static_cast<int>(InPlayReady)));
    CtrlToAllJudge(J::IdleToBasicPos);
    CtrlToJudge({eJudge::Base2, eJudge::Chief}, J::ToggleCameraViewMode);
}
void KXStep_InPlayReady::InitialStep() {
    InitGameState();
    StopSkillEfect();
    CtrlToActors();
    if (!Single::GameState()->Is3Out()) Single::GameState()->SetLastBase();
    Single::Physics()->InitBones();
    CheckSkillEffect({eEffectActive::Activate, eEffectActive::Always});
    CheckRunSkillEffect({eEffectActive::Always});
    if (KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher())
        pitcher->CheckSkillEffect(eEffectActive::EnterPitcher);
    CheckDefenderSkillEffect(eEffectActive::Activate_Defend);
}
void KXStep_InPlayReady::FrameMove(int) {
    const KXGameState* state = Single::GameState();
    MoveTo(state->IsEndGameOfPlaying()        ? EndInning
           : state->GetActorToChangePitcher() ? ChangePitcher
           : state->GetActorToChangeHitter()  ? ChangeHitter
           : state->m_pChangeRunner           ? ChangeRunner
           : CheckBase()                      ? CheckPlay
                                              : SelectBallType);
}

// ---- which pitch

void KXStep_SelectBallType::ResetRapidSwing() { iSwingCheckTic = RandomTicks(15, 60); }
void KXStep_SelectBallType::InitialStep() {
    m_eNextStep = None;
    ResetRapidSwing();
    Ctrl(C::ReadyToCatch);
    Ctrl(P::SelectBallType, KXActorCtrlArgs(Call<&KXStep_SelectBallType::OnCtrlEventToSelectBallType>(this)));
}
void KXStep_SelectBallType::OnCtrlEventToSelectBallType(bool withGauge) {
    m_eNextStep = withGauge ? SelectBallSpeed : ShiftPlay;
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher || !pitcher->m_pInfo->IsAutoCheckSkill() || Roles::PeerFields()) return;
    for (eBASE base : {eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1}) {  // a runner who means to steal is checked first
        KXActionHitter* runner =
            Single::Engine()->GetActionToAttacker(Single::GameState()->GetPlayerToMainSafeBase(base));
        if (!runner || !runner->IsStealBase()) continue;
        Ctrl(P::SpecificCheckToBase, KXActorCtrlArgs(static_cast<int>(runner->m_eBaseOfSafe())));
        m_eNextStep = None;
        return;
    }
}
void KXStep_SelectBallType::FrameMove(int) { MoveOn(m_eNextStep); }
void KXStep_SelectBallType::HitterRapidSwing() {
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (Single::Engine()->IsAttackToUser() || !hitter) return;
    if (hitter->IsStateToSwing() || hitter->IsStateToBunt() || hitter->IsStateToHitterReady()) return;
    --iSwingCheckTic;
    const KXPlayerInfo* info = hitter->Info();
    if (info->CheckSkillCondition(eSkillCondition::LookingBuff)) return;
    if (!info->CheckSkillCondition(eSkillCondition::ReleaseSwing)) {
        if (iSwingCheckTic > 0) return;
        ResetRapidSwing();
        if (KXUtil::RandomTrue(0.5f)) hitter->SetAnimToRapidSwing(eDirectionNine::None);
    } else if (releaseRandom >= 1) {  // he holds the bat back, then lets go
        if (--releaseRandom > 0) return;
        hitter->SetAnimToRapidSwing(eDirectionNine::None);
        ResetRapidSwing();
    } else if (!hitter->IsStateToSwingReady() && iSwingCheckTic <= 0) {
        ResetRapidSwing();
        if (!KXUtil::RandomTrue(0.5f)) return;
        hitter->PressForReleaseHitter();
        releaseRandom = RandomTicks(40, 120);
    }
}

// ---- how hard

void KXStep_SelectBallSpeed::InitialStep() {
    Ctrl(P::SelectBallGauge, KXActorCtrlArgs(Call<&KXStep_SelectBallSpeed::OnCtrlEventToSelectPitchGauge>(this)));
}
void KXStep_SelectBallSpeed::OnCtrlEventToSelectPitchGauge() {
    if (Single::GameStep()->IsCurrentStep(SelectBallSpeed)) m_eNextStep = ShiftPlay;
}
void KXStep_SelectBallSpeed::FrameMove(int) {
    if (Single::GameStep()->IsSinglePvPStep() && Single::GameState()->m_bIsUserAttacker) Ctrl(P::EndCheckBase);
    MoveOn(m_eNextStep);
}
void KXStep_SelectBallSpeed::FinalStep() {
    m_eNextStep = None;
    Ctrl(C::EndReadyToCatch);
}

// ---- the fielders shift while pitcher and batter get ready

void KXStep_ShiftPlay::CtrlShift() { CtrlToDefender(D::ShiftPlay, {eDefensePosition::PITCHER}); }
bool KXStep_ShiftPlay::WaitReadyForPitching() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return (pitcher && pitcher->IsStateToWaitingForPitch()) || (hitter && hitter->IsStateToHitterReady());
}
void KXStep_ShiftPlay::FrameMove(int) {
    if (WaitReadyForPitching()) return;
    MoveTo(StartPitch);
    m_bIsExitStep = true;
}

// ---- the wind-up

void KXStep_StartPitch::InitialStep() {
    m_bIsExitStep = false;
    Ctrl({R::StopAutoRunning, R::EndCheckSteal, R::StealPlay, R::Advance2OutFull});
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false))
        hitter->Info()->SkillRecordInfo.bIncreaseFoulCount = false;
}
void KXStep_StartPitch::FrameMove(int) {
    if (m_bIsExitStep) return;
    Ctrl(P::EndCheckBase);
    const bool isSteal = Single::Judge()->m_bIsSteal;
    if (CheckBase() && (!isSteal || Single::GameStep()->IsSinglePvPStep())) {
        MoveTo(CheckPlay);
        return;
    }
    Ctrl(P::StartPitch);
    Ctrl(H::PitchingStart);
    Ctrl(C::EndReadyToCatch);
    Ctrl(H::CheckBuntAI);
    if (isSteal) Ctrl(D::StartPitchToStealDefense);
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (ball && ball->IsAttach()) {
        ball->AddEventFunc(eBallEvent::PitchToStart, Call<&KXStep_StartPitch::OnBallEventToPitching>(this));
    } else {
        MoveTo(Pitching);
    }
    m_bIsExitStep = true;
    DeleteSkip("StartPitch");
}
void KXStep_StartPitch::OnBallEventToPitching() { MoveTo(Pitching); }
void KXStep_StartPitch::FinalStep() {
    DeleteSkip("StartPitch");
    if (KXBall* ball = Single::Engine()->GetCurrentBall())
        ball->DelEventFunc(eBallEvent::PitchToStart, Call<&KXStep_StartPitch::OnBallEventToPitching>(this));
}

// ---- the ball is on its way

void KXStep_Pitching::InitialStep() {
    Ctrl(P::ReleasePitch);
    Ctrl(C::StartCatch);
    Ctrl({H::ReadyBatting, H::HitTiming});
}
void KXStep_Pitching::FrameMove(int) {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return;
    eGameStep next = None;
    switch (ball->GetState()) {
    case eBallState::HitToFly:
    case eBallState::ErrorCatch: next = CheckToFlyBall(); break;
    case eBallState::PitchFly: next = CheckToPitchFlyBall(); break;
    case eBallState::Attach: next = CatcherCatch; break;
    case eBallState::DeadBall: next = DeadBallPlay; break;
    default: break;
    }
    if (next == None) return;
    SetBeforePitchInfo();
    GoOn(next);
}
void KXStep_Pitching::SetBeforePitchInfo() {
    if (KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher()) pitcher->SetBeforePitchInfo();
}
eGameStep KXStep_Pitching::CheckToFlyBall() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball->IsHitDecision()) {
        LogError("헉!!! 공이 타구상태인데 판정이 없다고?? 공 클래스에 데이터 초기화 혹은 타격 시뮬레이션쪽 코드확인~");
        return None;
    }
    Ctrl(H::EndBatting);
    switch (ball->GetDecision()) {
    case eDecisionToHit::Hits: return HitsPlay;
    case eDecisionToHit::Foul: return FoulPlay;
    case eDecisionToHit::HomeRun:
    case eDecisionToHit::NodoubtHomeRun: {
        if (Single::Hard()->HomeAction() != None) return Single::Hard()->HomeAction();
        const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
        const HitData* data = hitter && hitter->m_pHitInfo ? hitter->m_pHitInfo->m_pHitData.get() : nullptr;
        if (data && data->m_bDistanceUp) return HomeRunNodoubt2;
        return KXUtil::RandomN(std::vector{HomeRunNodoubt1, HomeRunNodoubt3});
    }
    default: return None;
    }
}
bool KXStep_Pitching::IsAtCatcher() {
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    const Vec3 from = Ball()->GetBeforePosition();
    return catcher &&
           KXPhysicsKXT::RayCollisionToSphere(from - catcher->Actor->GetPosition(), from - Ball()->GetPosition(),
                                              KXHardKXT::GetHalfHeightToActor());
}
eGameStep KXStep_Pitching::CheckToPitchFlyBall() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if ((hitter && hitter->m_pHitterInfo.m_bIsDoHit) || !IsAtCatcher()) return None;
    CatchPitchBall();
    return Ball()->IsAttach() ? None : ErrorPlay;
}
void KXStep_Pitching::FinalStep() { Single::Engine()->SetIngameProductionSpeed(1); }

// ---- back to the pitcher

void KXStep_ThrowPitchBall::InitialStep() {
    Ctrl(C::ThrowToPitchingBall, KXActorCtrlArgs(Call<&KXStep_ThrowPitchBall::OnCtrlEventToThrowPitcher>(this)));
    CreateSkip("ThrowPitchBall", Call<&KXStep_ThrowPitchBall::OnEventToSkip>(this), true, 0);
}
void KXStep_ThrowPitchBall::OnCtrlEventToThrowPitcher() {
    Ctrl(P::CombackToMound, KXActorCtrlArgs(Call<&KXStep_ThrowPitchBall::OnCtrlEventToMound>(this)));
}
