#include "Script/Match/Simulation/KXSimul_Drive.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Simulation/KXSimulTempRecord.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eGameStep;

namespace {

using S = eSimulStep;
constexpr S BatterEvent[] = {S::Excute_NewEnterHitter, S::Excute_InPlayReady, S::Check_ChangePitcher,
                             S::Check_ChangeHitter,    S::Check_ChangeRunner, S::Check_CheckBall,
                             S::PlayCheck_PitchAndHits};
constexpr std::span<const S> OneBall = std::span(BatterEvent).subspan(1);

// What carries out each event of a skipped match.
constexpr std::pair<eGameStep, S> Executions[] = {
    {FourBallPlay, S::Excute_FourBallPlay},   {StrikeOut, S::Excute_StrikeOut},
    {StrikeChange, S::Excute_StrikeChange},   {StealPlay, S::Excute_StealPlay},
    {CheckPlay, S::Excute_CheckPlay},         {ErrorPlay, S::Excute_ErrorPlay},
    {DeadBallPlay, S::Excute_DeadBallPlay},   {HitsPlay, S::Excute_HitsPlay},
    {HomeRunNormal, S::Excute_HomeRunPlay},   {HomeRunNodoubt1, S::Excute_HomeRunPlay},
    {HomeRunNodoubt2, S::Excute_HomeRunPlay}, {HomeRunNodoubt3, S::Excute_HomeRunPlay},
    {FoulPlay, S::Excute_FoulPlay},           {ChangePitcher, S::Excute_ChangePitcher},
    {ChangeHitter, S::Excute_ChangeHitter},   {ChangeRunner, S::Excute_ChangeRunner},
};

constexpr std::string_view PassWatch = "SimulationTimer", SidesWatch = "InningChangeEffect";

void SetSimulationCamera() {
    Single::Camera()->SetCamera(eCameraStep::SimulationView);
    Single::Camera()->SetStopTrace(false);
}

bool IsTakenOver() { return Single::GameState()->m_eIntrude == eIntrude::BtnIntrude; }

}  // namespace

void KXSimul_Simulation::InitialStep() {
    Single::Simulator()->SetNewEnterHitter(false);  // the steps before this one have brought him in
    Single::StrikeZone()->SetActiveToAll(false);
    Single::Timer()->RealSetGameSpeed();
}

void KXSimul_Simulation::FrameMove(int) {
    switch (Single::GameInfo()->m_eSimulMode) {
    case eSimulationMode::AllPlay: return MoveTo(SimulAllPlay);
    case eSimulationMode::AllSkip: return MoveTo(SimulAllSkip);
    case eSimulationMode::Highlight: return MoveTo(SimulHighlight);
    }
}

// ---- ball by ball

void KXSimul_SimulAllPlay::InitialStep() {
    constexpr float BeforeFirstBall = 0.5f;  // seconds
    SetSimulationCamera();
    Single::Sound()->CheckSoundMute();
    WaitInStep(BeforeFirstBall, [this] { Simulation(); });
}

void KXSimul_SimulAllPlay::FrameMove(int) {
    if (IsTakenOver()) MoveTo(CheckChangeMode);
}

void KXSimul_SimulAllPlay::Simulation() {
    constexpr float BetweenBalls = 0.2f;  // seconds
    if (IsTakenOver()) return;
    if (const eGameStep next = SimulationToOneBall(); next != None) return MoveTo(next);
    WaitInStep(BetweenBalls, [this] { Simulation(); });
}

eGameStep KXSimul_SimulAllPlay::SimulationToOneBall() {
    if (Single::GameState()->IsEndGameOfPlaying()) return EndInning;
    KXSimulTempRecord snapshot;
    snapshot.SetTempRecord();
    const eGameStep event = Single::Simulator()->Simulation(OneBall);
    if (event == None) return None;
    OnEvent(event);
    snapshot.RevertTempRecord();
    return event == CheckChangeMode ? CheckChangeMode : InPlayReady;
}

void KXSimul_SimulHighlight::OnEvent(eGameStep event) {
    if (CheckToHighlight(event)) Single::GameStep()->CreateGameStep(eStepFamily::Highlight);
}

bool KXSimul_SimulHighlight::CheckToHighlight(eGameStep event) {
    constexpr int LateInning = 9, CloseLead = 3, WithinReach = 6;
    const KXGameState& state = *Single::GameState();
    if (!state.m_bIsUserAttacker) {
        if (state.m_iInningCount < LateInning || state.GetDiffScore() > CloseLead || !state.IsWinToMyTeam())
            return false;
        return event == StrikeOut || event == StrikeChange || state.IsFlyCatchMan();
    }
    if (GameSteps::HomeRunFlight.Has(event)) return true;
    const bool mayScore = state.IsSafeRunner(eBASE::BASE_2) || state.IsSafeRunner(eBASE::BASE_3);
    if (event != HitsPlay || state.GetDiffScore() > WithinReach || !mayScore) return false;
    return state.Is2Out() || !(state.IsFlyCatchMan() && Single::Judge()->GetSimulBall()->IsInGroundToFirstBound());
}

