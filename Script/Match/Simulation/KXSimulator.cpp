#include "Script/Match/Simulation/KXSimulator.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Simulation/SimulOrders.h"

using enum eGameStep;
using namespace SimulOrders;

namespace {
bool IsAllSkip() { return Single::GameInfo()->m_eSimulMode == eSimulationMode::AllSkip; }
}  // namespace

KXSimulator* Single::Simulator() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->Simulator() : nullptr;
}

KXSimulator::SimulFunc KXSimulator::GetSimulFunc(eSimulStep step) {
    using S = eSimulStep;
    using T = KXSimulator;
    static constexpr std::pair<S, SimulFunc> Rows[] = {
        {S::Excute_NewEnterHitter, &T::Excute_NewEnterHitter},
        {S::Excute_InPlayReady, &T::Excute_InPlayReady},
        {S::Check_ChangePitcher, &T::Check_ChangePitcher},
        {S::Check_ChangeHitter, &T::Check_ChangeHitter},
        {S::Check_ChangeRunner, &T::Check_ChangeRunner},
        {S::Check_CheckBall, &T::Check_CheckBall},
        {S::PlayCheck_PitchAndHits, &T::PlayCheck_PitchAndHits},
        {S::Excute_ChangePitcher, &T::Excute_ChangePitcher},
        {S::Excute_ChangeHitter, &T::Excute_ChangeHitter},
        {S::Excute_ChangeRunner, &T::Excute_ChangeRunner},
        {S::Excute_CheckPlay, &T::Excute_CheckPlay},
        {S::Excute_StealPlay, &T::Excute_StealPlay},
        {S::Excute_DeadBallPlay, &T::Excute_DeadBallPlay},
        {S::Excute_HitsPlay, &T::Excute_HitsPlay},
        {S::Excute_HomeRunPlay, &T::Excute_HomeRunPlay},
        {S::Excute_FoulPlay, &T::Excute_FoulPlay},
        {S::Excute_ErrorPlay, &T::Excute_ErrorPlay},
        {S::Excute_StrikeChange, &T::Excute_StrikeOut},
        {S::Excute_StrikeOut, &T::Excute_StrikeOut},
        {S::Excute_FourBallPlay, &T::Excute_FourBallPlay},
        {S::Excute_ChangeTurns, &T::Excute_ChangeTurns},
    };
    const auto* row = std::ranges::find(Rows, step, &std::pair<S, SimulFunc>::first);
    return row != std::end(Rows) ? row->second : nullptr;
}

eGameStep KXSimulator::Simulation(std::span<const eSimulStep> steps) {
    for (eSimulStep step : steps) {
        const SimulFunc run = GetSimulFunc(step);
        if (const eGameStep next = run ? (this->*run)() : None; next != None) return next;
    }
    return None;
}

void KXSimulator::Initialize() {
    InitToPitchInfo();
    InitToHitInfo();
}

void KXSimulator::InitToHitInfo() {
    m_pHitInfo = m_pBuntInfo = nullptr;
    m_bIsBunt = false;
}

KXActionPitcher* KXSimulator::GetActionToPitcher() { return Single::Engine()->GetActionToPitcher(); }
KXActionHitter* KXSimulator::GetActionToHitter() { return Single::Engine()->GetActionToNowHitter(); }

bool KXSimulator::IsOnePlayerUp() {
    return IsAllSkip() && Single::Engine()->IsAttackToUser() &&
           Single::Engine()->TeamUser()->NowOnePlayerHitterOrderID() == Single::GameData()->m_eSelectOnePlayer;
}

// ---- before the pitch

eGameStep KXSimulator::Excute_NewEnterHitter() {
    if (!m_bIsNewEnterHitter && Single::Engine()->IsNowHitter()) return None;
    if (IsOnePlayerUp()) return CheckChangeMode;
    Single::GameState()->InitToEnterHitter();
    Single::StrikeZone()->InitToPastBallMark();
    Send({D::DelEventToEnter, D::SkipToStandReadyPositioning});
    Send({R::ClearFlowAction, R::ClearRunner, R::StopAutoRunning, R::RecordToMainSafeBase, R::CombackBaseToWalk});
    Send({H::EnterToNewHitter});
    Send({P::EnterToNewHitter});
    m_bIsNewEnterHitter = false;
    return None;
}

