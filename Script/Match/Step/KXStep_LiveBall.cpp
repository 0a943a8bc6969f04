#include "Script/Match/Step/KXStep_LiveBall.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

void KXStep_LiveBall::ReadyStep() {
    m_iOutCount = Single::GameState()->m_iOutCount;
    m_bIsBallDead = false;
}
bool KXStep_LiveBall::HasMadeOut() const { return Single::GameState()->m_iOutCount > m_iOutCount; }
bool KXStep_LiveBall::IsThrownIntoSeats() { return Ball() && Ball()->IsThrownIntoSeats(); }

void KXStep_LiveBall::FrameMove(int) {
    if (Single::GameState()->IsEndGameOfPlaying()) {
        GoOn(eGameStep::EndInning);
    } else if (IsThrownIntoSeats()) {
        // The runners get their bases in this tick, and the play ends in the next: who comes home by it still scores.
        if (std::exchange(m_bIsBallDead, true)) OnEventToEndHitPlay();
        else if (!Single::GameStep()->IsCurrentStep(eGameStep::FoulPlay)) Ctrl(R::DeadBall);
    } else if (IsEndPending()) {
        if (CheckCancelEndPlay()) CancelEnd();
    } else if (CheckToEndPlay()) {
        CreateSkip(m_strEndSkip, Call<&KXStep_LiveBall::OnEventToEndHitPlay>(this), false, GetSecondsToEnd());
    }
}

bool KXStep_LiveBall::CheckCancelEndPlay() {
    return !Single::GameState()->Is3Out() && Single::GameState()->IsRunningRunner();
}

void KXStep_LiveBall::CtrlActorsAfterCount() {
    if (Single::Judge()->m_bIsFourBall) {
        Ctrl({R::RegeditRunnerToHitter, R::PushingToAcceptSteal, R::StartAutoRunning, R::PushingToHitter});
    } else {
        Ctrl(H::SideHitArea);
        Ctrl(R::StartAutoRunning);
    }
}
