#include "Script/Match/Control/KXActorPvPAICtrl.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Action/RunnerPass.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Control/PlayMessages.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/PacketDataExtensions.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;

using enum eGameStep;

namespace {

template<auto... Receivers, class Controller> void Receive(Controller* controller) {
    (KXPvPMgr::Instance()->SetReceiver(Call<Receivers>(controller)), ...);
}

bool IsStep(StepSet steps) { return Single::GameStep()->IsCurrentStep(steps); }

// The player is not put where the other client has him: he makes up the way while he runs, if it lies ahead.
void CorrectTowards(KXActor& player, Vec3 place) {
    constexpr float Ahead = 45;  // degrees
    const Vec3 way = place - player.GetPosition();
    if (std::abs(KXPhysicsKXT::GetAngleToPosition(player.GetDirection(), way, true)) >= Ahead) return;
    player.m_fRunnerRevision = way.Length();
    player.m_vRunnerRevision = way.Normalized();
}

// None for a player who is no runner, and while runners are not replayed.
template<class Key> KXActionHitter* ReportedRunner(Key key) {
    const KXActor* player = Roles::AreRunnersReported() ? Single::Engine()->GetActorToAttacker(key) : nullptr;
    if (!player || Single::GameState()->GetBaseToMainSafePlayer(player->Info()->eOrderID) == eBASE::BASE_NONE)
        return nullptr;
    return player->template GetAction<KXActionHitter>();
}

// None while no ball is in play.
KXActionDefender_PvPAI* FielderInPlay(const KXActor* player) {
    return player && IsStep(GameSteps::BallInPlay | StepSet{FoulPlay}) ? player->GetAction<KXActionDefender_PvPAI>()
                                                                       : nullptr;
}
KXActionDefender_PvPAI* FielderInPlay(int64_t playerSeq) {
    return FielderInPlay(Single::Engine()->GetActorToDefender(playerSeq, true));
}
KXActionDefender_PvPAI* FielderInPlay(eDefensePosition position) {
    return FielderInPlay(Single::Engine()->GetActorToDefender(position));
}

void ApplyCall(pd_JudgeDecision& call) {
    KXActionDefender* fielder = Single::Engine()->GetActionToDefender(call.eDefender);
    if (fielder && !std::exchange(call.bCheck, true)) fielder->PvPJudgeDecisionOfCatchBall(&call);
}

}  // namespace

// ---- the batter

void KXActorPvPAICtrl_Hitter::InitialController() {
    using T = KXActorPvPAICtrl_Hitter;
    Receive<&T::ActionToSwing, &T::ActionBunt, &T::SetSkillInfo>(this);
}

void KXActorPvPAICtrl_Hitter::ReadyHitter(const KXActorCtrlArgs&) {
    SetActionToIdle();
    InitReadyToJudge();
}

void KXActorPvPAICtrl_Hitter::ReadyBatting(const KXActorCtrlArgs&) {
    Single::Coach()->SetCalcHittingArea();
    SetActionToReadySwing();
}

void KXActorPvPAICtrl_Hitter::ActionBunt(const C2C_Bunt& message) {
    if (!Hitter() || !IsStep(GameSteps::Pitch)) return;
    if (message.bBunt) {
        Hitter()->SetAnimToBuntReady();
        return;
    }
    WithdrawBunt();
}

