#include "Script/Match/Step/KXBaseGameStep.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

void KXBaseGameStep::MoveTo(eGameStep eStep) { Single::GameStep()->MoveTo(eStep); }
void KXBaseGameStep::DirectMoveTo(eGameStep eStep) { Single::GameStep()->ChangeStepToDirect(eStep); }

// ---- the current ball

KXBall* KXBaseGameStep::Ball() { return Single::Engine()->GetCurrentBall(); }
SceneObject* KXBaseGameStep::BallObject() { return Ball() ? Ball()->Object() : nullptr; }
void KXBaseGameStep::InitBallState() {
    if (!Ball()) return;
    Ball()->Initialize();
    Ball()->SetActive(false);
}

// ---- commands

void KXBaseGameStep::CtrlExecute(eActorType eType, int iCommand, const KXActorCtrlArgs* pArgs) {
    Single::ActorCtrl()->Execute(eType, iCommand, pArgs);
}
void KXBaseGameStep::CtrlToDefender(eCtrlToDefender eCommand, std::initializer_list<eDefensePosition> listPass) {
    Ctrl(eCommand, KXActorCtrlArgs(listPass));
}
void KXBaseGameStep::CtrlToJudge(std::initializer_list<eJudge> listJudge, eCtrlToJudge eCommand) {
    for (eJudge e : listJudge) Single::Judge()->JudgeActionControl(e, eCommand);
}
void KXBaseGameStep::CtrlToAllJudge(eCtrlToJudge eCommand) {
    CtrlToJudge({eJudge::Chief, eJudge::Base1, eJudge::Base2, eJudge::Base3}, eCommand);
}

// ---- waits

void KXBaseGameStep::CreateSkip(std::string_view strID, Callback<> pHandler, bool bSkipPanel, float fTimer) {
    if (Single::Hard()->IsSkip) {
        fTimer = 0.5f;
    }
    Callback<> pOnce(this, strID, [strID, pHandler] {
        DeleteSkip(strID);
        pHandler();
    });
    if (bSkipPanel) Single::GameStep()->m_cSkip.AddEvent(pOnce);
    if (fTimer != 0) Single::Timer()->AddTimeEvent(strID, pOnce, fTimer);
}
void KXBaseGameStep::DeleteSkip(std::string_view strID) {
    Single::GameStep()->m_cSkip.ClearEvent();
    Single::Timer()->DelTimeEvent(strID);
}
bool KXBaseGameStep::IsCreateSkip(std::string_view strID) { return Single::Timer()->IsTimeEvent(strID); }

int KXBaseGameStep::GetVisit() { return Single::GameStep() ? Single::GameStep()->GetVisit() : -1; }
void KXBaseGameStep::WaitInStep(float fDelay, std::function<void()> pAction) {
    Single::Coroutine()->WaitMatch({this, "WaitInStep", InThisVisit(std::move(pAction))}, fDelay);
}

// ---- what is seen

