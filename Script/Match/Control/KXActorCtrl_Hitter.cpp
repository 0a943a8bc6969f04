#include "Script/Match/Control/KXActorCtrl_Hitter.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

KXActionHitter* KXActorCtrl_Hitter::Hitter() { return Single::Engine()->GetActionToNowHitter(false); }

KXActorCtrl_Hitter::KXActorCtrl_Hitter(eCtrlMode pMode) : KXActorCtrl(pMode) {
    // The controller that this one replaces still listens.
    Single::Judge()->EventCreateBall.Add(Call<&KXActorCtrl_Hitter::OnBallEventToCreate>(this), true);
    Single::Judge()->EventDelBall.Add(Call<&KXActorCtrl_Hitter::OnBallEventToDel>(this), true);
}
void KXActorCtrl_Hitter::FinalController() {
    KXJudge* pJudge = Single::Judge();
    pJudge->EventCreateBall.Del(Call<&KXActorCtrl_Hitter::OnBallEventToCreate>(this));
    pJudge->EventDelBall.Del(Call<&KXActorCtrl_Hitter::OnBallEventToDel>(this));
    for (const auto& pBall : pJudge->GetListToBall()) Unhook(pBall.get());
}
bool KXActorCtrl_Hitter::Run(int iCommandID, const KXActorCtrlArgs& CtrlArgs) {
    using T = KXActorCtrl_Hitter;
    using enum eCtrlToHitter;
    static constexpr CommandRow<T, eCtrlToHitter> Rows[] = {
        {EnterToAttacker, &T::EnterToAttacker},
        {RecordToNowHitter, &T::RecordToNowHitter},
        {EnterToNewHitter, &T::EnterToNewHitter},
        {EnterToTutorialNewHitter, &T::EnterToTutorialNewHitter},
        {ChallengeModeEnterToHitter, &T::ChallengeModeEnterToHitter},
        {BeforeInitBattingValue, &T::BeforeInitBattingValue},
        {InitBattingValue, &T::InitBattingValue},
        {ReadyHitter, &T::ReadyHitter},
        {IdleHitter, &T::IdleHitter},
        {PitchingStart, &T::PitcherPitchingStart},
        {HitTiming, &T::HitTiming},
        {CheckFakeBunt, &T::CheckFakeBunt},
        {CheckBuntAI, &T::CheckBuntAI},
        {BuntCancle, &T::BuntCancle},
        {ReadyBatting, &T::ReadyBatting},
        {NoSwing, &T::NoSwing},
        {EndBatting, &T::EndBatting},
        {DeadBall, &T::DeadBall},
        {SideHitArea, &T::SideHitArea},
        {MoveToDogout, &T::MoveToDogout},
        {StrikeOut, &T::StrikeOut},
        {FourBall, &T::FourBall},
        {ChangeHitter, &T::ChangeHitter},
        {CheckAIToChangeHitter, &T::CheckAIToChangeHitter},
        {FaceExpresToSmile, &T::FaceExpresToSmile},
        {EnableHUD, &T::EnableHUD},
        {DisableHUD, &T::DisableHUD},
        {ShowBallMark, &T::ShowBallMark},
        {DisableBat, &T::DisableBat},
        {ResetBatUIPosition, &T::ResetBatUIPosition},
    };
    static_assert(ListsAllUpTo(Rows, ResetBatUIPosition));
    return RunOf(this, Rows, iCommandID, CtrlArgs);
}

// ---- a new batter