eGameStep KXSimulator::Excute_InPlayReady() {
    if (Single::GameState()->m_eIntrude == eIntrude::BtnIntrude) return None;
    Single::GameState()->InitToStartInPlay();
    Single::Judge()->InitToHitterValue();
    Send({D::StopDefense});
    Send({R::RecordToMainSafeBase, R::SkipToMainSafeBase, R::LeadStep, R::StopAutoRunning, R::CancelStealBase});
    Send({P::ReadyToPitch, P::SimulToInitPitchInfo});
    Send({H::InitBattingValue, H::ReadyHitter});
    Send({C::ToggleOn, C::Sign});
    for (eJudge judge : {eJudge::Chief, eJudge::Base2}) Single::Judge()->JudgeActionControl(judge, J::ToggleOn);
    for (eJudge judge : ValuesOf<eJudge>()) Single::Judge()->JudgeActionControl(judge, J::IdleToBasicPos);
    Initialize();
    return None;
}

eGameStep KXSimulator::Check_ChangePitcher() {
    const eEnterOrder reliever = GetActionToPitcher()->m_eChangePitcher = KXCoach::GetChangePitcher();
    return reliever != eEnterOrder::NONE ? ChangePitcher : None;
}

eGameStep KXSimulator::Check_ChangeHitter() {
    return Single::Coach()->IsChangeHitter() != eEnterOrder::NONE ? ChangeHitter : None;
}

eGameStep KXSimulator::Check_ChangeRunner() {
    const KXActor* incoming = Single::Engine()->GetActorToAttacker(Single::Coach()->IsChangeRunner());
    const KXActionHitter* outgoing = Single::GameState()->GetActionToMainSafeBase(Single::Coach()->IsChangeBase());
    return incoming && outgoing ? ChangeRunner : None;
}

eGameStep KXSimulator::Check_CheckBall() {
    return GetActionToPitcher()->RegeditToCheckBase(Single::Coach()->GetCheckBase()) ? CheckPlay : None;
}

// ---- the pitch

eGameStep KXSimulator::PlayCheck_PitchAndHits() {
    SendToAllButPitcher(D::ShiftPlay);
    SimulationOfPitchBall();
    Send({H::HitTiming});
    if (CheckToDeadBall()) return DeadBallPlay;

    m_bIsBunt = KXCoach::IsBunt();
    KXCoach::SetStealBooking();
    if (const eGameStep play = GetNextStepToHitDecision(SimulationOfHit()); play != None) {
        if (IsDefenderMode())
            KXUtil::ForEachToDefender([](KXActionDefender* fielder) { fielder->SetHitsDefendding_To_SimulBall(); });
        return play;
    }
    if (Single::Judge()->m_bIsFoul) return GetNextStepToPitchDecision(eDecisionToPitchBall::None);
    const eGameStep call = GetNextStepToPitchDecision(GetPitchDecision());
    return call == None && KXCoach::IsStealBooking() ? StealPlay : call;
}

void KXSimulator::SimulationOfPitchBall() {
    KXActionPitcher& pitcher = *GetActionToPitcher();
    SetPitchReady();
    const BasePitchInfo& pitch = pitcher.MakeToPitchInfoOfSimul();
    KXBall& ball = *Single::Judge()->CreateBall();
    ball.SetAttach(eAttachState::Pitch, pitcher.Actor, pitcher.GetThrowFinger());
    ball.SetActive(true);
    ball.SetPitchToOnlySimul(pitch);
    ball.SetActive(false);
    SetPitchAfterService();
}

void KXSimulator::SetPitchReady() {
    KXActionPitcher& pitcher = *GetActionToPitcher();
    PitchInfo& pitch = pitcher.m_pPitchInfo;
    // The coach's direction says where a pitch slips to, not whether it does: that is as for the computer's pitcher.
    const bool slips =
        KXCoach::GetPitchControll() == 0 || Single::Hard()->m_bIsErrorPitching || Single::Hard()->m_bIsDeadBallPitching;
    pitch.m_eErrorDirection = slips ? KXCoach::GetErrorPitchDirection() : eDirection::None;
    pitch.m_bNoConvertPitchDirection = true;

    ePitchType type = ePitchType::FourSeam;
    Vec2 aim;
    if (pitch.IsErrorPitch()) {
        aim = pitcher.DrawErrorPitchPos(pitch.m_eErrorDirection).value_or(Vec2{});
        pitch.m_fGaugeSpeed = pitch.m_fGaugeControll = 1;
    } else {
        type = KXCoach::GetPitchType();
        pitch.m_fGaugeSpeed = Clamp01(KXCoach::GetPitchSpeed());
        pitch.m_fGaugeControll = KXCoach::GetPitchControll();
        aim = KXCoach::GetPitchPos(type);
    }
    pitch.SetPitchType(type, pitcher.Info()->eThrowingHand());
    pitch.SetPitchPos({aim.x, aim.y, 0});
}

