#include "Script/Match/Step/KXBaseGameStep.h"

#include "Script/Data/Rules/HardValueTable.h"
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

void KXBaseGameStep::MoveTo(eGameStep step) { Single::GameStep()->MoveTo(step); }
void KXBaseGameStep::DirectMoveTo(eGameStep step) { Single::GameStep()->ChangeStepToDirect(step); }

// ---- the current ball

KXBall* KXBaseGameStep::Ball() { return Single::Engine()->GetCurrentBall(); }
SceneObject* KXBaseGameStep::BallObject() { return Ball() ? Ball()->Object() : nullptr; }
void KXBaseGameStep::InitBallState() {
    if (!Ball()) return;
    Ball()->Initialize();
    Ball()->SetActive(false);
}

// ---- commands

void KXBaseGameStep::CtrlExecute(eActorType type, int command, const KXActorCtrlArgs* args) {
    Single::ActorCtrl()->Execute(type, command, args);
}
void KXBaseGameStep::CtrlToDefender(eCtrlToDefender command, std::initializer_list<eDefensePosition> excepted) {
    Ctrl(command, KXActorCtrlArgs(excepted));
}
void KXBaseGameStep::CtrlToJudge(std::initializer_list<eJudge> judges, eCtrlToJudge command) {
    for (eJudge e : judges) Single::Judge()->JudgeActionControl(e, command);
}
void KXBaseGameStep::CtrlToAllJudge(eCtrlToJudge command) {
    CtrlToJudge({eJudge::Chief, eJudge::Base1, eJudge::Base2, eJudge::Base3}, command);
}

// ---- waits

void KXBaseGameStep::CreateSkip(std::string_view id, Callback<> handler, bool withPanel, float seconds) {
    if (Single::Hard()->IsSkip) {
        seconds = 0.5f;
    }
    Callback<> once(this, id, [id, handler] {
        DeleteSkip(id);
        handler();
    });
    if (withPanel) Single::GameStep()->m_cSkip.AddEvent(once);
    if (seconds != 0) Single::Timer()->AddTimeEvent(id, once, seconds);
}
void KXBaseGameStep::DeleteSkip(std::string_view id) {
    Single::GameStep()->m_cSkip.ClearEvent();
    Single::Timer()->DelTimeEvent(id);
}
bool KXBaseGameStep::IsCreateSkip(std::string_view id) { return Single::Timer()->IsTimeEvent(id); }

int KXBaseGameStep::GetVisit() { return Single::GameStep() ? Single::GameStep()->GetVisit() : -1; }
void KXBaseGameStep::WaitInStep(float delay, std::function<void()> action) {
    Single::Coroutine()->WaitMatch({this, "WaitInStep", InThisVisit(std::move(action))}, delay);
}

// ---- what is seen

void KXBaseGameStep::SetCamera(eCameraStep step, SceneObject* target) { Single::Camera()->SetCamera(step, target); }
void KXBaseGameStep::SetCameraToNewPitcher() {
    if (const KXActor* pitcher = Single::Engine()->GetActorToPitcher())
        SetCamera(pitcher->Info()->IsThrowingLeft() ? eCameraStep::EnterPitcher_LeftHander
                                                    : eCameraStep::EnterPitcher_RightHander);
}
void KXBaseGameStep::SetCameraToNewHitter() {
    SetCamera(IsBattingLeft() ? eCameraStep::EnterHitter_LeftHander : eCameraStep::EnterHitter_RightHander);
}
bool KXBaseGameStep::IsBattingLeft() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return hitter && hitter->IsLeftHand();
}
bool KXBaseGameStep::IsDugoutLeft() { return Single::Engine()->GetTeamToDefense()->GetPosToDougOut().x < 0; }
void KXBaseGameStep::ShowDecision(eDecisionUnit unit, float time, KXActor* actor, float distance) {
    KXUIDecisionEvent event;
    event.eUnit = unit;
    event.m_fShowTime = time;
    event.m_pActor = actor;
    event.m_fFlyDistance = distance;
    EventManager::Instance().TriggerEvent(event);
}
void KXBaseGameStep::ShowUIToFlyDist() {
    constexpr float Seconds = 10;
    const KXBall* ball = Ball();
    if (!ball || ball->GetBoundCount() > 0 || !ball->IsStates({eBallState::HitToFly, eBallState::ErrorCatch})) return;
    ShowDecision(eDecisionUnit::FlyDist, Seconds, nullptr,
                 Distance(ball->GetPosition(), Single::HardValue()->v_StrikeCenter));
}
void KXBaseGameStep::Announce(eMatchMoment moment) {
    OnMatchMomentEvent event;
    event.eMoment = moment;
    EventManager::Instance().TriggerEvent(event);
}
void KXBaseGameStep::SetHUD(bool on) {
    Ctrl(on ? eCtrlToRunner::EnableHUD : eCtrlToRunner::DisableHUD);
    Ctrl(on ? eCtrlToPitcher::EnableHUD : eCtrlToPitcher::DisableHUD);
    Ctrl(on ? eCtrlToDefender::EnableHUD : eCtrlToDefender::DisableHUD);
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
void Check(KXAction* action, eEffectActive trigger) {
    if (action) action->CheckSkillEffect(trigger, false);
}
void Stop(KXAction* action) {
    if (action) action->StopSkillEffect();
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
    KXUtil::ForEachToRunner([list](KXActionHitter* runner) {
        for (eEffectActive e : list) Check(runner, e);
    });
}
void KXBaseGameStep::CheckDefenderSkillEffect(eEffectActive trigger) {
    KXUtil::ForEachToDefender([trigger](KXActionDefender* defender) { Check(defender, trigger); });
}
void KXBaseGameStep::StopHitterSkillEffect() { Stop(Hitter()); }
void KXBaseGameStep::StopPitcherSkillEffect() { Stop(Pitcher()); }
void KXBaseGameStep::StopCurrentActorSkillEffect() {
    StopHitterSkillEffect();
    StopPitcherSkillEffect();
}
void KXBaseGameStep::StopSkillEfect() {
    StopCurrentActorSkillEffect();
    KXUtil::ForEachToRunner([](KXActionHitter* runner) { Stop(runner); });
    KXUtil::ForEachToDefender([](KXActionDefender* defender) { Stop(defender); });
}
void KXBaseGameStep::StopDefenderSkillEffect(eEffectActive trigger) {
    KXUtil::ForEachToDefender([trigger](KXActionDefender* defender) { defender->StopSkillEffect(trigger); });
}