// ---- event by event

void KXSimul_SimulAllSkip::InitialStep() {
    constexpr float Speed = 3;
    bIsDelay = bStop = false;
    SetSimulationCamera();
    Single::Timer()->SetGameSpeed(Speed);
    Single::Timer()->RealSetGameSpeed();
    Single::Simulator()->Initialize();
    Single::Sound()->SetSoundRefereeMute(true);
    Single::Sound()->AllStop();
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_Basic);
}

void KXSimul_SimulAllSkip::FinalStep() {
    Single::Timer()->SetGameSpeed(1);
    Single::Timer()->RealSetGameSpeed();
    Single::Sound()->CheckSoundMute();
}

void KXSimul_SimulAllSkip::FrameMove(int) {
    if (bStop) return;
    if (bIsDelay) {
        bIsDelay = !IsPauseOver();
        return;
    }
    Single::Timer()->RealSetGameSpeed(1);  // a pitch of three long ticks could neither be hit nor fielded
    SimulateEvent();
    Single::Timer()->RealSetGameSpeed();
}

// The pauses count ticks, not real time, so that a seed always gives the same match.
bool KXSimul_SimulAllSkip::IsPauseOver() {
    constexpr float ChangeOfSides = 0.8f;  // seconds
    KXTimerKXT& timer = *Single::Timer();
    if (timer.IsDeltaTic(SidesWatch) && !timer.IsLaterTic(SidesWatch, ToInt(ChangeOfSides / Clock::TickLength)))
        return false;
    timer.StopDeltaTic(SidesWatch);
    return true;
}

void KXSimul_SimulAllSkip::SimulateEvent() {
    constexpr float BeforeHandOver = 3, BeforeEnd = 1;  // seconds
    Single::Timer()->StartDeltaTime(PassWatch);
    const eGameStep event = Single::Simulator()->Simulation(BatterEvent);
    if (event == CheckChangeMode) return LeaveAfter(BeforeHandOver, CheckChangeMode);
    ExcuteEventStep(event);
    SimulationLog(event);
    Ball()->SetActive(false);
    bIsDelay = true;
    if (Single::GameState()->IsEndGameOfPlaying() || Single::GameState()->IsAllSkipEndGameOfEndInning())
        return LeaveAfter(BeforeEnd, EndGame);
    Single::Simulator()->Simulation(S::Excute_ChangeTurns);
}

void KXSimul_SimulAllSkip::LeaveAfter(float seconds, eGameStep next) {
    bStop = true;
    WaitInStep(seconds, [this, next] {
        if (next == EndGame) ++iGameCount;
        if (next == CheckChangeMode) Single::Sound()->AllStop();
        MoveTo(next);
    });
}

void KXSimul_SimulAllSkip::ExcuteEventStep(eGameStep event) {
    while (event != None) {  // a steal may end in another event
        const auto* row = std::ranges::find(Executions, event, &std::pair<eGameStep, S>::first);
        if (row == std::end(Executions)) return KXUtil::LogError("구현되지 않은 시뮬레이션 결과입니다.({0})", event);
        event = Single::Simulator()->Simulation(row->second);
    }
}

void KXSimul_SimulAllSkip::SimulationLog(eGameStep event) {
    const KXActor* batter = Single::Engine()->GetActorToNowHitter();
    if (!batter) return LogError("타자가 없다는데?? 어떻게 된일이지?? 어떻게 디버깅하지??");
    const float seconds = Single::Timer()->GetDeltaTimeToSecond(PassWatch);
    if (seconds > fMaxTimer) std::tie(eMaxStep, fMaxTimer) = std::pair(event, seconds);
    fAccTimer += seconds;
    const KXGameState& state = *Single::GameState();
    KXUtil::Log("{13} 시뮬결과!! {0}이닝 {1} : 아웃(<color=yellow>{2}</color>), 스트라이크(<color=yellow>{3}</color>), "
                "볼(<color=yellow>{4}</color>), 유저(<color=yellow>{5}</color>), 상대(<color=yellow>{6}</color>), "
                "타자(<color=yellow>{7}</color>), 결과(<color=yellow>{8}</color>), "
                "현재시간(<color=yellow>{9}sec</color>), 누적시간(<color=yellow>{10}sec</color>), "
                "최고시간(<color=yellow>{11}sec, {12}</color>)",
                state.m_iInningCount, state.m_eInning, state.m_iOutCount, state.m_iStrikeCount, state.m_iBallCount,
                state.GetTotalScoreToUser(), state.GetTotalScoreToOpponent(), batter->Info()->eOrderID, event, seconds,
                fAccTimer, fMaxTimer, eMaxStep, iGameCount);
}
