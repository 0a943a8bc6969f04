// The plays in which the ball is live. Each advances the match's objects, but not its steps, until it is over.
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Simulation/SimulOrders.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eGameStep;
using namespace SimulOrders;

namespace {

constexpr int Budget = 1001;  // updates of one play

KXBall& Ball() { return *Single::Judge()->GetCurrentBall(); }

// Players and umpire ask the step manager which play is on. While this lives, it names the simulated one.
class PlayScope {
public:
    explicit PlayScope(eGameStep play) : m_driveStep(Single::GameStep()->NameCurrentStep(play)) {}
    ~PlayScope() { Single::GameStep()->NameCurrentStep(m_driveStep); }
    PlayScope(const PlayScope&) = delete;

private:
    const eGameStep m_driveStep;
};

void LogNoEnd(eGameStep play) {
    const auto word = [](bool value) { return value ? "True" : "False"; };
    const std::string_view situation = play == CheckPlay                      ? "견제상황에서"
                                       : play == ErrorPlay                    ? "실투 상황에서"
                                       : play == HitsPlay || play == FoulPlay ? "타격상황에서"
                                                                              : "도루상황에서";
    const KXGameState& state = *Single::GameState();
    std::string line = Format("Skip {0} 종료가 안됨!! Out : {1} Run : {2} BallAttach : {3}", situation,
                              state.m_iOutCount, word(state.IsRunningRunner()), word(Ball().IsAttach()));
    if (StepSet{ErrorPlay, HitsPlay, FoulPlay}.Has(play)) line += " 공상황 : " + NameOf(Ball().GetDecision());
    LogError(line);
}

}  // namespace

void KXSimulator::EngineUpdate() {
    Single::Timer()->FrameMove();
    Single::GameState()->FrameMove();
    Single::Engine()->TeamUser()->FrameMove();
    Single::Engine()->TeamOpponent()->FrameMove();
    Single::Judge()->FrameMove();
}

bool KXSimulator::PlayUntil(eGameStep play, const std::function<bool()>& isOver) {
    for (int i = 0; i < Budget; ++i) {
        EngineUpdate();
        if (isOver()) return true;
    }
    LogNoEnd(play);
    return false;
}

void KXSimulator::ClearField() {
    Send({D::StopDefense, D::SkipToStandReadyPositioning});
    Send({R::CancelStealBase, R::StopAutoRunning, R::SkipToSafeBase});
}

// ---- the pick-off

void KXSimulator::PlayOfCheckBase() {
    const PlayScope scope(CheckPlay);
    Send({D::StartCheckDefense});
    Send({R::EndCheckSteal});
    Send(P::CheckToBase, KXActorCtrlArgs(Call<&KXSimulator::OnActionEventToStartCheckPitch>(this)));
    PlayUntil(CheckPlay, [] { return Single::GameState()->CheckToEndCheckPlay(); });
    Send({P::StopCheckBase});
    ClearField();
}

void KXSimulator::OnActionEventToStartCheckPitch() { Send({R::StealPlay, R::CheckPlay, R::StartAutoRunning}); }

// ---- the steal: the runners go with the next pitch, and race the catcher's throw unless that pitch decides otherwise

