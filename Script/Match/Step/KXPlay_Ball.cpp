/*
 * Shows the ball in play: steals, pick-offs, loose balls, hits, fouls and home runs. The common
 * steps run the play, while these overrides choose cameras, switch the HUD and the skill effects,
 * and decide when the actors set off. Several steps act in two stages: InitialStep sets the scene,
 * and a later event, a skill's end or a timer starts the actors. The three no-doubt home runs are
 * chains of named timer events, which their FinalStep deletes by the same names, so a scene that
 * is cut short leaves no event behind.
 */
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXPlay.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

namespace {
// The angle is in degrees and has a sign: the foul step takes its absolute value, and the third
// home run scene reads below -25 as left and above 25 as right.
float AngleToBound() {
    return KXPhysicsKXT::GetAngleToPosition(Axis::Forward,
                                            Single::Engine()->GetCurrentBall()->HitFlyInfo().DecisionBoundPos(), true);
}
}  // namespace

// ---- steals and pick-offs

void KXPlay_StealPlay::InitialStep() {
    StopSkillEfect();
    CheckRunSkillEffect({eEffectActive::Activate_Run, eEffectActive::Always});
    // Second base has its own pair of cameras; third and home share the other main one. A runner
    // going for third gets StealPlay2 with StealPlayMini2, one going for home gets StealPlay2 and
    // no small picture.
    const bool isSecond = Single::GameState()->GetGoalBaseOfFirstRunner() == eBASE::BASE_2;
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    if (catcher && catcher->Info()->IsGunSlingerActivated()) {
        SetCamera(isSecond ? eCameraStep::Skill_Tavish_StealPlay1 : eCameraStep::Skill_Tavish_StealPlay2);
    } else {
        SetCamera(isSecond ? eCameraStep::StealPlay1 : eCameraStep::StealPlay2);
    }
    if (Single::GameState()->GetGoalBaseOfFirstRunner() != eBASE::BASE_HOME)
        Single::Camera()->SetOnOffMiniCamera(true, isSecond ? eSmallCameraStep::StealPlayMini1
                                                            : eSmallCameraStep::StealPlayMini2);
    KXStep_StealPlay::InitialStep();
    SetHUD(true);
}
void KXPlay_StealPlay::FinalStep() {
    if (HasMadeOut()) Single::GameState()->WriteSuperLeguePoint(eWriteRecordToBatter::Out, nullptr);
    // Done without asking whether the small picture was on, so a steal of home, which had none,
    // passes here too.
    Single::Camera()->SetOnOffMiniCamera(false, eSmallCameraStep::StealPlayMini1);
    KXStep_StealPlay::FinalStep();
}

// The actors normally start at once. A pitcher whose skill checks the base by itself goes first,
// and the actors are started by the callback at the end of that skill.
void KXPlay_CheckPlay::InitialStep() {
    StopSkillEfect();
    Single::GameState()->SpendLongLead();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher || !pitcher->Info()->IsAutoCheckSkill()) return CtrlActorsToStart();
    Ctrl(P::ActivePitcherSkill, KXActorCtrlArgs(Call<&KXPlay_CheckPlay::OnActionEventToEndSkill>(this)));
}
void KXPlay_CheckPlay::OnActionEventToEndSkill() { CtrlActorsToStart(); }
// A steal takes precedence over the pitcher's state. In a state other than the three holds the
// camera is left as it is.
void KXPlay_CheckPlay::SetCamera() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (Single::Judge()->m_bIsSteal) {
        // Qualified, because the SetCamera without arguments in this class hides the inherited
        // ones that take a camera step.
        KXBaseGameStep::SetCamera(eCameraStep::CheckPlay);
    } else if (pitcher) {
        switch (pitcher->GetStateToPitcher()) {
        case eStateToPitcher::Holdrun1B: KXBaseGameStep::SetCamera(eCameraStep::CheckBase1); break;
        case eStateToPitcher::Holdrun2B: KXBaseGameStep::SetCamera(eCameraStep::CheckBase2); break;
        case eStateToPitcher::Holdrun3B: KXBaseGameStep::SetCamera(eCameraStep::CheckBase3); break;
        default: break;
        }
    }
}
void KXPlay_CheckPlay::FinalStep() {
    Ctrl(D::PvPAIJudgeDecision);
    KXStep_CheckPlay::FinalStep();
}

