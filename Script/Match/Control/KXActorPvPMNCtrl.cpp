#include "Script/Match/Control/KXActorPvPMNCtrl.h"

#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/PlayMessages.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;

namespace {
constexpr float SecondsToChoose = 5;

std::optional<float>& SecondsLeft() { return KXPvPMgr::Instance()->Facts.pitchSecondsLeft; }

C2C_Swing RapidSwing(eDirectionNine direction) {
    C2C_Swing message;
    message.bRapidSwing = true;
    message.SwingData = std::make_shared<pd_SwingData>();
    message.SwingData->m_eDirSwing = direction;
    return message;
}
}  // namespace

// ---- the batter

void KXActorPvPMNCtrl_Hitter::SetActionToBunt() {
    PlayMessages::SendSwing([this] { KXActorMNCtrl_Hitter::SetActionToBunt(); });
}

void KXActorPvPMNCtrl_Hitter::SetActionToSwing(bool isAISwing, float tickPart) {
    PlayMessages::SendSwing([=, this] { KXActorMNCtrl_Hitter::SetActionToSwing(isAISwing, tickPart); });
}

bool KXActorPvPMNCtrl_Hitter::IsRapidSwing() {
    return KXActorMNCtrl_Hitter::IsRapidSwing() || !Single::GameStep()->IsCurrentStep(eGameStep::Pitching);
}

void KXActorPvPMNCtrl_Hitter::OnRapidSwing(eDirectionNine direction) { Roles::SendAsBatter(RapidSwing(direction)); }

void KXActorPvPMNCtrl_Hitter::OnSwingCharged() {
    C2C_Swing message = RapidSwing(eDirectionNine::None);
    message.bSkillActive = true;
    Roles::SendAsBatter(message);
}

void KXActorPvPMNCtrl_Hitter::OnBuntChanged(bool isBunting) {
    C2C_Bunt message;
    message.bBunt = isBunting;
    Roles::SendAsBatter(message);
}

// ---- the pitcher

void KXActorPvPMNCtrl_Pitcher::FinalController() {
    KXActorMNCtrl_Pitcher::FinalController();
    SecondsLeft().reset();
}

void KXActorPvPMNCtrl_Pitcher::SelectBallType(const KXActorCtrlArgs& args) {
    KXActorMNCtrl_Pitcher::SelectBallType(args);
    Port().Bind(eCtrlOrder::PreparePitch, Call<&KXActorPvPMNCtrl_Pitcher::OnUIEventToPreparePitch>(this));
    KXPvPMgr::Instance()->SetReceiver(Call<&KXActorPvPMNCtrl_Pitcher::OnEventSelectedPitchType>(this));
    m_preparedType = Pitcher()->Info()->GetPitchType().front();
    m_bThrownByClock = false;
    SecondsLeft() = Single::Hard()->IsSkip ? Clock::TickLength : SecondsToChoose;
    CountDown(Single::GameStep()->GetVisit());
}

void KXActorPvPMNCtrl_Pitcher::OnUIEventToPreparePitch(const CtrlOrder& order) {
    const auto type = order.As<ePitchType>();
    if (type != ePitchType::None && Pitcher()->Info()->IsPitchType(type)) m_preparedType = type;
}

// One tick of the time that he has to choose, in this visit of the step. It stands still while the match waits.
void KXActorPvPMNCtrl_Pitcher::CountDown(int visit) {
    if (!Single::GameStep()->IsCurrentStep(eGameStep::SelectBallType)) SecondsLeft().reset();
    if (!SecondsLeft() || visit != Single::GameStep()->GetVisit()) return;
    if (*SecondsLeft() <= 0) {
        m_bThrownByClock = true;
        return OnUIEventSelectedPitchType({.iValue = static_cast<int>(m_preparedType)});
    }
    if (KXPvPMgr::Instance()->Facts.eWait == ePvPWaitType::None) *SecondsLeft() -= Clock::TickLength;
    Single::Coroutine()->WaitMatch({this, "CountDown", [this, visit] { CountDown(visit); }}, Clock::TickLength);
}

void KXActorPvPMNCtrl_Pitcher::ChoosePitchType(ePitchType type) {
    SecondsLeft().reset();
    Port().Unbind({eCtrlOrder::PickOff});
    PlayMessages::SendSelectBallType(type);
}

