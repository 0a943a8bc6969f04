/*
 * Takes a match over the relay from the meeting before a pitch to the call after the catch. The
 * meeting opens when m_ePvPComplateStep names it; then the pitch is chosen, wound up at
 * m_windUpTick and thrown. While the ball is unhit, the batting client runs the base steps and
 * sends each outcome with the judge's flags. The fielding client holds the ball at the catcher,
 * copies those flags into its own judge and only then moves, because the following steps read
 * them.
 */
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXPvPPlay.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Records/Play.h"

namespace PVP = Tcp::PVP;
using enum eGameStep;

namespace {

// Copies the flags as they stand, so later changes to the judge do not reach the message. NextStep
// takes strike, ball and not-out from here, but learns of a dead ball from the step.
PVP::pd_PitchResult ResultOf(const KXJudge& judge) {
    PVP::pd_PitchResult result;
    result.m_bIsStrike = judge.m_bIsStrike;
    result.m_bIsBall = judge.m_bIsBall;
    result.m_bIsFourBall = judge.m_bIsFourBall;
    result.m_bIsDeadBall = judge.m_bIsDeadBall;
    result.m_bIsFoul = judge.m_bIsFoul;
    result.m_bIsThreeBuntFoul = judge.m_bIsThreeBuntFoul;
    result.m_bIsKeepHitter = judge.m_bIsKeepHitter;
    result.m_bIsFlyOut = judge.m_bIsFlyOut;
    result.m_bIsForceOut = judge.m_bIsForceOut;
    result.m_bIsTagOut = judge.m_bIsTagOut;
    result.m_bIsStrikeOut = judge.m_bIsStrikeOut;
    result.m_bIsNotOut = judge.m_bIsNotOut;
    result.m_bIsRunnerOut = judge.m_bIsRunnerOut;
    return result;
}

// On the fielding client a pitch waits at the catcher until it is decided: one that nobody caught then goes on.
void ReleaseWildPitch(KXBall& ball, eGameStep step) {
    // A pitch that is still moving or has been hit is left alone, as is one that leads to any step
    // but ErrorPlay.
    if (step == ErrorPlay && ball.IsState(eBallState::PitchFly) && ball.IsStop()) ball.FlyPastPlate();
}
}  // namespace

// ---- the meeting

void KXPvPPlay_InPlayReady::InitialStep() {
    iReSendFriendlyCount = 0;
    Single::GameState()->m_bStealLong = false;
    KXPvPMgr::Instance()->ResetKeptPlays();
    // A tick left from an earlier pitch would already have passed, and the next wind-up would
    // begin too soon.
    KXPvPMgr::Instance()->m_windUpTick.reset();
    // If the other client has ended a pick-off before the throw, it would begin anew after the meeting, here alone.
    if (KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher()) pitcher->m_eCheckBase = eBASE::BASE_NONE;
    const eString waitsFor =
        Single::Engine()->IsAttackToUser() ? eString::Ingame_WatingPitcher : eString::Ingame_WatingHitter;
    KXPvPMgr::Instance()->Facts.SetPvPWait(true, Extensions::Get(waitsFor), ePvPWaitType::ReadyWait);

    KXPlay_InPlayReady::InitialStep();
    DisableAllHUD();  // the relay's record may have broken off a play
    if (Single::GameStep()->m_bPvPContinue) KXPvPMgr::Instance()->SendInplayReady();

    // Between two players the meeting itself is the wait, so frames may run at once. Otherwise a
    // timer sets the flag, after up to 2 seconds if IsFirstBall(0) holds and after 0.2 to 0.5
    // seconds if not.
    bFrameMove = Single::GameStep()->IsRealPvPStep();
    if (bFrameMove) return;
    const float seconds =
        Single::GameState()->IsFirstBall(0) ? KXUtil::RandomRange(0.0f, 2.0f) : KXUtil::RandomRange(0.2f, 0.5f);
    WaitInStep(seconds, [this] { bFrameMove = true; });
}

void KXPvPPlay_InPlayReady::FrameMove(int callCount) {
    // Both gates must open: first the completed meeting, then the computer's pause. Until the
    // first does, the base step gets no frames and only the opponent's absence is counted.
    if (Single::GameStep()->m_ePvPComplateStep != InPlayReady) return WaitForFriend();
    if (bFrameMove) KXPlay_InPlayReady::FrameMove(callCount);
}

void KXPvPPlay_InPlayReady::WaitForFriend() {
    constexpr int ClaimSeconds = 20;
    if (!Single::GameInfo()->FriendlyMode || !KXPvPMgr::Instance()->IsOpponentDelay()) return;
    // Ticks become seconds here. At 0.05 s a tick, for example, 200 ticks give 10 and false, and
    // 400 give 20 and true. Only InitialStep clears the count, so several absences in one meeting
    // add up.
    const int seconds = ToInt(static_cast<float>(++iReSendFriendlyCount) * Clock::TickLength);
    KXPvPMgr::Instance()->Facts.opponentAway = {seconds, seconds >= ClaimSeconds};
    KXPvPMgr::Instance()->Facts.opponentPing = 1;
}