// ---- loose balls

void KXPlay_ErrorPlay::InitialStep() {
    SetCamera(eCameraStep::ErrorPlay, BallObject());
    KXStep_ErrorPlay::InitialStep();
    SetHUD(true);
}
void KXPlay_ErrorPlay::FinalStep() {
    Ctrl(D::PvPAIJudgeDecision);
    KXStep_ErrorPlay::FinalStep();
}
void KXPlay_DeadBallPlay::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToFourBallPlay());
    KXStep_DeadBallPlay::InitialStep();
}
void KXPlay_GroundRuleDouble::InitialStep() {
    StopSkillEfect();
    KXStep_GroundRuleDouble::InitialStep();
}
// The steal, error, hit and foul steps above switch the HUD on and do not switch it off in their
// own FinalStep; it goes off here.
void KXPlay_InPlayEnd::FinalStep() { SetHUD(false); }

// ---- hits

void KXPlay_HitsPlay::InitialStep() {
    // The step keeps this as a member, so what it gathered during an earlier hit has to be wiped
    // before the new one.
    m_closePlay = {};
    KXStep_HitsPlay::InitialStep();
    SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
}
void KXPlay_HitsPlay::FrameMove(int callCount) {
    // The close play looks at the ball before the common step gets its turn in the same frame.
    // Without a ball it is skipped, but the step still runs.
    if (KXBall* ball = Ball()) m_closePlay.FrameMove(*ball);
    KXStep_HitsPlay::FrameMove(callCount);
}
void KXPlay_HitsPlay::OnEventToStartHitPlay() {
    // The swing delay counts towards the 0.4 seconds: a delay of 0.15 leaves 0.25 to wait, and one
    // of 0.5 changes the camera without a wait. Only the camera is held back; the actors and the
    // HUD start right away.
    WaitInStep(std::max(0.0f, 0.4f - KXHardKXT::GetSwingDelay()), [] {
        // Asked again when the wait is over, since the ball may be gone by then.
        if (!BallObject()) return;
        SetCamera(GetHitsPlayCamera(), BallObject());
    });
    CtrlActorsToStart();
    SetHUD(true);
}

// ---- fouls

void KXPlay_FoulPlay::ReadyStep() {
    KXStep_FoulPlay::ReadyStep();
    // With None, OnEventToStartFoulPlay does nothing until InitialStep has chosen the action.
    m_eFoulAction = eFoulAction::None;
}
KXStep_FoulPlay::eFoulAction KXPlay_FoulPlay::GetFoulAction() {
    // A real PvP match keeps to the normal foul and leaves out the scenes by the stands.
    return Single::GameStep()->IsRealPvPStep() ? eFoulAction::Normal : GetFoulActionToStands();
}
void KXPlay_FoulPlay::InitialStep() {
    StopSkillEfect();
    CheckSkillEffect({eEffectActive::Activate_Run});
    CheckDefenderSkillEffect(eEffectActive::Activate_DefendHit);
    KXStep_FoulPlay::InitialStep();
    Single::Engine()->GetTeamToAttack()->Info()->SetHotZoneSwing(false);
    m_eFoulAction = GetFoulAction();
    // The scenes by the stands skip the flight: the ball is sent its decision event at once, and
    // neither the slow effect nor the later start of the actors applies.
    if (m_eFoulAction != eFoulAction::Normal) {
        SetCameraToFoul();
        Ball()->SendBallEvent(eBallEvent::BoundToDecision);
        return;
    }
    constexpr float AtTheLine = 45.3f;     // degrees off the centre line: all hold their breath
    constexpr float BeforeBounce = 0.23f;  // seconds
    // A foul line lies 45 degrees off the centre, so this takes in balls that bounce fair or
    // barely foul, on either side. A bounce after 1.5 seconds starts the slow effect at 1.27; one
    // that comes within 0.23 seconds starts it without a wait. IsFlyCatchMan rules the effect out.
    if (std::abs(AngleToBound()) < AtTheLine && !Single::GameState()->IsFlyCatchMan()) {
        const float secondsToBounce = static_cast<float>(Ball()->HitFlyInfo().DecisionBoundTic()) * Clock::TickLength;
        WaitInStep(std::max(0.0f, secondsToBounce - BeforeBounce), [] { Single::Timer()->StartSlowEffect(); });
    }
    SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
}
// The two scenes by the stands have fixed cameras, while the normal foul follows the ball. None
// and other actions leave the camera alone.
void KXPlay_FoulPlay::SetCameraToFoul() {
    switch (m_eFoulAction) {
    case eFoulAction::OutGroundFrontLeft: SetCamera(eCameraStep::Foul_OutGroundFrontLeft); break;
    case eFoulAction::OutGroundFrontRight: SetCamera(eCameraStep::Foul_OutGroundFrontRight); break;
    case eFoulAction::Normal: SetCamera(GetFoulCamera(), BallObject()); break;
    default: break;
    }
}
void KXPlay_FoulPlay::OnEventToStartFoulPlay() {
    if (m_eFoulAction != eFoulAction::Normal) return;
    CtrlActorsToNormalFoul();
    SetCameraToFoul();
    SetHUD(true);
}
void KXPlay_FoulPlay::FinalStep() {
    // Ends the fielders' effect that InitialStep switched on with the same value.
    StopDefenderSkillEffect(eEffectActive::Activate_DefendHit);
    // The slow effect may still be running here. HitSimul keeps the game speed it has set, but the
    // call below is made for it as well.
    if (!Single::GameStep()->IsStepType(eGameStepType::HitSimul)) Single::Timer()->SetGameSpeed(1);
    Single::Timer()->RealSetGameSpeed();
    KXStep_FoulPlay::FinalStep();
    Ctrl(D::PvPAIJudgeDecision);
}