void KXSimulator::SetPitchAfterService() {
    GetActionToPitcher()->RecordPitch();
    Single::StrikeZone()->AddPastBallMark(Single::Judge()->GetCurrentBall()->GetArrivePosToPitch());
    Single::StrikeZone()->SetActiveToAll(false);
}

bool KXSimulator::CheckToDeadBall() {
    const KXActionPitcher& pitcher = *GetActionToPitcher();
    return pitcher.m_pPitchInfo.IsErrorPitch() &&
           pitcher.GetDirToErrorPitch() == GetActionToHitter()->GetDirectionToHand();
}

bool KXSimulator::CheckToErrorPitch() {
    return GetActionToPitcher()->m_pPitchInfo.IsErrorPitch() && !CheckToDeadBall();
}

eDecisionToHit KXSimulator::SimulationOfHit() {
    KXBall& ball = *Single::Judge()->GetCurrentBall();
    KXActionHitter& batter = *GetActionToHitter();
    KXActionPitcher& pitcher = *GetActionToPitcher();
    const PitchInfo& pitch = pitcher.m_pPitchInfo;
    if (m_bIsBunt) {
        ball.SetMoveToPitchFrame(ball.GetPitchFrameToBunt());
        m_pBuntInfo = batter.CreateBuntInfo(KXCoach::GetBuntDirection(), pitcher.Info()->GetStatToPitch());
    } else {
        if (!Single::Coach()->IsSwing()) return eDecisionToHit::None;
        ball.SetMoveToPitchFrame(ball.GetPitchFrameToAutoSwing() + 1);  // a thrown ball tells of its frame a tick later
        const Vec2 miss = KXCoach::CalcTraceBatError();
        m_pHitInfo = batter.CreateHitInfo({.m_ePitchType = pitch.m_ePitchType,
                                           .m_fStatPitch = pitcher.Info()->GetStatToPitch(),
                                           .m_fStatPitchSpin = pitcher.Info()->GetStatToPitchBallSpin(),
                                           .m_bIsPitcherMistake = pitch.m_bIsMistake,
                                           .m_vBatPos = {miss.x, miss.y, 0},
                                           .m_bIsAISwing = true,
                                           .m_bIsPower = KXCoach::IsPowerOn()});
    }
    const eDecisionToHit decision = Contact()->m_eDecision;
    Single::Judge()->SetHitterSwing(batter.Info()->eOrderID, decision != eDecisionToHit::None, m_bIsBunt);
    return decision;
}

eGameStep KXSimulator::GetNextStepToHitDecision(eDecisionToHit decision) const {
    switch (decision) {
    case eDecisionToHit::Hits: return HitsPlay;
    case eDecisionToHit::HomeRun: return HomeRunNormal;
    case eDecisionToHit::NodoubtHomeRun: return HomeRunNodoubt1;
    case eDecisionToHit::Foul:
        Send(D::CalcCatchInfo, KXActorCtrlArgs(Contact()));
        if (Single::GameState()->IsFlyCatchMan()) return FoulPlay;
        Single::Judge()->SetFoulBall(GetActionToHitter()->Info()->eOrderID);
        return None;
    default: return None;
    }
}

// A pitch that gets past the catcher is counted by its play.
eDecisionToPitchBall KXSimulator::GetPitchDecision() {
    const KXActionCatcher& catcher = *Single::Engine()->GetActionToCatcher();
    const Vec3 arrival = Single::Judge()->GetCurrentBall()->GetArrivePosToPitch();
    const eDecisionToPitchBall decision =
        KXCoach::GetDecisionOfPitchBall(arrival, catcher.Info()->GetStatToDefense(), catcher.m_pCatchInfo.m_bErrorCatch,
                                        GetActionToPitcher()->GetDirToErrorPitch());
    const bool getsAway = decision == eDecisionToPitchBall::Error;
    Single::Judge()->SetCatcherCatchToPitchBall(GetActionToHitter()->Info()->eOrderID, arrival, getsAway);
    if (!getsAway) Single::Judge()->CheckBallCount();
    return decision;
}