void KXActorPvPAICtrl_Hitter::ActionToSwing(const C2C_Swing& message) {
    KXActionHitter* batter = Hitter();
    if (!batter || !message.SwingData) return;
    if (!IsStep(GameSteps::Pitch | StepSet{CatcherCatch})) {
        // A practice swing that crosses a pick-off isn't shown here, but it ends his row of taken pitches.
        if (message.bRapidSwing && !message.bSkillActive) batter->Info()->SkillRecordInfo.ResetContinuousLookAt();
        return;
    }
    const pd_SwingData& swing = *message.SwingData;
    KXBall& ball = *Single::Engine()->GetCurrentBall();
    if (message.bRapidSwing) {
        if (message.bSkillActive) return batter->PressForReleaseHitter();
        if (ball.IsAttach() && ball.AttachInfo().IsCatchActor(eDefensePosition::CATCHER))
            Single::Judge()->SetHitterSwing(batter->Info()->eOrderID, false, false);
        return batter->SetAnimToRapidSwing(swing.m_eDirSwing);
    }
    if (!IsStep({Pitching})) return;

    batter->Info()->SkillRecordInfo.nSkillStateValue = swing.m_nSkillValue;
    const auto hit = std::make_shared<HitInfo>(PacketDataExtensions::ToData(swing));
    if (hit->m_fPower != 0) {  // the flight draws nothing, so it is the same on both clients
        ball.SetPositionToObject(swing.vBallPos);
        KXBall& copy = *Single::Engine()->GetSimulBall(&ball);
        copy.SetHitToOnlySimul(*hit);
        copy.SetActive(false);
    }
    if (hit->m_bPower && batter->m_iHitterPower == Power::Kept) Power::Toggle(batter->m_iHitterPower);
    if (!hit->m_bIsBunt) return batter->SetAnimToSwing(hit);
    if (hit->m_pHitData->m_eDirToHitFail == eDirection3D::None) batter->Info()->IsBuntRunSpeed();
    batter->SetAnimToBuntting(hit);
}

void KXActorPvPAICtrl_Hitter::SetSkillInfo(const C2C_SkillActiveInfo& message) {
    KXActor* player = Single::Engine()->GetActorToAttacker(message.iSeqID);
    if (KXSkill* skill = player ? player->Info()->GetSkillObject() : nullptr)
        skill->SkillActiveMessageReceived(player, message);
}

// ---- the pitcher

void KXActorPvPAICtrl_Pitcher::InitialController() {
    using T = KXActorPvPAICtrl_Pitcher;
    Receive<&T::OnEventSelectedPitchType, &T::OnEventEndBallSelect, &T::OnEventBallInfo, &T::OnUIEventToCheckBase>(
        this);
}

void KXActorPvPAICtrl_Pitcher::ReadyToPitch(const KXActorCtrlArgs&) {
    SetAttachNewBall();
    SetReadyOnMound();
}

void KXActorPvPAICtrl_Pitcher::OnEventSelectedPitchType(const S2C_SelectBallType& notice) {
    if (IsStep({eGameStep::SelectBallType})) SetPitchType(notice.eType);
}

// Also sent when the pitcher's skill makes the pick-off in place of a pitch whose type was already announced.
void KXActorPvPAICtrl_Pitcher::OnUIEventToCheckBase(const C2C_CheckBase& message) {
    if (!IsStep({eGameStep::SelectBallType, SelectBallSpeed})) return;
    Pitcher()->Info()->SkillRecordInfo.nSkillStateValue = message.nSkillValue;
    KXActorCtrl_Pitcher::SpecificCheckToBase(KXActorCtrlArgs(static_cast<int>(message.eCheckBase)));
    const KXActionHitter* runner = Single::GameState()->GetActionToMainSafeBase(message.eCheckBase);
    if (runner && !(message.vRunnerPos == Vec3{})) runner->Actor->SetPosition(message.vRunnerPos);
}

void KXActorPvPAICtrl_Pitcher::OnEventEndBallSelect(const C2C_EndSelectBallType& message) {
    if (!IsStep({SelectBallSpeed})) return;
    Single::GameState()->m_eAISimulCtrlShiftMode = message.eShift;
    Single::Engine()->GetActionToCatcher()->Info()->SkillRecordInfo.nSkillStateValue = message.nSkillState_catcher;
    Pitcher()->Info()->SkillRecordInfo.nSkillStateValue = message.nSkillState_Pitcher;
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::SelectBallGauge)).pCallFunc();
}