// ---- home runs

void KXPlay_HomeRunNormal::InitialStep() {
    StopSkillEfect();
    KXStep_HomeRunNormal::InitialStep();
    SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
}
// The camera needs the ball, but the actors and the HUD start without it too.
void KXPlay_HomeRunNormal::OnEventToStartHomerunPlay() {
    if (BallObject()) {
        SetCamera(eCameraStep::HomeRunPlay, BallObject());
    }
    if (Single::Engine()->IsAttackToUser()) Announce(eMatchMoment::OwnHomeRun);
    CtrlActorsToStart();
    SetHUD(true);
}
void KXPlay_HomeRunNormal::FinalStep() {
    KXStep_HomeRunNormal::FinalStep();
    SetHUD(false);
}

// Shared opening of the three scenes; they call it before they freeze the players or set their
// timers.
void KXPlay_HomeRunNodoubt::InitialStep() {
    KXStep_HomeRunNodoubt::InitialStep();
    if (Single::Engine()->IsAttackToUser()) Announce(eMatchMoment::OwnHomeRun);
}
void KXPlay_HomeRunNodoubt::FinalStep() {
    KXStep_HomeRunNodoubt::FinalStep();
    HoldPlayers(false);  // the match may have left the scene in its middle
}
void KXPlay_HomeRunNodoubt::HoldPlayers(bool held) {
    Single::Engine()->PauseToTeam(held);
    Single::Engine()->PauseToJudge(held);
}
// Holds both the players and the umpires, hides the ball and stops the batter in his swing, if
// there is one. Unfreeze has to follow before the flight is shown, for the ball stays hidden until
// then.
void KXPlay_HomeRunNodoubt::Freeze() {
    HoldPlayers(true);
    Ball()->SetActive(false);
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false)) hitter->SetStopToSwingHits();
}
void KXPlay_HomeRunNodoubt::Unfreeze() {
    HoldPlayers(false);
    Ball()->SetActive(true);
}
void KXPlay_HomeRunNodoubt::CtrlJudgeToPlay() {
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
}
void KXPlay_HomeRunNodoubt::CtrlCatcherToSad() {
    Ctrl(C::ToggleOn);
    Ctrl(C::SadCatchPitchBall, KXActorCtrlArgs(0.0f));
}

namespace {
// Names under which the timer events are added and deleted. Scene serves both the second and the
// third home run, and each deletes it in its own FinalStep.
constexpr std::string_view Scene = "HomeRunNodoubt_Start", SceneStop = "HomeRunNodoubt_Stop",
                           SceneDelay = "HomeRunNodoubt_Daley", SceneEnd = "HomeRunNodoubt_End",
                           SceneFly = "HomeRunNodoubt_FlyCamera", SceneActor = "HomeRunNodoubt_Actor";
void DelTimeEvents(std::initializer_list<std::string_view> list) {
    for (std::string_view id : list) Single::Timer()->DelTimeEvent(id);
}
}  // namespace