void KXPvPPlay_InPlayReady::FinalStep() {
    KXPvPMgr::Instance()->Facts.SetPvPWait(false);
    KXPvPMgr::Instance()->Facts.opponentAway.reset();
    // Without this the next meeting would count as complete from its first frame.
    Single::GameStep()->m_ePvPComplateStep = None;
}

// ---- the choice of the pitch

template<class Select> void KXPvP_SelectBallType<Select>::InitialStep() {
    const KXGameState& state = *Single::GameState();
    // Both lists must hold someone; a player on just one of them does not hold up the pitch. The
    // step is left before its receiver or its base step is set up.
    if (!state.m_lstInPlayer.Empty() && !state.m_lstOutPlayer.Empty()) return this->DirectMoveTo(ChangeEvent);
    KXPvPMgr::Instance()->SetReceiver(Call<&KXPvP_SelectBallType::OnChangeStepToDirect>(this));
    Select::InitialStep();
    // Only a batting user who already holds the bunt stance sends it; in any other state nothing
    // goes out.
    if (!Single::Engine()->IsAttackToUser() || state.m_eBuntState != eHitterCtrlState::Select) return;
    PVP::C2C_Bunt stance;  // he took it before the other client was there to see it
    stance.bBunt = true;
    Roles::SendAsBatter(stance);
}

template<class Select>
void KXPvP_SelectBallType<Select>::OnChangeStepToDirect(const PVP::C2C_ChangeStepToDirect& message) {
    // Only the batting client follows, and only to an intentional walk; any other step in the
    // message is ignored.
    if (Roles::PeerFields() && Single::GameStep()->IsCurrentStep(SelectBallType) && message.eStep == IntentionFourBall)
        this->DirectMoveTo(IntentionFourBall);
}

// The template's body stands in this source file, so both forms have to be instantiated here.
template class KXPvP_SelectBallType<KXStep_SelectBallType>;
template class KXPvP_SelectBallType<KXSinglePlay_SelectBallType>;

void KXPlay_StartPitch_PvP::InitialStep() {
    KXGameState& state = *Single::GameState();
    state.SpendLongLead();
    // Against the computer a batting user faces its pitcher, and the base step runs the whole
    // start. In the other cases the base start is passed over, and FrameMove begins the wind-up
    // when its tick comes.
    if (Single::GameStep()->IsSinglePvPStep() && state.m_bIsUserAttacker) return KXStep_StartPitch::InitialStep();
    m_bIsExitStep = false;
    Ctrl({R::StopAutoRunning, R::EndCheckSteal});
    Single::Engine()->GetActorToNowHitter()->Info()->SkillRecordInfo.bIncreaseFoulCount = false;
}

void KXPlay_StartPitch_PvP::FrameMove(int callCount) {
    constexpr float RunnersWait = 0.5f;  // seconds
    KXStep_StartPitch::FrameMove(callCount);
    std::optional<int>& windUpTick = KXPvPMgr::Instance()->m_windUpTick;
    // The base step must be done and the tick reached: with a tick of 120, frame 119 still returns
    // and frame 120 goes on.
    if (!m_bIsExitStep || !windUpTick || Single::Timer()->FrameCount() < *windUpTick) return;
    // The reference reaches the manager's own value, so clearing it keeps the next frame from
    // starting a second wind-up.
    windUpTick.reset();
    Single::Engine()->GetActionToPitcher()->SetAnimToPitchOfAI();
    Single::Timer()->AddTimeEvent("PvPRunners", Callback<>(this, "StartRunners", StartRunners), RunnersWait);
}

void KXPlay_StartPitch_PvP::StartRunners() {
    // The timer may fire after the step has changed. Pitching is still in time for the runners; in
    // any later step the call does nothing.
    if (!Single::GameStep()->IsCurrentStep({StartPitch, Pitching})) return;
    Ctrl({R::StealPlay, R::Advance2OutFull});
    if (Single::Judge()->m_bIsSteal) Ctrl(D::StartPitchToStealDefense);
    Single::Engine()->GetActionToNowHitter()->CheckSamePitchType(
        Single::Engine()->GetActionToPitcher()->m_pPitchInfo.m_ePitchType);
}

// ---- the ball is on its way

void KXPvPPlay_Pitching::InitialStep() {
    // KXPvPStep registers only the decision, so the catch needs a receiver of its own.
    KXPvPMgr::Instance()->SetReceiver(Call<&KXPvPPlay_Pitching::PitchBallCatch>(this));
    KXPvPStep::InitialStep();
}