eGameStep KXSimulator::PlayOfSteal() {
    KXJudge& judge = *Single::Judge();
    Initialize();
    Send({P::SimulToInitPitchInfo});
    Send({H::InitBattingValue});
    SimulationOfPitchBall();
    Send({H::HitTiming});
    if (CheckToDeadBall()) return DeadBallPlay;
    if (const eGameStep play = GetNextStepToHitDecision(SimulationOfHit()); play != None || judge.m_bIsFoul)
        return play;
    if (const eGameStep call = GetNextStepToPitchDecision(GetPitchDecision()); call != None) return call;

    {
        const PlayScope scope(Pitching);
        KXActionPitcher& pitcher = *GetActionToPitcher();
        InitToHitInfo();  // the swing has been judged
        Send({R::StopAutoRunning, R::EndCheckSteal, R::StealPlay});
        SendToAllButPitcher(D::BasicPositioning);
        Send({D::StartPitchToStealDefense});
        pitcher.SetAnimToStand();
        const int windUp = pitcher.GetMaxFrame(static_cast<int>(KXActionPitcher::GetStateToPitchA(true)));
        for (int i = 0; i < Single::Timer()->GetFixedTicToAnimFrame(windUp); ++i) EngineUpdate();
        Ball().SetActive(true);
        Ball().ReadyToPitch(*pitcher.m_pPitchInfo.m_pBasePitchInfo);
        Ball().SetPitch(*pitcher.m_pPitchInfo.m_pBasePitchInfo);
        Send({C::StartCatch});
        PlayUntil(Pitching, [] { return !Ball().IsPitchBall(); });
        Send({C::CatchPitchBall});
    }
    const PlayScope scope(StealPlay);
    Send({D::StartStealDefense});
    Send({R::CombackBaseToNormal, R::StartAutoRunning});
    PlayUntil(StealPlay, [] { return Single::GameState()->CheckToEndStealPlay(); });
    Single::GameState()->FrameMoveToSteal();  // credits the base that was reached in the last update
    ClearField();
    return None;
}

// ---- batted balls

void KXSimulator::LaunchHit() const {
    GetActionToHitter()->m_pHitInfo = Contact();  // runners and fielders read the flight from the batter
    Ball().SetActive(true);
    Ball().SetHitToNoSimul(Contact(), *Contact()->m_pSimulInfo);
    Send({D::StartHitsDefense});
    Send({C::DefenseIdle});
}

bool KXSimulator::PlayOfHits() {
    const PlayScope scope(HitsPlay);
    const KXJudge& judge = *Single::Judge();
    LaunchHit();
    Send({R::RegeditRunnerToHitter, R::CancelStealRecoard, R::StartAutoRunning});
    for (int i = Single::Timer()->GetFixedTicToSec(KXHardKXT::GetSwingDelay()); i > 0; --i) EngineUpdate();
    Send({R::HitsToRunning});
    const bool hasEnded =
        PlayUntil(HitsPlay, [&] { return judge.m_bIsGroundRuleDouble || Single::GameState()->CheckToEndHitsPlay(); });
    if (judge.m_bIsGroundRuleDouble) Send({R::GroundRuleDouble});
    ClearField();
    return hasEnded;
}

bool KXSimulator::PlayOfFoul() {
    const PlayScope scope(FoulPlay);
    KXJudge& judge = *Single::Judge();
    LaunchHit();
    Send({R::CancelStealRecoard, R::FoulToRunnerRunning, R::FoulToHitterRunning, R::StartAutoRunning});
    const bool hasEnded = PlayUntil(FoulPlay, [&] { return judge.m_bIsFlyOut || Ball().IsBounceBall(true); });
    if (!judge.m_bIsFlyOut) judge.SetFoulBall(GetActionToHitter()->Info()->eOrderID);
    Send({D::StopDefense, D::SkipToStandReadyPositioning});
    Send({R::StopAutoRunning, R::ClearFlowAction, R::SkipToMainSafeBase});
    return hasEnded;
}

// ---- the pitch that gets past the catcher

void KXSimulator::PlayOfErrorPitch() {
    const PlayScope scope(ErrorPlay);
    KXJudge& judge = *Single::Judge();
    Ball().SetActive(true);
    Ball().ChangeState(eBallState::Pitch);
    Ball().SetMoveToPitchFrame(Ball().PitchInfo().GetPastLastFrame());
    Ball().FlyPastPlate();
    Ball().SimulationToPitchFly();
    Send({D::StartErrorDefense});
    if (judge.m_bIsNotOut) {
        Send({R::RegeditRunnerToHitter, R::HitsToRunning});
    } else {
        judge.CheckBallCount();
    }
    Send({R::CancelStealRecoard, R::StartAutoRunning});
    PlayUntil(ErrorPlay, [] { return Single::GameState()->CheckToEndErrorPlay(); });
    ClearField();
}