void KXActorPvPMNCtrl_Pitcher::OnEventSelectedPitchType(const S2C_SelectBallType& notice) {
    if (Single::GameStep()->IsCurrentStep(eGameStep::SelectBallType)) SetPitchType(notice.eType);
}

void KXActorPvPMNCtrl_Pitcher::OnGaugeStarted() {
    PlayMessages::SendEndSelectBallType(Single::StrikeZone()->Gauge()->GetGaugeMoveTime());
    // Nobody holds the button. Left alone, a gauge would run to its end, which is a wild pitch on most.
    if (m_bThrownByClock)
        Single::Coroutine()->WaitMatch({this, "ReleaseGauge", [] { Single::StrikeZone()->PitchGaugeRelease(); }}, 0);
}

void KXActorPvPMNCtrl_Pitcher::OnGaugeEnded() {
    constexpr float RoundTrips = 2.5f, LeastAllowance = 0.27f;  // seconds
    if (!Single::GameStep()->IsCurrentStep(StepSet::From(eGameStep::SelectBallSpeed, eGameStep::StartPitch))) return;
    Pitcher()->DrawErrorPos();  // now, so that both clients throw the same pitch
    Single::Engine()->GetActionToCatcher()->CheckErrorCatch();
    PlayMessages::SendBallInfo();
    const float allowance = std::max(RoundTrips * KXPvPMgr::Instance()->GetPingTime(), LeastAllowance);
    PlayMessages::StartPitch(std::max(allowance, Pitcher()->GetDelayeTimeToPitch()));
}

void KXActorPvPMNCtrl_Pitcher::OnPickOff(eBASE base) {
    SecondsLeft().reset();
    PlayMessages::SendCheckBase(base);
}

void KXActorPvPMNCtrl_Pitcher::OnWalk() {
    C2C_ChangeStepToDirect message;
    message.eStep = eGameStep::IntentionFourBall;
    Roles::SendAsFielder(message);
}

// ---- runners

void KXActorPvPMNCtrl_Runner::InitialController() {
    KXActorMNCtrl_Runner::InitialController();
    Port().Bind(eCtrlOrder::LongLead, Call<&KXActorPvPMNCtrl_Runner::OnUIEventToLongLead>(this));
}

void KXActorPvPMNCtrl_Runner::OnUIEventToLongLead(const CtrlOrder& order) {
    Single::GameState()->m_bStealLong = order.IsOn();
    KXUtil::ForEachToRunner([this](KXActionHitter* runner) { OnStealChanged(*runner); });
}

void KXActorPvPMNCtrl_Runner::AdvanceRunner(eEnterOrder runnerID, eBASE base) {
    // The call of a caught fly is the other client's, and comes a little after the catch.
    const KXGameState& state = *Single::GameState();
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const auto* holder = ball && ball->IsAttach() ? ball->GetAttachAction() : nullptr;
    if (holder && state.IsFlyCatchMan(holder->GetDefensePos()) && !Single::Judge()->m_bIsFlyOut) return;

    const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
    if (runner && runner->IsStateToRunning() && runner->IsFrontRun() && runner->m_eBaseOfDest() == base) return;
    KXActorMNCtrl_Runner::AdvanceRunner(runnerID, base);
}

void KXActorPvPMNCtrl_Runner::OnStealChanged(KXActionHitter& runner) {
    C2C_Steal message;
    message.bSteal = runner.IsStealBase();
    message.bStealLong = Single::GameState()->m_bStealLong;
    if (message.bSteal && message.bStealLong) {
        runner.SetLeadLen(true);
    } else {
        runner.Actor->SetPosition(runner.Actor->m_tTransform.m_vBaseLeadPos);
    }
    message.eOrder = runner.Info()->eOrderID;
    message.vPos = runner.Actor->GetPosition(true);
    if (Roles::PeerFields()) Roles::SendAsBatter(message);
}

// ---- fielders

void KXActorPvPMNCtrl_Defender::StartHitsDefense(const KXActorCtrlArgs& args) {
    if (Single::Hard()->m_bIsNoDefendding) return KXActorMNCtrl_Defender::StartHitsDefense(args);
    PlayMessages::PvPError();
    RegeditEventToUI();
}

void KXActorPvPMNCtrl_Defender::StartErrorDefense(const KXActorCtrlArgs& args) {
    KXActorMNCtrl_Defender::StartErrorDefense(args);
    PlayMessages::PvPError();
}