void KXPlay_HomeRunNodoubt1::InitialStep() {
    KXPlay_HomeRunNodoubt::InitialStep();
    Freeze();
    Announce(eMatchMoment::HomeRunFrozen);
    // Both times count from here, not from one another: the ball flies after 0.5 seconds, and the
    // look at the batter comes after 1.5. With the default swing delay of 1.5 the runners set off
    // about 3 seconds into the scene.
    Single::Timer()->AddTimeEvent(SceneStop, Call<&KXPlay_HomeRunNodoubt1::OnTimeEventToStop>(this), 0.5f);
    Single::Timer()->AddTimeEvent(SceneDelay, Call<&KXPlay_HomeRunNodoubt1::OnTimeEventToDelay>(this), 1.5f);
    // The catcher and the chief umpire are out of the picture during the effect;
    // OnTimeEventToDelay brings them back.
    Ctrl(C::ToggleOff);
    CtrlToJudge({eJudge::Chief}, J::ToggleOff);
    CtrlToJudge({eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
    SetCamera(eCameraStep::HomeRun_Nodoubt_1);
}
void KXPlay_HomeRunNodoubt1::OnTimeEventToStop() {
    Unfreeze();
    Announce(eMatchMoment::HomeRunFlies);
    SetCamera(eCameraStep::HomeRun_Nodoubt_1_Back);
}
void KXPlay_HomeRunNodoubt1::OnTimeEventToDelay() {
    SetCameraToLookHitter();
    SetTimeEventToDelaySwing(m_fSwingDelay);
    CtrlCatcherToSad();
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Chief}, J::IdleToStand);
}
void KXPlay_HomeRunNodoubt1::FinalStep() {
    KXPlay_HomeRunNodoubt::FinalStep();
    // An event that outlived the step would unfreeze the players or turn the camera in the middle
    // of the next one.
    DelTimeEvents({SceneStop, SceneDelay});
}

void KXPlay_HomeRunNodoubt2::InitialStep() {
    KXPlay_HomeRunNodoubt::InitialStep();
    Single::Timer()->AddTimeEvent(Scene, Call<&KXPlay_HomeRunNodoubt2::NextStep>(this), 0.5f);
    SetCamera(IsBattingLeft() ? eCameraStep::HomeRun_Nodoubt_2_1_Left : eCameraStep::HomeRun_Nodoubt_2_1_Right);
    // The count has to start at 0 for NextStep to begin with its first stage; the step may have
    // run before.
    m_iReplayCount = 0;
}
// Called by the timer and by the end of a replay, and goes one stage further each time: the swing
// from in front, then from behind, then the flight. Calls after the third do nothing.
void KXPlay_HomeRunNodoubt2::NextStep() {
    KXFrameReplayKXT* replay = KXFrameReplayKXT::Instance();
    switch (m_iReplayCount++) {
    case 0:
        // The recording is closed before it is played back.
        replay->StopRecord();
        replay->SetPlay(true, Call<&KXPlay_HomeRunNodoubt2::OnReplayEventToEndPlay>(this));
        // The catcher and the chief umpire are left out of the replay, because the orders at the
        // end of this method move them live.
        if (const KXActor* catcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER))
            replay->SetIgnoreToActor(catcher->m_pInfo->PlayerSeq, true);
        replay->SetIgnoreToJudge(eJudge::Chief, true);
        SetCamera(IsBattingLeft() ? eCameraStep::HomeRun_Nodoubt_2_2_Left : eCameraStep::HomeRun_Nodoubt_2_2_Right);
        break;
    case 1:
        if (replay->IsPlayMode()) replay->StopPlayMode();
        // Replayed shows the recording again and goes on when it ends. Live sets a timer as long
        // as the recording, so the last stage comes after about the same time: a recording of 2
        // seconds gives a timer of 2 seconds.
        if (m_eBackView == eBackView::Replayed) {
            replay->SetPlay(true, Call<&KXPlay_HomeRunNodoubt2::OnReplayEventToEndPlay>(this));
        } else {
            Single::Timer()->AddTimeEvent(SceneEnd, Call<&KXPlay_HomeRunNodoubt2::NextStep>(this),
                                          Single::Timer()->GetSecToFixedTic(replay->GetRecordTic()));
        }
        SetCameraToLookHitter();
        break;
    case 2:
        if (replay->IsPlayMode()) replay->StopPlayMode();
        SetTimeEventToDelaySwing(m_fSwingDelay);
        Announce(eMatchMoment::HomeRunFlies);
        CtrlCatcherToSad();
        CtrlJudgeToPlay();
        // Returns past the common orders below, which would put the catcher back to idle right
        // after his sad gesture.
        return;
    default: return;
    }
    Ctrl({C::ToggleOn, C::CatchPitchBallIdle});
    CtrlJudgeToPlay();
}
void KXPlay_HomeRunNodoubt2::FinalStep() {
    KXPlay_HomeRunNodoubt::FinalStep();
    // The match may leave in the middle of a replay, which would otherwise go on into the next
    // step.
    if (KXFrameReplayKXT::Instance()->IsPlayMode()) KXFrameReplayKXT::Instance()->StopPlayMode();
    DelTimeEvents({Scene, SceneEnd});
}

