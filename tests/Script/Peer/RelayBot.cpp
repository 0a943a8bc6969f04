#include "tests/Script/Peer/RelayBot.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "tests/AnyOrder.h"

using enum eBASE;

static constexpr int LongestChase = 400;  // ticks: he doesn't keep a play alive until the relay's limit

void RelayBot::Act() {
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    const KXGameStepManager& steps = *Single::GameStep();
    const bool entered = std::exchange(m_visit, steps.GetVisit()) != steps.GetVisit();
    if (entered && steps.IsCurrentStep(eGameStep::SelectBallType)) PlanPitch(port);
    if (Chance(habits.skips)) port.Skip();
    if (m_substitutes && Chance(30)) Substitute(port);
    if (steps.m_iCallCnt < LongestChase && Chance(habits.fiddles)) GiveAnyOrder(port, m_dice);
    if (Single::Engine()->IsAttackToUser()) return Bat(port);
    if (habits.pitches) Pitch(port);
    Field(port);
}

eBASE RelayBot::AnyBase() {
    constexpr eBASE Bases[] = {BASE_1, BASE_2, BASE_3, BASE_HOME};
    return Bases[m_dice.Below(4)];
}

eEnterOrder RelayBot::AnyRunner() {
    const auto& runners = Single::GameState()->GetRunnerInfo();
    return runners.empty() ? eEnterOrder::NONE : runners[static_cast<size_t>(m_dice.Below(ToInt(runners.size())))];
}

void RelayBot::PlanPitch(KXCtrlPort& port) {
    m_swingFrame = Chance(habits.takes)
                       ? std::nullopt
                       : std::optional(Chance(habits.mistimes) ? m_dice.Below(9) - 3 : m_dice.Below(3));
    m_fidgets = Chance(habits.fidgets);
    m_hesitates = Chance(habits.hesitates);
    m_substitutes = Chance(habits.substitutes);
    m_stealers.clear();
    if (Chance(habits.steals)) m_stealers.insert(AnyRunner());
    if (Chance(habits.bets)) port.Bet();
    port.Bunt(Chance(habits.bunts));
    if (Chance(8)) port.LongLead(true);
    if (Chance(8)) port.Shift(static_cast<eSimulCtrlShift>(m_dice.Below(5)));
    if (Chance(4)) port.SkillButton(true);
    if (Chance(2)) port.GuessPitch(ePitchType::FourSeam);
}

void RelayBot::Bat(KXCtrlPort& port) {
    constexpr StepSet Swinging{eGameStep::StartPitch, eGameStep::Pitching, eGameStep::CatcherCatch};
    if (!m_stealers.empty() && Chance(4)) port.Steal(m_stealers.extract(m_stealers.begin()).value());
    if (Single::GameStep()->m_iCallCnt < LongestChase && Chance(habits.sendsRunners))
        Chance(2) ? port.AllAdvance() : port.Advance(AnyBase());
    if (Single::GameStep()->m_iCallCnt < LongestChase && Chance(habits.turnsRunners))
        Chance(2) ? port.AllTurn() : port.Turn(AnyBase());
    if (m_fidgets && Single::GameStep()->IsCurrentStep(Swinging) && Chance(5)) {
        port.Swing(true);
        if (Chance(2)) port.Swing(false);
    }
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter(false);
    if (!m_swingFrame || !batter || !ball || Single::GameState()->m_bDetailBunt) return;
    const bool holdsSwing = batter->IsReleaseHitter();  // this batter swings when the button is let go
    if (holdsSwing && Single::GameStep()->IsCurrentStep(eGameStep::StartPitch)) port.Swing(true);
    if (ball->IsPitching() && ball->PitchInfo().m_iFrame == ball->GetSwingFream() + *m_swingFrame)
        port.Swing(!holdsSwing);
}

void RelayBot::Pitch(KXCtrlPort& port) {
    if (Chance(15)) port.PressGauge();
    if (Chance(15)) port.Release();
    if (m_hesitates || !port.IsOpen(eCtrlOrder::PitchType) || !Chance(10)) return;
    if (Chance(habits.walks) && port.Walk()) return;
    if (Chance(habits.pickOffs)) port.PickOff(AnyRunner());
    port.MovePitch({static_cast<float>(m_dice.Below(7) - 3) / 10, static_cast<float>(m_dice.Below(5) - 2) / 10});
    const auto types = Single::Engine()->GetActorToPitcher()->Info()->GetPitchType();
    port.Pitch(types[static_cast<size_t>(m_dice.Below(ToInt(types.size())))]);
}

// Over the relay no fielder of the user throws by himself.
void RelayBot::Field(KXCtrlPort& port) {
    const KXGameState& state = *Single::GameState();
    if (!port.IsOpen(eCtrlOrder::Throw)) return;
    if (Chance(habits.rethrows)) port.Throw(AnyBase());
    if (state.m_eBookingThrowBase != BASE_NONE || !Chance(8)) return;
    const eEnterOrder target = AnyRunner();
    const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(target);
    if (runner && state.IsRunningRunner(target))
        port.Throw(Chance(habits.throwsAnywhere) ? AnyBase() : runner->m_eBaseOfNext());
}

void RelayBot::Substitute(KXCtrlPort& port) {
    m_substitutes = false;
    const bool onlyPitcher = Chance(habits.relieves);
    std::vector<CtrlOrder> possible;
    for (const auto& [playerSeq, incoming] : Single::TeamUser()->m_dicBenchPlayer) {
        for (const auto& [orderID, outgoing] : Single::TeamUser()->m_dicActorToEnter) {
            if (onlyPitcher && outgoing->Info()->eDefensePos != eDefensePosition::PITCHER) continue;
            const CtrlOrder change{.eOrder = eCtrlOrder::Substitute,
                                   .iValue = incoming->Info()->CardUID,
                                   .iOther = outgoing->Info()->CardUID};
            if (port.IsOpen(change)) possible.push_back(change);
        }
    }
    if (!possible.empty()) port.Give(possible[static_cast<size_t>(m_dice.Below(ToInt(possible.size())))]);
}