void KXActorCtrl_Hitter::CreateHitter() {
    KXTeam* pTeam = Single::Engine()->GetTeamToAttack();
    KXActor* pHitter = pTeam->CreateHitter();
    pTeam->m_bKeepHitter = false;
    ++Single::GameState()->m_iHitterCntOfInning;
    if (!pHitter) return;
    pHitter->RecordToHitter.Initialize();
    pHitter->RecordToHitter.InitToHitterInPlayReady();
    pHitter->m_pInfo->m_fBPToError += KXHardKXT::GetErrorBalancePoint();
    pHitter->m_pInfo->SkillRecordInfo.ResetContinuousLookAt();
    if (KXActor* pPitcher = Single::Engine()->GetActorToPitcher()) pPitcher->m_pInfo->SkillRecordInfo.ResetPitchTypes();
}
void KXActorCtrl_Hitter::SetPositionToDefault() {
    KXActionHitter* pHitter = Hitter();
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pHitter || !pPitcher) return;
    pHitter->SetHitterPosition(pPitcher->m_pInfo->eThrowingHand());
    pHitter->SetSafeBaseInfo(eBASE::BASE_HOME);
}
void KXActorCtrl_Hitter::InitHitterAction() {
    if (KXActionHitter* pHitter = Hitter()) pHitter->InitNewHitter();
    SetPositionToDefault();
    Single::Coach()->SetCalcHittingArea();
}
void KXActorCtrl_Hitter::InitReadyToJudge() { Single::Judge()->InitToHitterValue(); }
void KXActorCtrl_Hitter::InitGameStateToEnterHitter() {
    if (Single::GameState()->GetActorToChangeHitter()) return;
    InitReadyToJudge();
    Single::GameState()->InitToEnterHitter_ScoreBoard();
}
void KXActorCtrl_Hitter::SetActionToEnter() {
    KXActionHitter* pHitter = Hitter();
    if (!pHitter) return;
    pHitter->Info()->iBuffSpeed = 0;
    pHitter->ToggleActor(eActorType::Hitter, true);
    pHitter->SetAnimToEnterHitter();
}
void KXActorCtrl_Hitter::WriteRecordToEnterHitter() {
    KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (!pHitter) return;
    pHitter->m_pInfo->DecreaseHealthToHitter();
    pHitter->RecordToHitter.iEnterOutCount = Single::GameState()->m_iOutCount;
    Single::Recorder()->WriteRecordToPlayCount(pHitter, eActorType::Hitter);
    pHitter->m_pInfo->SkillRecordInfo.ResetToEnter();
}
void KXActorCtrl_Hitter::EnterToNewHitter(const KXActorCtrlArgs&) {
    CreateHitter();
    InitHitterAction();
    InitGameStateToEnterHitter();
    SetActionToEnter();
    WriteRecordToEnterHitter();
}
void KXActorCtrl_Hitter::EnterToTutorialNewHitter(const KXActorCtrlArgs&) {
    Single::Engine()->GetTeamToAttack()->CreateHitter(eOrderHitters::Hitter_4);
    InitHitterAction();
    InitGameStateToEnterHitter();
    WriteRecordToEnterHitter();
}
void KXActorCtrl_Hitter::ChallengeModeEnterToHitter(const KXActorCtrlArgs&) {
    CreateHitter();
    InitHitterAction();
    SetActionToEnter();
    WriteRecordToEnterHitter();
}
void KXActorCtrl_Hitter::RecordToNowHitter(const KXActorCtrlArgs&) {
    KXGameEngineKXT* pEngine = Single::Engine();
    KXActor* pHitter = pEngine->GetActorToNowHitter(false);
    if (!pHitter || pEngine->GetTeamToAttack()->m_bKeepHitter) return;
    Single::Recorder()->WriteRecordToOneHitter(pHitter, pEngine->GetActorToPitcher(), pEngine->GetTeamToAttack());
}
void KXActorCtrl_Hitter::ChangeHitter(const KXActorCtrlArgs&) {
    if (KXActor* pNew = Single::GameState()->GetActorToChangeHitter()) {
        Single::Engine()->GetTeamToAttack()->ChangeHitter(pNew);
    } else {
        KXUtil::LogError("코드체크필수!! ChangeHitter명령이 왔는데 등록된 교체선수가 없습니다.!!");
    }
}

// ---- at the plate

void KXActorCtrl_Hitter::BeforeInitBattingValue(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->BeforeInitBattingReady();
}
void KXActorCtrl_Hitter::InitBattingValue(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->InitBattingReady();
    SetPositionToDefault();
    InitReadyToJudge();
}
void KXActorCtrl_Hitter::SetActionToIdle() {
    KXActionHitter* pHitter = Hitter();
    if (!pHitter) return;
    pHitter->ToggleActor(eActorType::Hitter, true);
    if (!Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::StealLesson)) pHitter->SetAnimToHitterIdle(0);
}
void KXActorCtrl_Hitter::PitcherPitchingStart(const KXActorCtrlArgs&) {
    if (Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::StealLesson)) return;
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimToPitchingStart(0);
}
void KXActorCtrl_Hitter::SetActionToReadySwing() {
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimToSwingReady(0);
}
void KXActorCtrl_Hitter::SetHitTiming(bool bSimulCtrl) {
    KXActionHitter* pHitter = Hitter();
    if (!pHitter) return;
    HitterInfo& info = pHitter->m_pHitterInfo;
    if (!info.m_bSimulCtrl) info.m_iHitTiming = pHitter->GetSwingTiming();
    info.m_bSimulCtrl = bSimulCtrl;
}
void KXActorCtrl_Hitter::BuntCancle(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimBuntCancel();
}
void KXActorCtrl_Hitter::WithdrawBunt() {
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimBuntCancel();
    // From the wind-up on the fielders stay where they are: they may be on their way to a base that a thief runs for.
    constexpr StepSet PitchIsOn = StepSet::From(eGameStep::StartPitch, eGameStep::DecisionBall);
    if (!Single::GameStep()->IsCurrentStep(PitchIsOn)) PutFieldersIntoShift();
}
void KXActorCtrl_Hitter::PutFieldersIntoShift() {
    const KXActorCtrlArgs args({eDefensePosition::PITCHER});
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::ShiftPlayImmediate), &args);
}
void KXActorCtrl_Hitter::NoSwing(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimToNoSwing();
}
void KXActorCtrl_Hitter::SideHitArea(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimToSideHitArea();
}
void KXActorCtrl_Hitter::MoveToDogout(const KXActorCtrlArgs&) {
    KXActionHitter* pHitter = Hitter();
    if (!pHitter) return;
    pHitter->ToggleActor(eActorType::Runner, true);
    pHitter->SetAnimRunToDougout(Single::Engine()->GetTeamToAttack()->GetPosToDougOut());
}
void KXActorCtrl_Hitter::StrikeOut(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->SetAnimToNoSwingOut();
}
void KXActorCtrl_Hitter::FourBall(const KXActorCtrlArgs&) {
    KXActionHitter* pHitter = Hitter();
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pHitter || !pPitcher) return;
    pHitter->SetAnimToFourBall(pPitcher->m_pInfo->eOrderID);
    pHitter->SendEventToLeave(Single::GameState()->GetBaseToSafePlayer(pHitter->Info()->eOrderID));
}
void KXActorCtrl_Hitter::FaceExpresToSmile(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->Model()->SetFaceExpression(eFaceExpression::Smile);
}
void KXActorCtrl_Hitter::EnableHUD(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->Actor->SetHUD(true);
}
void KXActorCtrl_Hitter::DisableHUD(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->Actor->SetHUD(false);
}
void KXActorCtrl_Hitter::DisableBat(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Hitter()) pHitter->Model()->ToggleToParts(ePlayerMesh::Bat, false);
}
void KXActorCtrl_Hitter::ResetBatUIPosition(const KXActorCtrlArgs&) {
    Single::StrikeZone()->SetPosition(eZoneObject::Bat_Normal, Single::HardValue()->v_BatCenter);
    Single::StrikeZone()->m_eBatDirection = eBatDirection::None;
}