void KXActorPvPAICtrl_Pitcher::OnEventBallInfo(const C2C_BallInfo& message) {
    if (!IsStep(StepSet::From(SelectBallSpeed, eGameStep::StartPitch))) return;
    PitchInfo& pitch = Pitcher()->m_pPitchInfo;
    pitch.m_bNoConvertPitchDirection = true;
    pitch.m_fGaugeSpeed = message.m_fGaugeSpeed;
    pitch.m_fGaugeControll = message.m_fGaugeControll;
    pitch.SetPitchPos({message.m_vPitchPos.x, message.m_vPitchPos.y, 0});
    pitch.m_eErrorDirection = message.m_eErrorDirection;
    pitch.m_bIntentionFourBall = message.m_bIntentionFourBall;
    pitch.m_bIsMistake = message.m_bIsMistake;
    pitch.m_vErrorPos = {message.m_vErrorPos.x, message.m_vErrorPos.y, 0};
    pitch.m_indexVariation = message.m_IndexBallRotationVariation;
    Pitcher()->m_iPitchingPower = message.m_bPitchingPower ? Power::Chosen : Power::Kept;
    Pitcher()->m_bPowerBall = message.m_bPower;
    Pitcher()->PlayEffectToPitchError();
    Single::Engine()->GetActionToCatcher()->m_pCatchInfo.m_bErrorCatch = message.m_bErrorCatch;
    for (eZoneObject object : {eZoneObject::Zone, eZoneObject::OberinSkilArea, eZoneObject::RootPastBallMark})
        Single::StrikeZone()->SetActiveToObject(object, false);
    PlayMessages::StartPitch(Pitcher()->GetDelayeTimeToPitch());
}

// ---- runners

void KXActorPvPAICtrl_Runner::InitialController() {
    using T = KXActorPvPAICtrl_Runner;
    Receive<&T::BookingSteal, &T::OnRun, &T::StopRun, &T::RunUtrun, &T::RenewDest, &T::SetRunnerPos, &T::PossibleTagUp>(
        this);
}

// He needs his own checks only if the computer takes him over in the middle of the play.
void KXActorPvPAICtrl_Runner::SetSelfAction(KXActionHitter* runner) { runner->SetAIChecker(eRunnerTypeToAI::All); }

void KXActorPvPAICtrl_Runner::BookingSteal(const C2C_Steal& message) {
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(message.eOrder);
    if (!runner || !Single::GameState()->IsRunner(message.eOrder)) return;
    // An order that has crossed a throw to a base counts until the throw begins, with which the runners set out.
    const bool isBeforeThrow = IsStep({eGameStep::CheckPlay}) && runner->IsStateToLead();
    if (!IsStep(GameSteps::Pitch) && !isBeforeThrow) return;
    Single::GameState()->m_bStealLong = message.bStealLong;
    runner->Actor->SetPosition(message.vPos);
    if (message.bSteal) {
        runner->SetStealBase();
    } else {
        runner->CancelStealBase();
    }
}

void KXActorPvPAICtrl_Runner::OnRun(const C2C_Run& message) {
    if (!message.RunParam) return;
    const RunParam order = PacketDataExtensions::ToData(*message.RunParam);
    KXActionHitter* runner = ReportedRunner(message.iSeqId);
    if (!runner) return;
    const bool breaksAway = IsStep({eGameStep::CheckPlay}) && order.eDir == eDirectionToDepth::Front;
    // A pitch that is hit or gets away ends the steal, also if the order comes later.
    const bool isStealOver = IsStep({eGameStep::ErrorPlay, HitsPlay, FoulPlay});
    if (breaksAway || (order.eAimRun == eRunnerAimToRun::AdvanceToSteal && !isStealOver)) {
        Single::Judge()->m_bIsSteal = true;
        runner->m_eBaseOfSteal(order.eDest);
        // If he has already left his base here, it was not yet as one who steals.
        runner->SendEventToLeave(Single::GameState()->GetBaseToLinePlayer(runner->Info()->eOrderID));
    }
    if (breaksAway) Single::Camera()->SetCamera(eCameraStep::CheckPlay);
    runner->SetAnimToRun(order);
    CorrectTowards(*runner->Actor, message.vPos);
}