void KXBaseGameStep::SetCamera(eCameraStep eStep, SceneObject* pTarget) { Single::Camera()->SetCamera(eStep, pTarget); }
void KXBaseGameStep::SetCameraToNewPitcher() {
    if (const KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
        SetCamera(pPitcher->Info()->IsThrowingLeft() ? eCameraStep::EnterPitcher_LeftHander
                                                     : eCameraStep::EnterPitcher_RightHander);
}
void KXBaseGameStep::SetCameraToNewHitter() {
    SetCamera(IsBattingLeft() ? eCameraStep::EnterHitter_LeftHander : eCameraStep::EnterHitter_RightHander);
}
bool KXBaseGameStep::IsBattingLeft() {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    return pHitter && pHitter->IsLeftHand();
}
bool KXBaseGameStep::IsDugoutLeft() { return Single::Engine()->GetTeamToDefense()->GetPosToDougOut().x < 0; }
void KXBaseGameStep::ShowDecision(eDecisionUnit eUnit, float fTime, KXActor* pActor, float fDistance) {
    KXUIDecisionEvent event;
    event.eUnit = eUnit;
    event.m_fShowTime = fTime;
    event.m_pActor = pActor;
    event.m_fFlyDistance = fDistance;
    EventManager::Instance().TriggerEvent(event);
}
void KXBaseGameStep::ShowUIToFlyDist() {
    constexpr float Seconds = 10;
    const KXBall* pBall = Ball();
    if (!pBall || pBall->GetBoundCount() > 0 || !pBall->IsStates({eBallState::HitToFly, eBallState::ErrorCatch}))
        return;
    ShowDecision(eDecisionUnit::FlyDist, Seconds, nullptr,
                 Distance(pBall->GetPosition(), Single::HardValue()->v_StrikeCenter));
}
void KXBaseGameStep::Announce(eMatchMoment eMoment) {
    OnMatchMomentEvent event;
    event.eMoment = eMoment;
    EventManager::Instance().TriggerEvent(event);
}
void KXBaseGameStep::SetHUD(bool bOn) {
    Ctrl(bOn ? eCtrlToRunner::EnableHUD : eCtrlToRunner::DisableHUD);
    Ctrl(bOn ? eCtrlToPitcher::EnableHUD : eCtrlToPitcher::DisableHUD);
    Ctrl(bOn ? eCtrlToDefender::EnableHUD : eCtrlToDefender::DisableHUD);
}
void KXBaseGameStep::DisableAllHUD() {
    SetHUD(false);
    Ctrl(eCtrlToHitter::DisableHUD);
}
void KXBaseGameStep::StartSpectatorAnimation() { Single::GameData()->Stadium()->StartSpectatorAnimation(); }
void KXBaseGameStep::StopSpectatorAnimation() { Single::GameData()->Stadium()->StopSpectatorAnimation(); }

// ---- skills

namespace {
KXAction* Hitter() { return Single::Engine()->GetActionToNowHitter(false); }
KXAction* Pitcher() { return Single::Engine()->GetActionToPitcher(); }
void Check(KXAction* pAction, eEffectActive eActive) {
    if (pAction) pAction->CheckSkillEffect(eActive, false);
}
void Stop(KXAction* pAction) {
    if (pAction) pAction->StopSkillEffect();
}
}  // namespace

void KXBaseGameStep::CheckSkillEffect(std::initializer_list<eEffectActive> list) {
    for (eEffectActive e : list) {
        Check(Hitter(), e);
        Check(Pitcher(), e);
    }
}
void KXBaseGameStep::CheckSkillEffectCatcher(std::initializer_list<eEffectActive> list) {
    for (eEffectActive e : list) Check(Single::Engine()->GetActionToCatcher(), e);
}
void KXBaseGameStep::CheckRunSkillEffect(std::initializer_list<eEffectActive> list) {
    KXUtil::ForEachToRunner([list](KXActionHitter* pRunner) {
        for (eEffectActive e : list) Check(pRunner, e);
    });
}
void KXBaseGameStep::CheckDefenderSkillEffect(eEffectActive eActive) {
    KXUtil::ForEachToDefender([eActive](KXActionDefender* pDefender) { Check(pDefender, eActive); });
}
void KXBaseGameStep::StopHitterSkillEffect() { Stop(Hitter()); }
void KXBaseGameStep::StopPitcherSkillEffect() { Stop(Pitcher()); }
void KXBaseGameStep::StopCurrentActorSkillEffect() {
    StopHitterSkillEffect();
    StopPitcherSkillEffect();
}
void KXBaseGameStep::StopSkillEfect() {
    StopCurrentActorSkillEffect();
    KXUtil::ForEachToRunner([](KXActionHitter* pRunner) { Stop(pRunner); });
    KXUtil::ForEachToDefender([](KXActionDefender* pDefender) { Stop(pDefender); });
}
void KXBaseGameStep::StopDefenderSkillEffect(eEffectActive eActive) {
    KXUtil::ForEachToDefender([eActive](KXActionDefender* pDefender) { pDefender->StopSkillEffect(eActive); });
}
