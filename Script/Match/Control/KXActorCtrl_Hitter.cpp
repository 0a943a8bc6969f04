#include "Script/Match/Control/KXActorCtrl_Hitter.h"

#include "Script/Data/Rules/HardValueTable.h"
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

KXActorCtrl_Hitter::KXActorCtrl_Hitter(eCtrlMode mode) : KXActorCtrl(mode) {
    // The controller that this one replaces still listens.
    Single::Judge()->EventCreateBall.Add(Call<&KXActorCtrl_Hitter::OnBallEventToCreate>(this), true);
    Single::Judge()->EventDelBall.Add(Call<&KXActorCtrl_Hitter::OnBallEventToDel>(this), true);
}
void KXActorCtrl_Hitter::FinalController() {
    KXJudge* judge = Single::Judge();
    judge->EventCreateBall.Del(Call<&KXActorCtrl_Hitter::OnBallEventToCreate>(this));
    judge->EventDelBall.Del(Call<&KXActorCtrl_Hitter::OnBallEventToDel>(this));
    for (const auto& ball : judge->GetListToBall()) Unhook(ball.get());
}
bool KXActorCtrl_Hitter::Run(int commandID, const KXActorCtrlArgs& args) {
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
    return RunOf(this, Rows, commandID, args);
}

// ---- a new batter

void KXActorCtrl_Hitter::CreateHitter() {
    KXTeam* team = Single::Engine()->GetTeamToAttack();
    KXActor* hitter = team->CreateHitter();
    team->m_bKeepHitter = false;
    ++Single::GameState()->m_iHitterCntOfInning;
    if (!hitter) return;
    hitter->RecordToHitter.Initialize();
    hitter->RecordToHitter.InitToHitterInPlayReady();
    hitter->m_pInfo->m_fBPToError += KXHardKXT::GetErrorBalancePoint();
    hitter->m_pInfo->SkillRecordInfo.ResetContinuousLookAt();
    if (KXActor* pitcher = Single::Engine()->GetActorToPitcher()) pitcher->m_pInfo->SkillRecordInfo.ResetPitchTypes();
}
void KXActorCtrl_Hitter::SetPositionToDefault() {
    KXActionHitter* hitter = Hitter();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!hitter || !pitcher) return;
    hitter->SetHitterPosition(pitcher->m_pInfo->eThrowingHand());
    hitter->SetSafeBaseInfo(eBASE::BASE_HOME);
}
void KXActorCtrl_Hitter::InitHitterAction() {
    if (KXActionHitter* hitter = Hitter()) hitter->InitNewHitter();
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
    KXActionHitter* hitter = Hitter();
    if (!hitter) return;
    hitter->Info()->iBuffSpeed = 0;
    hitter->ToggleActor(eActorType::Hitter, true);
    hitter->SetAnimToEnterHitter();
}
void KXActorCtrl_Hitter::WriteRecordToEnterHitter() {
    KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (!hitter) return;
    hitter->m_pInfo->DecreaseHealthToHitter();
    hitter->RecordToHitter.iEnterOutCount = Single::GameState()->m_iOutCount;
    Single::Recorder()->WriteRecordToPlayCount(hitter, eActorType::Hitter);
    hitter->m_pInfo->SkillRecordInfo.ResetToEnter();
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
    KXGameEngineKXT* engine = Single::Engine();
    KXActor* hitter = engine->GetActorToNowHitter(false);
    if (!hitter || engine->GetTeamToAttack()->m_bKeepHitter) return;
    Single::Recorder()->WriteRecordToOneHitter(hitter, engine->GetActorToPitcher(), engine->GetTeamToAttack());
}
void KXActorCtrl_Hitter::ChangeHitter(const KXActorCtrlArgs&) {
    if (KXActor* newcomer = Single::GameState()->GetActorToChangeHitter()) {
        Single::Engine()->GetTeamToAttack()->ChangeHitter(newcomer);
    } else {
        KXUtil::LogError("코드체크필수!! ChangeHitter명령이 왔는데 등록된 교체선수가 없습니다.!!");
    }
}

// ---- at the plate