void KXActorPvPAICtrl_Runner::StopRun(const C2C_RunStop& message) {
    constexpr float OnThePlate = 0.4f;  // metres
    KXActionHitter* runner = ReportedRunner(message.iSeqId);
    if (!runner) return;
    const Vec3 place = runner->Actor->GetPosition(true), third = KXHardKXT::GetPosToBase(eBASE::BASE_3).Flat(),
               home = KXHardKXT::GetPosToBase(eBASE::BASE_HOME).Flat();
    const bool runsHome = runner->m_eBaseOfNext() == eBASE::BASE_HOME && runner->m_eDir() == eDirectionToDepth::Front;
    if (runsHome && (Distance(place, home) <= OnThePlate || Distance(place, third) >= Distance(home, third)))
        return runner->SafeBase(eBASE::BASE_HOME);
    if (!IsStep({eGameStep::CheckPlay})) CorrectTowards(*runner->Actor, message.vPos);
    runner->SetAnimToStop(KXUtil::StringToEnum<eRunnerTypeToRun>(message.eRun),
                          KXUtil::StringToEnum<eRunnerTypeToStop>(message.eStop));
}

void KXActorPvPAICtrl_Runner::RunUtrun(const C2C_RunUturn& message) {
    KXActionHitter* runner = ReportedRunner(message.iSeqId);
    if (!runner) return;
    runner->Actor->SetPosition(message.vPos);
    runner->SetPvPAnimToTurn(message);
}

void KXActorPvPAICtrl_Runner::RenewDest(const C2C_RenewDest& message) {
    KXActionHitter* runner = ReportedRunner(message.eOrder);
    if (!runner) return;
    if (message.iPass == RunnerPass::StandingSafe) return runner->PvPCheckIdleToSafeBase(message.eNext);
    runner->PvPRenewToTargetDest2(message.iPass, message.eNext, message.eDest);
}

void KXActorPvPAICtrl_Runner::SetRunnerPos(const C2C_RunPos& message) {
    for (const auto& [playerSeq, place] : message.listPos)
        if (const KXActionHitter* runner = ReportedRunner(playerSeq)) runner->Actor->SetPosition(place);
}

void KXActorPvPAICtrl_Runner::PossibleTagUp(const C2C_PossibleTagUp& message) {
    if (KXActionHitter* runner = ReportedRunner(message.iSeqId)) runner->ReadyPossibleTagUp();
}

// ---- fielders

void KXActorPvPAICtrl_Defender::InitialController() {
    using T = KXActorPvPAICtrl_Defender;
    Receive<&T::SetHardCatch, &T::SetCatchPlayerInfo, &T::SetCatchMotion, &T::SetCatch, &T::SetCathedAction,
            &T::SetPvPThrow, &T::SetChangeCatcher, &T::SetDefenderTargetPos, &T::SetFlowActionToSlowStopRunAim,
            &T::SetJudgeDecision>(this);
}

void KXActorPvPAICtrl_Defender::StartHitsDefense(const KXActorCtrlArgs& args) {
    if (Single::Hard()->m_bIsNoDefendding) return KXActorCtrl_Defender::StartHitsDefense(args);
    StartDefense(&KXActionDefender::SetHitsDefendding_AIPvP);
    Single::GameState()->ExceptionFakeCatch();
}

void KXActorPvPAICtrl_Defender::SetHardCatch(const C2C_HardCatch& message) {
    using enum CatchActionInfo::eNotCatch;
    KXGameState& state = *Single::GameState();
    Single::Engine()->Pause(false, ePauseReason::PeerCatch);
    state.PvPCatchInfo = true;
    state.vPvPFlyError = message.vFlyError;
    state.PvPLowError = message.vLowError;
    for (const auto& [playerSeq, draws] : message.dicHardCatch) {
        KXActionDefender_PvPAI* fielder = draws.size() == 3 ? FielderInPlay(playerSeq) : nullptr;
        if (!fielder) continue;
        fielder->ForgetCatchMotion();
        fielder->m_pCatchActionInfo.m_bHardCatchCheck = draws[0] == true;
        fielder->m_pCatchActionInfo.m_eNotCatch = draws[1] == true   ? Error
                                                  : draws[2] == true ? DelayCatch
                                                                     : CatchActionInfo::eNotCatch{};
    }
}

