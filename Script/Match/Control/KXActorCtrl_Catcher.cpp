#include "Script/Match/Control/KXActorCtrl_Catcher.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

KXActionCatcher* KXActorCtrl_Catcher::Catcher() { return Single::Engine()->GetActionToCatcher(); }
bool KXActorCtrl_Catcher::Run(int commandID, const KXActorCtrlArgs& args) {
    using T = KXActorCtrl_Catcher;
    using enum eCtrlToCatcher;
    static constexpr CommandRow<T, eCtrlToCatcher> Rows[] = {
        {ToggleCameraViewMode, &T::ToggleCameraViewMode},
        {ToggleOn, &T::ToggleOn},
        {ToggleOff, &T::ToggleOff},
        {EnterToNewHitter, &T::EnterToNewHitter},
        {Sign, &T::Sign},
        {ReadyToCatch, &T::ReadyToCatch},
        {EndReadyToCatch, &T::EndReadyToCatch},
        {CatchPitchBallIdle, &T::CatchPitchBallIdle},
        {StartCatch, &T::StartCatch},
        {StrikeOut, &T::Good},
        {StrikeOutChange, &T::StrikeOutChange},
        {CatchPitchBall, &T::CatchPitchBall},
        {ThrowToPitchingBall, &T::ThrowToPitchingBall},
        {DefenseIdle, &T::DefenseIdle},
        {SadCatchPitchBall, &T::SadCatchPitchBall},
        {IntentionFourBallReady, &T::IntentionFourBallReady},
        {IntentionFourBallCatch, &T::IntentionFourBallCatch},
        {PlayerChangeIdle, &T::PlayerChangeIdle},
    };
    static_assert(ListsAllUpTo(Rows, PlayerChangeIdle));
    return Catcher() && RunOf(this, Rows, commandID, args);
}

void KXActorCtrl_Catcher::ToggleCameraViewMode(const KXActorCtrlArgs& args) {
    if (Single::Camera()->IsHitterView()) {
        ToggleOff(args);
    } else {
        ToggleOn(args);
    }
}
void KXActorCtrl_Catcher::ToggleOn(const KXActorCtrlArgs&) {
    Catcher()->Actor->ToggleActor(eActorType::Catcher, false, true);
}
void KXActorCtrl_Catcher::ToggleOff(const KXActorCtrlArgs&) {
    Catcher()->Actor->ToggleActor(eActorType::Catcher, false);
}
void KXActorCtrl_Catcher::EnterToNewHitter(const KXActorCtrlArgs&) { Catcher()->SetAnimEnterHitter(); }
void KXActorCtrl_Catcher::Sign(const KXActorCtrlArgs& args) {
    Catcher()->SetPositionToDefault();
    Catcher()->SetStopDefendding();
    if (args.iValue == static_cast<int>(eGameStep::InPlayReady)) {
        Catcher()->SetAnimSignIdleReady(0);
    } else {
        Catcher()->SetAnimSignIdle(0);
    }
    int& suggested = Catcher()->Info()->SkillRecordInfo.nSkillStateValue;
    if (Catcher()->Info()->IsPitchSuggest() && suggested >= 0) suggested = -1;
}
void KXActorCtrl_Catcher::ReadyToCatch(const KXActorCtrlArgs&) { Catcher()->SetAnimPitchBallCatchReady(); }
void KXActorCtrl_Catcher::EndReadyToCatch(const KXActorCtrlArgs&) { Catcher()->StopReadyCatch(); }
void KXActorCtrl_Catcher::CatchPitchBallIdle(const KXActorCtrlArgs&) { Catcher()->SetAnimPitchBallCatchIdle(); }
void KXActorCtrl_Catcher::StartCatch(const KXActorCtrlArgs&) {
    if (Catcher()->IsActive()) Catcher()->SetAnimPitchBallCatchStart();
}
void KXActorCtrl_Catcher::Good(const KXActorCtrlArgs&) { Catcher()->SetAnimGood(); }
void KXActorCtrl_Catcher::StrikeOutChange(const KXActorCtrlArgs&) { Catcher()->SetAnimKKK(); }
void KXActorCtrl_Catcher::CatchPitchBall(const KXActorCtrlArgs&) { Catcher()->SetAnimToCatchOfPitchBall(); }
void KXActorCtrl_Catcher::SadCatchPitchBall(const KXActorCtrlArgs& args) {
    constexpr float UsualFade = 0.2f;
    Catcher()->SetAnimSadCatchPitchBall(args.fValue.value_or(UsualFade));
}
void KXActorCtrl_Catcher::PlayerChangeIdle(const KXActorCtrlArgs&) { Catcher()->GetAnimIdleToPlayerChange(); }

void KXActorCtrl_Catcher::DefenseIdle(const KXActorCtrlArgs&) {
    KXActionCatcher* catcher = Catcher();
    catcher->SetSelfAction(true);
    catcher->ToggleActor(eDefensePosition::CATCHER, true);
    catcher->SetAnimIdle(eDefenderAimToWait::CatcherStand);
    if (catcher->IsMyCatchFlyBall()) return;
    const Vec3 homePos{0.001f, 0.001f, 0.001f};  // zero would be no place
    catcher->SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::CoverToBase, homePos,
                                  Single::HardValue()->v_StrikeCenter.Flat(), 0, KXActionDefender::NoAngle);
}

// ---- the ball back to the pitcher

void KXActorCtrl_Catcher::ThrowToPitchingBall(const KXActorCtrlArgs&) {
    Catcher()->EventToEndThrowPitchingBall.Add(Call<&KXActorCtrl_Catcher::OnActionEventToEndThrowPitchingBall>(this));
    if (Catcher()->IsActive()) {
        Catcher()->SetAnimThrowToPitcher();
    } else {
        Catcher()->SetActionToThrowingOfPitcher(Single::HardValue()->v_StrikeCenter);
    }
}
void KXActorCtrl_Catcher::OnActionEventToEndThrowPitchingBall() {
    Single::Timer()->DelTimeEvent("StopToThrowPitch");
    Single::Timer()->AddTimeEvent("StopToThrowPitch", Call<&KXActorCtrl_Catcher::OnBallEventToThrowPitchingBall>(this),
                                  0.2f);
}
void KXActorCtrl_Catcher::OnBallEventToThrowPitchingBall() {
    if (Single::GameStep()->IsCurrentStep(eGameStep::ThrowPitchBall))
        GetCtrlArgs(static_cast<int>(eCtrlToCatcher::ThrowToPitchingBall)).pCallFunc();
}

// ---- a granted walk

void KXActorCtrl_Catcher::IntentionFourBallReady(const KXActorCtrlArgs&) {
    Catcher()->SetAnimIntentionFourBall(Call<&KXActorCtrl_Catcher::OnActionEventToReadyIntentionFourBall>(this));
}
void KXActorCtrl_Catcher::OnActionEventToReadyIntentionFourBall() {
    GetCtrlArgs(static_cast<int>(eCtrlToCatcher::IntentionFourBallReady)).pCallFunc();
}
void KXActorCtrl_Catcher::IntentionFourBallCatch(const KXActorCtrlArgs&) {
    Catcher()->SetAnimIntentionFourBallCatchBall();
}