void KXPvPPlay_Pitching::FrameMove(int callCount) {
    // Each client works out for itself what becomes of a batted ball. All else is the batting client's to say.
    if (!Roles::PeerBats() || Ball()->IsState(eBallState::HitToFly)) return KXStep_Pitching::FrameMove(callCount);
    // The ball waits here for one of two messages: a catch, or a decision that lets it fly on as a
    // wild pitch.
    if (Ball()->IsState(eBallState::PitchFly) && IsAtCatcher()) Ball()->SetStop();
}

void KXPvPPlay_Pitching::CatchPitchBall() {
    PVP::C2C_PitchBallCatch message;
    message.vSyncCatchPos = Ball()->GetArrivePosToPitch();
    // Sent before the base step handles the catch, so it goes out ahead of whatever that step
    // sends.
    Roles::SendAsBatter(message);
    KXStep_Pitching::CatchPitchBall();
}

void KXPvPPlay_Pitching::GoOn(eGameStep step) {
    if (!Ball()->IsState(eBallState::HitToFly)) {
        PVP::C2C_PitchDecision message;
        message.eStep = step;
        message.result = std::make_shared<PVP::pd_PitchResult>(ResultOf(*Single::Judge()));
        Roles::SendAsBatter(message);
    }
    // The other client has just been told that he took it. After a catch the call, which comes later, tells of a swing.
    if (step == ErrorPlay) Single::ActorCtrl()->Port().Unbind({eCtrlOrder::Swing});
    ReleaseWildPitch(*Ball(), step);  // the opponent may have dropped out before he could decide
    MoveTo(step);
}

void KXPvPPlay_Pitching::PitchBallCatch(const PVP::C2C_PitchBallCatch&) {
    if (!Roles::PeerBats() || !Single::GameStep()->IsCurrentStep(Pitching) || !Ball()->IsPitching()) return;
    // The catch can arrive while the ball here is still short of the plate; it is sent past first,
    // so that the catcher takes it from there.
    if (Ball()->IsState(eBallState::Pitch)) Ball()->FlyPastPlate();
    Ctrl(C::CatchPitchBall);
}

void KXPvPPlay_Pitching::NextStep(const PVP::C2C_PitchDecision& message) {
    constexpr StepSet Unhit{CatcherCatch, ErrorPlay, DeadBallPlay};
    // A message without a result is dropped as well, since the flags below are read from it.
    if (!Roles::PeerBats() || !Single::GameStep()->IsCurrentStep(Pitching) || !Unhit.Has(message.eStep) ||
        !message.result)
        return;
    KXJudge& judge = *Single::Judge();
    const eEnterOrder batter = Single::Engine()->GetActorToNowHitter()->Info()->eOrderID;
    // The batting client's word replaces this client's own view: if it sends ball and this judge
    // holds strike, the judge ends with ball.
    judge.m_bIsStrike = message.result->m_bIsStrike;
    judge.m_bIsBall = message.result->m_bIsBall;
    // Not-out and dead ball are applied only if this judge has not noted them itself, so neither
    // is entered twice.
    if (message.result->m_bIsNotOut && !judge.m_bIsNotOut) judge.SetNotOut(batter);
    if (message.eStep == DeadBallPlay && !judge.m_bIsDeadBall)
        judge.OnActionEventToDeadBall(batter, Single::Engine()->GetActorToPitcher()->Info()->eOrderID);
    ReleaseWildPitch(*Ball(), message.eStep);
    SetBeforePitchInfo();
    DirectMoveTo(message.eStep);
}

// ---- the catcher has it

void KXPvPPlay_CatcherCatch::FrameMove(int callCount) {
    // The fielding client makes no call of its own and stays in the step until NextStep brings
    // one.
    if (!Roles::PeerBats()) KXStep_CatcherCatch::FrameMove(callCount);
}

void KXPvPPlay_CatcherCatch::GoOn(eGameStep step) {
    PVP::C2C_CatcherCatch message;
    message.eStep = step;
    message.bBall = Single::Judge()->m_bIsBall;
    message.bStrike = Single::Judge()->m_bIsStrike;
    Roles::SendAsBatter(message);
    Single::ActorCtrl()->Port().Unbind({eCtrlOrder::Swing});  // the other client would take it as one after the call
    MoveTo(step);
}

void KXPvPPlay_CatcherCatch::NextStep(const PVP::C2C_CatcherCatch& message) {
    constexpr StepSet Outcomes{EndInning,    StrikeChange,   StealPlay,    StrikeOut,
                               FourBallPlay, DecisionStrike, DecisionBall, InPlayEnd};
    if (!Roles::PeerBats() || !Single::GameStep()->IsCurrentStep(CatcherCatch) || !Outcomes.Has(message.eStep)) return;
    // The judge takes in the call before the move, because the next step reads it on entry:
    // StealPlay, for one, shows an out if m_bIsStrikeOut is set.
    Single::Judge()->CheckBallCount(message);
    DirectMoveTo(message.eStep);
}