void KXActorPvPAICtrl_Defender::SetCatchPlayerInfo(const C2C_CatchPlayerInfo& message) {
    if (!IsStep({HitsPlay, FoulPlay, ErrorPlay})) return;
    const auto unpack = [](const std::shared_ptr<pd_CatchBallInfo>& record) -> KXGameState::CatchInfo {
        if (!record || !record->m_pBallHistory) return nullptr;
        auto plan = std::make_shared<CatchBallInfo>(PacketDataExtensions::ToData(*record));
        plan->m_iTicToStatOfWait -= Single::GameStep()->m_iCallCnt;  // counted from now
        return plan;
    };
    const auto unpackAll = [&](const auto& records, auto& plans) {
        plans.Clear();
        for (const auto& record : records)
            if (const auto plan = unpack(record)) plans.Set(plan->m_eDefPos, plan);
    };
    KXGameState& state = *Single::GameState();
    state.m_pFlyCatchInfo = unpack(message.m_pFlyCatchInfo);
    state.m_pBoundCatchInfo = unpack(message.m_pBoundCatchInfo);
    state.m_pFlyFakeCatchInfo = unpack(message.m_pFlyFakeCatchInfo);
    state.m_pBoundFakeCatchInfo = unpack(message.m_pBoundFakeCatchInfo);
    unpackAll(message.dicCatchBallInfo, state.dicCatchBallInfo);
    unpackAll(message.dicFakeCatchBallInfo, state.dicFakeCatchBallInfo);
    // Whom this client's own plan let feign a catch may be the one who makes it.
    KXUtil::ForEachToDefender([](KXActionDefender* fielder) { fielder->m_bFakeCatch = false; });
}

// Whichever client comes first leaves a note, and the other takes it away.
void KXActorPvPAICtrl_Defender::SetCatchMotion(const C2C_CatchMotion& message) {
    auto& motions = Single::GameState()->PvPDicCatchMotion;
    KXActionDefender_PvPAI* fielder = FielderInPlay(message.ePosition);
    if (!fielder) return;
    const auto motion = KXUtil::StringToEnum<eStateToDefender>(message.eMotion);
    if (!motions.Remove(message.ePosition)) motions.Set(message.ePosition, motion);
    fielder->HearCatchMotion(motion);
}

void KXActorPvPAICtrl_Defender::SetCatch(const C2C_Catch& message) {
    KXGameState& state = *Single::GameState();
    KXActionDefender* fielder = FielderInPlay(message.ePosition);
    if (!fielder) return;
    // His own note may be of a tick in which he could have caught, and didn't.
    state.PvPEarlyCatch.Remove(message.ePosition);
    if (fielder->IsHaveBall()) return;
    // In each tick of the catch itself, but no more in the motion that follows it.
    const bool asksForBall = fielder->m_bCathchingAction && !DefenderSets::StateToRunHold.Has(fielder->GetNowState());
    const bool hasReachedInVain = !asksForBall && !state.PvPDicCatchMotion.Has(message.ePosition);
    if (hasReachedInVain) {
        fielder->SetCatchBall({}, false);
    } else {
        state.PvPEarlyCatch.Set(message.ePosition, true);
    }
}

void KXActorPvPAICtrl_Defender::SetCathedAction(const C2C_CatchedAction& message) {
    KXActionDefender* fielder = message.pCatchedAction ? FielderInPlay(message.iSeqID) : nullptr;
    if (!fielder) return;
    Single::Engine()->Pause(false, ePauseReason::PeerThrow);
    KXPvPMgr::Instance()->m_listKxCathedInfo.push_back({message.iSeqID, message.bIsNoIdle, message.bIsNoThrowToHold,
                                                        PacketDataExtensions::ToData(*message.pCatchedAction)});
    // One who waits without the ball has yet to catch it here, and asks again then.
    if (fielder->IsHaveBall() || !Single::GameState()->bWaitCatch) fielder->SetCathedAction();
}