eGameStep KXSimulator::GetNextStepToPitchDecision(eDecisionToPitchBall decision) {
    if (decision == eDecisionToPitchBall::Error) return ErrorPlay;
    if (Single::GameState()->Is3Out()) return StrikeChange;
    if (Single::Judge()->m_bIsStrikeOut) return StrikeOut;
    return Single::Judge()->m_bIsFourBall ? FourBallPlay : None;
}

bool KXSimulator::IsDefenderMode() {
    constexpr float ChancePerInning = 0.3f, MostChance = 0.99f;
    KXGameState& state = *Single::GameState();
    if (state.m_iDefenderCount <= 0 || state.m_iEnterInning == state.m_iInningCount) return false;
    if (state.m_fNotPass != 1)
        state.m_fNotPass =
            Clamp(static_cast<float>(state.m_iInningCount - state.m_iEnterInning) * ChancePerInning, 0.0f, MostChance);
    return KXUtil::RandomTrue(state.m_fNotPass);
}

// ---- substitutions

eGameStep KXSimulator::Excute_ChangePitcher() {
    Send({P::CheckAIToChangePitcher});
    if (Single::GameState()->IsChangePitcher()) Send({P::ChangePitcher});
    return None;
}

eGameStep KXSimulator::Excute_ChangeHitter() {
    if (Single::GameState()->IsChangeHitter()) Send({H::ChangeHitter});
    return None;
}

eGameStep KXSimulator::Excute_ChangeRunner() {
    if (Single::GameState()->IsChangeRunner()) Send({R::StopAutoRunning, R::ChangeRunner});
    return None;
}

// ---- what comes of a pitch

void KXSimulator::FinishTurnAtBat() {
    if (!Single::Judge()->m_bIsEndHitterBox) return;
    m_bIsNewEnterHitter = true;
    if (!IsAllSkip()) return;
    Single::Judge()->m_bIsEndHitterBox = false;
    Send({H::RecordToNowHitter});
}

eGameStep KXSimulator::Excute_CheckPlay() {
    if (GetActionToPitcher()->IsCheckBase()) PlayOfCheckBase();
    return None;
}

eGameStep KXSimulator::Excute_StealPlay() { return Single::GameState()->IsStealBooking() ? PlayOfSteal() : None; }

eGameStep KXSimulator::Excute_DeadBallPlay() {
    if (!CheckToDeadBall()) return None;
    GetActionToHitter()->SetAnimToDeadBall(GetActionToPitcher()->Info()->eOrderID);
    Send({H::DeadBall});
    Send({R::RegeditRunnerToHitter, R::PushingToCancelSteal, R::PushingToHitter, R::SkipToDestBase});
    FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_HitsPlay() {
    if (Contact() && PlayOfHits()) FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_HomeRunPlay() {
    if (!Contact()) return None;
    Send({R::RegeditRunnerToHitter, R::CancelStealRecoard, R::StartAutoRunning, R::StopAutoRunning});
    Send({D::StopDefense});
    Send({R::RecordToHomerun, R::SimulAllSkipToHomerun, R::SkipToDestBase});  // recorded while they are still runners
    FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_FoulPlay() {
    if (Contact() && PlayOfFoul()) FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_ErrorPlay() {
    if (!CheckToErrorPitch()) return None;
    PlayOfErrorPitch();
    FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_StrikeOut() {
    if (Single::Judge()->m_bIsStrikeOut) FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_FourBallPlay() {
    if (!Single::Judge()->m_bIsFourBall) return None;
    Send({R::RegeditRunnerToHitter, R::PushingToCancelSteal, R::PushingToHitter, R::SkipToDestBase});
    FinishTurnAtBat();
    return None;
}

eGameStep KXSimulator::Excute_ChangeTurns() {
    KXGameState& state = *Single::GameState();
    KXGameEngineKXT& engine = *Single::Engine();
    if (!state.Is3Out()) return None;
    Single::Judge()->CloseHitter();
    Single::Judge()->InitToHitterValue();  // drops a run that the last out has voided
    state.m_bIsFirstInning = false;
    state.InitToStartInning();
    state.AddInning();
    engine.ChangeTurns();
    Send({D::RecordToPlayCount});
    m_bIsNewEnterHitter = true;
    if (!IsAllSkip()) return None;
    for (KXTeam* team : {engine.GetTeamToHome(), engine.GetTeamToAway()}) team->SetInitTodayRecord();
    Single::Timer()->StartDeltaTic("InningChangeEffect");
    return None;
}