void KXActorCtrl_Hitter::BeforeInitBattingValue(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->BeforeInitBattingReady();
}
void KXActorCtrl_Hitter::InitBattingValue(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->InitBattingReady();
    SetPositionToDefault();
    InitReadyToJudge();
}
void KXActorCtrl_Hitter::SetActionToIdle() {
    KXActionHitter* hitter = Hitter();
    if (!hitter) return;
    hitter->ToggleActor(eActorType::Hitter, true);
    if (!Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::StealLesson)) hitter->SetAnimToHitterIdle(0);
}
void KXActorCtrl_Hitter::PitcherPitchingStart(const KXActorCtrlArgs&) {
    if (Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::StealLesson)) return;
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimToPitchingStart(0);
}
void KXActorCtrl_Hitter::SetActionToReadySwing() {
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimToSwingReady(0);
}
void KXActorCtrl_Hitter::SetHitTiming(bool isSimulated) {
    KXActionHitter* hitter = Hitter();
    if (!hitter) return;
    HitterInfo& info = hitter->m_pHitterInfo;
    if (!info.m_bSimulCtrl) info.m_iHitTiming = hitter->GetSwingTiming();
    info.m_bSimulCtrl = isSimulated;
}
void KXActorCtrl_Hitter::BuntCancle(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimBuntCancel();
}
void KXActorCtrl_Hitter::WithdrawBunt() {
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimBuntCancel();
    // From the wind-up on the fielders stay where they are: they may be on their way to a base that a thief runs for.
    constexpr StepSet PitchIsOn = StepSet::From(eGameStep::StartPitch, eGameStep::DecisionBall);
    if (!Single::GameStep()->IsCurrentStep(PitchIsOn)) PutFieldersIntoShift();
}
void KXActorCtrl_Hitter::PutFieldersIntoShift() {
    const KXActorCtrlArgs args({eDefensePosition::PITCHER});
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::ShiftPlayImmediate), &args);
}
void KXActorCtrl_Hitter::NoSwing(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimToNoSwing();
}
void KXActorCtrl_Hitter::SideHitArea(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimToSideHitArea();
}
void KXActorCtrl_Hitter::MoveToDogout(const KXActorCtrlArgs&) {
    KXActionHitter* hitter = Hitter();
    if (!hitter) return;
    hitter->ToggleActor(eActorType::Runner, true);
    hitter->SetAnimRunToDougout(Single::Engine()->GetTeamToAttack()->GetPosToDougOut());
}
void KXActorCtrl_Hitter::StrikeOut(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->SetAnimToNoSwingOut();
}
void KXActorCtrl_Hitter::FourBall(const KXActorCtrlArgs&) {
    KXActionHitter* hitter = Hitter();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!hitter || !pitcher) return;
    hitter->SetAnimToFourBall(pitcher->m_pInfo->eOrderID);
    hitter->SendEventToLeave(Single::GameState()->GetBaseToSafePlayer(hitter->Info()->eOrderID));
}
void KXActorCtrl_Hitter::FaceExpresToSmile(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->Model()->SetFaceExpression(eFaceExpression::Smile);
}
void KXActorCtrl_Hitter::EnableHUD(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->Actor->SetHUD(true);
}
void KXActorCtrl_Hitter::DisableHUD(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->Actor->SetHUD(false);
}
void KXActorCtrl_Hitter::DisableBat(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Hitter()) hitter->Model()->ToggleToParts(ePlayerMesh::Bat, false);
}
void KXActorCtrl_Hitter::ResetBatUIPosition(const KXActorCtrlArgs&) {
    Single::StrikeZone()->SetPosition(eZoneObject::Bat_Normal, Single::HardValue()->v_BatCenter);
    Single::StrikeZone()->m_eBatDirection = eBatDirection::None;
}

// ---- the pitched ball

void KXActorCtrl_Hitter::OnBallEventToCreate(KXBall* ball) { Hook(ball); }
void KXActorCtrl_Hitter::Hook(KXBall* ball) {
    if (!ball) return;
    const HardValueTable& values = *Single::HardValue();
    auto Ticks = [](int frame) { return Single::Timer()->GetFixedTicToAnimFrame(frame); };
    auto Scaled = [](int ticks) {  // ticks before the pitch ends
        return KXTimerKXT::GetRevisionAbility(static_cast<float>(ticks));
    };
    const int swingTics = Scaled(Ticks(values.i_HT_AutoHittingFrame) + Ticks(values.i_HT_SwingStartFrame));
    ball->AddEventFunc(eBallEvent::PitchToPassAutoSwingPoint, Call<&KXActorCtrl_Hitter::OnBallEventAutoSwing>(this));
    ball->AddEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToSwingStart>(this),
                       swingTics);
    ball->AddEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToDeadBall>(this),
                       Scaled(Ticks(values.i_HT_DeadBallFrame)));
    ball->AddEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToBuntting>(this),
                       Scaled(Ticks(values.i_HT_BunttingFrame)));
}
void KXActorCtrl_Hitter::Unhook(KXBall* ball) {
    if (!ball) return;
    ball->DelEventFunc(eBallEvent::PitchToPassAutoSwingPoint, Call<&KXActorCtrl_Hitter::OnBallEventAutoSwing>(this));
    ball->DelEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToSwingStart>(this));
    ball->DelEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToDeadBall>(this));
    ball->DelEventFunc(eBallEvent::FrameToEndPitch, Call<&KXActorCtrl_Hitter::OnBallEventToBuntting>(this));
}
void KXActorCtrl_Hitter::OnBallEventToDel(KXBall* ball) { Unhook(ball); }
void KXActorCtrl_Hitter::OnBallEventToSwingStart() {
    KXActionHitter* hitter = Hitter();
    if (hitter && !hitter->IsStateToBunt()) hitter->SetAnimToSwingStart();
}
void KXActorCtrl_Hitter::OnBallEventAutoSwing() {
    const KXActionHitter* hitter = Hitter();
    const KXCoach* coach = Single::Coach();
    if (!hitter || hitter->IsDoSwing() || hitter->IsStateToBunt() || hitter->IsStateToDeadBall()) return;
    Single::InGameTutorial()->PlayToHitSwing();
    if (KXHardKXT::IsPvPMode() && KXPvPMgr::Instance()->Facts.eWait != ePvPWaitType::None) return;
    if (coach->IsAISwing || coach->IsAutoSwing) SetActionToSwing(coach->IsAISwing, 0);
}
void KXActorCtrl_Hitter::OnBallEventToBuntting() {
    if (Hitter() && !Hitter()->IsDoSwing()) SetActionToBunt();
}
void KXActorCtrl_Hitter::OnBallEventToDeadBall() {
    KXActionHitter* hitter = Hitter();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (!hitter || !pitcher || !pitcher->m_pPitchInfo.IsErrorPitch()) return;
    if (hitter->GetDirectionToHand() == pitcher->GetDirToErrorPitch())
        hitter->SetAnimToDeadBall(pitcher->Info()->eOrderID);
}