void KXActorPvPAICtrl_Defender::SetPvPThrow(const C2C_ThrowInfo& message) {
    KXActor* player = Single::Engine()->GetActorToDefender(message.m_iPlayerSeq, true);
    KXActionDefender_PvPAI* fielder = message.ThrowInfo ? FielderInPlay(player) : nullptr;
    // Written at once, for the play can end here before the throw is replayed or even reported.
    if (message.bError) Single::Recorder()->WriteRecordToThrowError(player, fielder && message.bSavesBatter);
    if (!fielder) return;
    KXPlayerInfo& info = *fielder->Info();
    info.SkillRecordInfo.nSkillStateValue = message.skillValue;
    info.SkillRecordInfo.listSkillStateBuffValue = message.skillBuffValue;
    info.GetThrowAccuracySkill(true);  // asked only for the effects that they show
    info.GetStatToAddThrow(true);
    const float secondsUnderWay = static_cast<float>(message.SendPing + KXPvPMgr::Instance()->GetPing()) / 2000;
    KXPvPMgr::Instance()->m_listKxThrowInfo.push_back(
        {.iPlayerSeqID = message.m_iPlayerSeq,
         .eDefender = KXUtil::StringToEnum<eStateToDefender>(message.ThrowMotion),
         .iDelayTic = std::abs(message.iWaitTic),
         .bError = message.bError,
         .pThrowInfo = PacketDataExtensions::ToData(*message.ThrowInfo),
         .iSyncTic = std::max(0, ToInt(secondsUnderWay / Clock::TickLength))});
    fielder->SetPvPThrow();
}

void KXActorPvPAICtrl_Defender::SetChangeCatcher(const C2C_ChangeCatcher& message) {
    if (KXActionDefender_PvPAI* fielder = FielderInPlay(message.eDefender))
        fielder->ChangeCatcher(message.bStartThrow, message.bPass, message.eCatcher, message.iChangeCatcher);
}

void KXActorPvPAICtrl_Defender::SetDefenderTargetPos(const C2C_DefenderTargetPos& message) {
    for (const auto& target : message.list) {
        KXActionDefender* fielder = FielderInPlay(target->iSeqId);
        if (!fielder) continue;
        if (target->iTargetIndex == (fielder->IsHaveBall() ? 1 : 0))
            fielder->m_pRunInfo.m_vTargetPos = target->vTargetPos;
        if (IsStep({HitsPlay}) && !Single::Engine()->GetCurrentBall()->IsHitFlyBall() &&
            !(target->vSyncPos == Roles::NoSyncPosition))
            CorrectTowards(*fielder->Actor, target->vSyncPos);
    }
}

void KXActorPvPAICtrl_Defender::SetFlowActionToSlowStopRunAim(const C2C_FlowActionToSlowStopRunAim& message) {
    for (const auto& stop : message.list) {
        KXActionDefender* fielder = FielderInPlay(stop->eDefender);
        if (!fielder) continue;
        fielder->Actor->SetPosition(stop->vPos);
        fielder->Actor->SetEulerRotation(stop->vRotate);
        fielder->SetFlowActionToSlowStopRunAim();
    }
}

// A call is made when this client's play comes to the same moment; it may have been there already.
void KXActorPvPAICtrl_Defender::SetJudgeDecision(const C2C_JudgeDecision& message) {
    const KXActionDefender* fielder = message.pDecision ? FielderInPlay(message.pDecision->eDefender) : nullptr;
    if (!fielder || !Single::Engine()->GetActionToAttacker(message.pDecision->eOrder)) return;
    KXGameState& state = *Single::GameState();
    const auto call = std::make_shared<pd_JudgeDecision>(*message.pDecision);
    call->bCheck = false;
    call->iForceDecisionTic = pd_JudgeDecision().iForceDecisionTic;
    if (const auto earlier = state.PvPDicJudgeDecision.Get(call->eOrder)) ApplyCall(*earlier);

    const bool isCaughtHere = call->eDecision == ePvPJudgeDecision::FlyOut && fielder->IsHaveBall();
    const bool hasArrivedHere = !state.IsRunner(call->eOrder) || state.IsSafeRunner(call->eOrder);
    if (!isCaughtHere && !hasArrivedHere && !state.PvPEarlyJudgeDecision.Has(call->eOrder))
        return void(state.PvPDicJudgeDecision.Set(call->eOrder, call));
    state.PvPEarlyJudgeDecision.Set(call->eOrder, nullptr);
    ApplyCall(*call);
}

void KXActorPvPAICtrl_Defender::PvPAIJudgeDecision(const KXActorCtrlArgs&) {
    const auto calls = Single::GameState()->PvPDicJudgeDecision;
    for (const auto& [runner, call] : calls) ApplyCall(*call);
}
