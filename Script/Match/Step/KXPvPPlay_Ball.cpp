/*
 * Carries the plays after a pitch between two clients: walks, hits, steals, pick-offs, wild
 * pitches and fouls. The client that decides runs the base step's checks, and its GoOn sends the
 * end; the other skips them and moves on from NextStep. A hit ends in two stages, since the
 * batting client stays in the step until the fielding one has left it. Messages for walks, hits
 * and steals count only if role, current step and named step all fit, so a late one is dropped.
 */
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/RunnerPass.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXPvPPlay.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Network/Messages/Peer.h"

namespace PVP = Tcp::PVP;
using enum eGameStep;

namespace {

PVP::C2C_HitPlayEnd EndOfPlay(eGameStep next) {
    PVP::C2C_HitPlayEnd message;
    message.eNextStep = next;
    return message;
}

// Tells the other client again where each runner stands, in case its own runner has not come to rest there yet.
void ConfirmRunners() {
    for (eBASE base : {eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1}) {
        PVP::C2C_RenewDest standing;
        standing.iPass = RunnerPass::StandingSafe;
        standing.eNext = base;
        standing.eOrder = Single::GameState()->GetPlayerToSafeBase(base);
        // An empty base gives NONE and sends nothing: with runners on first and third, two
        // messages go out, third base first.
        if (standing.eOrder != eEnterOrder::NONE) Roles::SendAsBatter(standing);
    }
}

}  // namespace

// ---- a walk. Each client pushes the runners on and scores for itself.

void KXPvPPlay_FourBallPlay::OnTimeEventToNext() {
    KXPlay_FourBallPlay::OnTimeEventToNext();
    // The base call has to come first, because it may be what moves the match to EndInning. A walk
    // that leaves the inning running sends nothing.
    if (Roles::PeerBats() && Single::GameStep()->IsCurrentStep(EndInning)) Roles::SendAsFielder(EndOfPlay(EndInning));
}

void KXPvPPlay_FourBallPlay::NextStep(const PVP::C2C_HitPlayEnd& message) {
    // The handler runs the whole walk early instead of just moving on, so this client still pushes
    // its runners itself. If its own timer came first, the step has changed and the walk is not
    // counted twice.
    if (Roles::PeerFields() && Single::GameStep()->IsCurrentStep(FourBallPlay) && message.eNextStep == EndInning)
        OnTimeEventToNext();
}

// ---- a hit

float KXPvPPlay_HitsPlay::GetSecondsToStart() const {
    constexpr float BattersLag = 0.15f;  // the fielding client sees the swing later
    // A base wait of 1.0 s becomes 1.15 s on the batting client; on the fielding client, or
    // against the computer, it stays 1.0 s.
    return KXPlay_HitsPlay::GetSecondsToStart() + (Roles::PeerFields() ? BattersLag : 0);
}

void KXPvPPlay_HitsPlay::InitialStep() {
    // Left set from an earlier hit, this flag would make FrameMove leave at once for the old
    // m_sentStep.
    m_bIsExitStep = false;
    Single::Engine()->ReSetPvPDelay();
    KXPvPStep::InitialStep();
}

void KXPvPPlay_HitsPlay::FrameMove(int callCount) {
    if (m_bIsExitStep) {
        // Every call and run of this play has arrived once the fielding client has announced its next step.
        constexpr StepSet StillInPlay = GameSteps::Pitch | StepSet{HitsPlay};
        // The pitch steps count as still in play because the other client may lag behind the hit.
        // If it drops out, PeerFields turns false and the wait ends.
        if (!Roles::PeerFields() || !StillInPlay.Has(Single::GameStep()->m_eCurrentEnemyUserGameStep))
            MoveTo(m_sentStep);
    } else if (!Roles::PeerBats()) {
        KXPlay_HitsPlay::FrameMove(callCount);
    }
}

void KXPvPPlay_HitsPlay::GoOn(eGameStep step) {
    CancelEnd();
    // The runners go out ahead of the end, since the other client leaves the play on that message.
    if (step == InPlayEnd) ConfirmRunners();
    Roles::SendAsBatter(EndOfPlay(step));
    m_sentStep = step;
    m_bIsExitStep = true;
}

void KXPvPPlay_HitsPlay::NextStep(const PVP::C2C_HitPlayEnd& message) {
    constexpr StepSet Ends{InPlayEnd, GroundRuleDoublePlay, EndInning};
    if (!Roles::PeerBats() || !Single::GameStep()->IsCurrentStep(HitsPlay) || !Ends.Has(message.eNextStep)) return;
    if (message.eNextStep == InPlayEnd) InitBallState();
    DirectMoveTo(message.eNextStep);
}