// ---- the pitched ball

void KXActorCtrl_Hitter::OnBallEventToCreate(KXBall* pBall) { Hook(pBall); }
void KXActorCtrl_Hitter::Hook(KXBall* pBall) {
    if (!pBall) return;
    const HardValueTable& value = *Single::HardValue();
    auto Ticks = [](int iFrame) { return Single::Timer()->GetFixedTicToAnimFrame(iFrame); };
    auto Scaled = [](int iTicks) {
        return KXTimerKXT::GetRevisionAbility(static_cast<float>(iTicks));
    };  // ticks before the pitch ends
    const int iSwing = Scaled(Ticks(value.i_HT_AutoHittingFrame) + Ticks(value.i_HT_SwingStartFrame));
    pBall->AddEventFunc(eBallEvent::PitchToPassAutoSwingPoint, Call<&KXActorCtrl_Hitter::OnBallEventAutoSwing>(this));
    pBall->AddEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToSwingStart>(this), iSwing);
    pBall->AddEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToDeadBall>(this),
                        Scaled(Ticks(value.i_HT_DeadBallFrame)));
    pBall->AddEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToBuntting>(this),
                        Scaled(Ticks(value.i_HT_BunttingFrame)));
}
void KXActorCtrl_Hitter::Unhook(KXBall* pBall) {
    if (!pBall) return;
    pBall->DelEventFunc(eBallEvent::PitchToPassAutoSwingPoint, Call<&KXActorCtrl_Hitter::OnBallEventAutoSwing>(this));
    pBall->DelEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToSwingStart>(this));
    pBall->DelEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToDeadBall>(this));
    pBall->DelEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToBuntting>(this));
}
void KXActorCtrl_Hitter::OnBallEventToDel(KXBall* pBall) { Unhook(pBall); }
void KXActorCtrl_Hitter::OnBallEventToSwingStart() {
    KXActionHitter* pHitter = Hitter();
    if (pHitter && !pHitter->IsStateToBunt()) pHitter->SetAnimToSwingStart();
}
void KXActorCtrl_Hitter::OnBallEventAutoSwing() {
    const KXActionHitter* pHitter = Hitter();
    const KXCoach* pCoach = Single::Coach();
    if (!pHitter || pHitter->IsDoSwing() || pHitter->IsStateToBunt() || pHitter->IsStateToDeadBall()) return;
    Single::InGameTutorial()->PlayToHitSwing();
    if (KXHardKXT::IsPvPMode() && KXPvPMgr::Instance()->Facts.eWait != ePvPWaitType::None) return;
    if (pCoach->IsAISwing || pCoach->IsAutoSwing) SetActionToSwing(pCoach->IsAISwing, 0);
}
void KXActorCtrl_Hitter::OnBallEventToBuntting() {
    if (Hitter() && !Hitter()->IsDoSwing()) SetActionToBunt();
}
void KXActorCtrl_Hitter::OnBallEventToDeadBall() {
    KXActionHitter* pHitter = Hitter();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (!pHitter || !pPitcher || !pPitcher->m_pPitchInfo.IsErrorPitch()) return;
    if (pHitter->GetDirectionToHand() == pPitcher->GetDirToErrorPitch())
        pHitter->SetAnimToDeadBall(pPitcher->Info()->eOrderID);
}