void KXPlay_HomeRunNodoubt3::InitialStep() {
    KXPlay_HomeRunNodoubt::InitialStep();
    Freeze();
    // The freeze lasts 0.8 seconds. The two events set at its end make the camera follow the ball
    // 1.8 seconds into the scene and start the actors at 2.8.
    Single::Timer()->AddTimeEvent(Scene, Call<&KXPlay_HomeRunNodoubt3::OnTimeEventToStart>(this), 0.8f);
    SetCamera(IsBattingLeft() ? eCameraStep::HomeRun_Nodoubt_3_Left : eCameraStep::HomeRun_Nodoubt_3_Right);
    Ctrl(C::ToggleOff);
    CtrlToJudge({eJudge::Chief}, J::ToggleOff);
}
void KXPlay_HomeRunNodoubt3::OnTimeEventToStart() {
    Unfreeze();
    Announce(eMatchMoment::HomeRunFlies);
    const float angle = AngleToBound();
    // A ball at -30 degrees gets the left camera and one at 10 the middle one; exactly 25 still
    // counts as middle.
    SetCamera(angle < -25  ? eCameraStep::HomeRun_Nodoubt_3_UpLeft
              : angle > 25 ? eCameraStep::HomeRun_Nodoubt_3_UpRight
                           : eCameraStep::HomeRun_Nodoubt_3_Up,
              BallObject());
    // Calls the virtual FollowBall when the time comes, so a derived scene can show something else
    // from this point on.
    Single::Timer()->AddTimeEvent(SceneFly, Callback<>(this, SceneFly, [this] { FollowBall(); }), 1);
    Single::Timer()->AddTimeEvent(SceneActor, Callback<>(this, SceneActor, [] { CtrlActors(); }), 2);
}
void KXPlay_HomeRunNodoubt3::FinalStep() {
    KXPlay_HomeRunNodoubt::FinalStep();
    DelTimeEvents({Scene, SceneFly, SceneActor});
}

void KXPlay_HomeRunAction::InitialStep() {
    StopSkillEfect();
    KXStep_HomeRunAction::InitialStep();
}
// The camera follows the batter himself, so it is changed only if he is there; the same holds at
// home plate. In between, OnActionStepToPitcher uses a view that needs no actor.
void KXPlay_HomeRunAction::OnActionStepToBase1() {
    KXStep_HomeRunAction::OnActionStepToBase1();
    if (KXActor* hitter = Single::Engine()->GetActorToNowHitter(false))
        SetCamera(eCameraStep::DeadBallPlay, hitter->Body());
}
void KXPlay_HomeRunAction::OnActionStepToPitcher() {
    KXStep_HomeRunAction::OnActionStepToPitcher();
    SetCamera(eCameraStep::StealPlay);
}
void KXPlay_HomeRunAction::OnActionStepToBaseHome() {
    KXStep_HomeRunAction::OnActionStepToBaseHome();
    if (KXActor* hitter = Single::Engine()->GetActorToNowHitter(false))
        SetCamera(eCameraStep::DeadBallPlay, hitter->Body());
}