void KXPvPPlay_HitsPlay::FinalStep() {
    Ctrl(D::PvPAIJudgeDecision);
    Single::Engine()->ResumeFromPeer();
    KXPlay_HitsPlay::FinalStep();
}

// ---- a steal

void KXPvPPlay_StealPlay::InitialStep() {
    KXPvPStep::InitialStep();
    if (!Roles::PeerFields()) return;
    PVP::C2C_RunPos message;
    KXUtil::ForEachToRunner(
        [&](KXActionHitter* runner) { message.listPos.Set(runner->Info()->PlayerSeq, runner->Actor->GetPosition()); });
    // Positions are keyed by player, so a runner between two bases can be matched too.
    Roles::SendAsBatter(message);
}

void KXPvPPlay_StealPlay::FrameMove(int callCount) {
    if (!Roles::PeerFields()) KXPlay_StealPlay::FrameMove(callCount);
}

void KXPvPPlay_StealPlay::GoOn(eGameStep step) {
    PVP::C2C_ChangeStepToDirect message;
    message.eStep = step;
    // Unlike a hit, a steal is left at once, without waiting for the other client.
    if (Roles::PeerBats()) Roles::SendAsFielder(message);
    MoveTo(step);
}

void KXPvPPlay_StealPlay::NextStep(const PVP::C2C_ChangeStepToDirect& message) {
    if (!Roles::PeerFields() || !Single::GameStep()->IsCurrentStep(StealPlay) ||
        !StepSet{InPlayEnd, EndInning}.Has(message.eStep))
        return;
    // This client has skipped the base step's frame checks, so a throw into the seats is ruled
    // dead here before the step ends.
    if (IsThrownIntoSeats()) Ctrl(R::DeadBall);
    DirectMoveTo(message.eStep);
}

void KXPvPPlay_StealPlay::FinalStep() {
    Ctrl(D::PvPAIJudgeDecision);
    Single::Engine()->ResumeFromPeer();
    KXPlay_StealPlay::FinalStep();
}

// ---- a pick-off or a wild pitch

template<class Step> void KXPvP_LoosePlay<Step>::FrameMove(int callCount) {
    // Once the match is decided, the fielding client stops waiting and lets the base step finish.
    if (!Roles::PeerBats() || Single::GameState()->IsEndGameOfPlaying()) return Step::FrameMove(callCount);
    if (!KXPvPMgr::Instance()->HasOpponentEndedPlay()) return;
    if (this->IsThrownIntoSeats()) this->Ctrl(R::DeadBall);
    this->InitBallState();
    // InPlayEnd serves for a third out too, as KXStep_InPlayEnd then turns to EndInning.
    this->GoOn(InPlayEnd);
}
// The template's body stands in this source file, so both forms have to be instantiated here.
template class KXPvP_LoosePlay<KXPlay_CheckPlay>;
template class KXPvP_LoosePlay<KXPlay_ErrorPlay>;

// ---- a foul. The fielding client ends it once the other has seen it too; the batting client waits for that.

void KXPvPPlay_FoulPlay::InitialStep() {
    m_hasEnded = bEnemyUserFoulEnd = false;
    KXPvPStep::InitialStep();
}

void KXPvPPlay_FoulPlay::FrameMove(int callCount) {
    if (!m_hasEnded) {
        // The batting client's own end and the other's message may come in either order; the match
        // moves on when both are there.
        KXPlay_FoulPlay::FrameMove(callCount);
    } else if (bEnemyUserFoulEnd || !Roles::PeerFields()) {
        MoveTo(InPlayEnd);
    }
}

bool KXPvPPlay_FoulPlay::CheckToEndPlay() {
    if (Roles::PeerBats() && Single::GameStep()->m_eCurrentEnemyUserGameStep != FoulPlay) return false;
    return KXPlay_FoulPlay::CheckToEndPlay();
}

void KXPvPPlay_FoulPlay::GoOn(eGameStep step) {
    if (step == InPlayEnd && Roles::PeerFields()) {
        // The batting client only notes its end here, and FrameMove makes the move. Any step other
        // than InPlayEnd is taken at once.
        m_hasEnded = true;
        return;
    }
    if (Roles::PeerBats()) Roles::SendAsFielder(PVP::C2C_FoulEnd());
    MoveTo(step);
}

void KXPvPPlay_FoulPlay::NextStep(const PVP::C2C_FoulEnd&) {
    // Only a flag is set, so a message that comes before this client's own foul is over does not
    // cut it short.
    bEnemyUserFoulEnd = true;
    Single::Engine()->ResumeFromPeer();
}
