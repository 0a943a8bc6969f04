#include "Script/Match/Step/KXStep_Opening.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

namespace {
float Quick(float fSeconds) {  // the simulation shows its entrances briefly
    return Single::GameStep()->IsStepType(eGameStepType::HitSimul) ? 0.5f : fSeconds;
}
}  // namespace

void KXStep_CheckSnapShot::SetTactics() {
    KXGameState* pState = Single::GameState();
    auto Read = [](const char* strKey, auto& eMode, auto eDefault) {
        const int iDefault = static_cast<int>(eDefault);
        if (!EncryptedPlayerPrefs::HasKey(strKey)) EncryptedPlayerPrefs::SetInt(strKey, iDefault);
        eMode = static_cast<std::decay_t<decltype(eMode)>>(EncryptedPlayerPrefs::GetInt(strKey, iDefault));
    };
    Read("eSimulHitModeToValue", pState->m_eSimulHitMode, eSimulCtrlHit::Medium);
    Read("eSimulPitchModeToValue", pState->m_eSimulPitchMode, eSimulCtrlPitch::Shuffle);
    Read("eSimulChangeModeToValue", pState->m_eSimulChangeMode, eSimulCtrlChange::Medium);
    Read("SimulCtrlDefnederModeToValue", pState->m_eSimulCtrlDefnederMode, eSimulCtrlDefender::None);
    Read("eSimulCtrlRunnerModeToValue", pState->m_eSimulCtrlRunnerMode, eSimulCtrlRunner::None);
}

// ---- start

// Effects that loop at a place outlive the match that began them.
void KXStep_IngameUI::InitialStep() { Single::Effect()->EffectToAllStop(); }

void KXStep_StartGame::InitialStep() {
    Single::GameInfo()->m_bInGame = true;
    EncryptedPlayerPrefs::SetString(KXCoach::KeyOfHitData(), "NULL");
    InitGameState();
    std::string strZone = EncryptedPlayerPrefs::GetString("eStadiumTimeZone");
    Single::GameData()->Stadium()->SetStadiumTimeZone(
        ValueOf<PacketData::eStadiumTimeZone>(strZone).value_or(PacketData::eStadiumTimeZone::DayTime));
    ReadyActors();
}
void KXStep_StartGame::InitGameState() {
    Single::GameState()->InitToStartGame();
    Single::GameState()->InitToStartInning();
    Single::GameState()->AddInning();
    Single::Timer()->SetGameSpeed(1);
}
void KXStep_StartGame::ReadyActors() {
    Single::GameState()->ChangeTurns();
    Single::Engine()->SetActorAction();
}

void KXStep_StartGameClubInfo::InitialStep() {
    CreateSkip("StartGameClubInfo", Call<&KXStep_StartGameClubInfo::StartClubInfo>(this), true, 1.5f);
}
void KXStep_StartGameClubInfo::StartClubInfo() {
    CreateSkip("EndGameClubInfo", Call<&KXStep_StartGameClubInfo::EndClubInfo>(this), true, 5);
}
void KXStep_StartGameClubInfo::FinalStep() {
    DeleteSkip("StartGameClubInfo");
    DeleteSkip("EndGameClubInfo");
}

// ---- change of sides

void KXStep_ChangeTurns::InitialStep() {
    SetCamera(eCameraStep::ChangeTurns);
    Single::GameState()->AddInning();
    CreateSkip("ChangeTurns", Call<&KXStep_ChangeTurns::OnUIEventToSkip>(this), true, 2);
}
void KXStep_ChangeTurns::OnUIEventToSkip() {
    KXGameEngineKXT* pEngine = Single::Engine();
    Single::GameState()->InitToStartInning();
    pEngine->ChangeTurns();
    Ctrl(D::RecordToPlayCount);
    for (KXTeam* pTeam : {pEngine->GetTeamToHome(), pEngine->GetTeamToAway()}) pTeam->SetAttributeStatToChangeInning();
    for (KXTeam* pTeam : {pEngine->GetTeamToHome(), pEngine->GetTeamToAway()}) pTeam->SetInitTodayRecord();
    MoveTo(NextStep());
}

// ---- a pitcher walks up

void KXStep_EnterPitcher::CtrlActorsToStart() {
    Ctrl({D::DelEventToEnter, D::SkipToStandReadyPositioning, D::Stretch, D::DisableHUD});
    Ctrl({R::ClearRunner, R::StopAutoRunning, R::RecordToMainSafeBase, R::CombackBaseToWalk, R::DisableHUD});
    Ctrl({H::SideHitArea, H::DisableHUD});
    Ctrl({C::ToggleOn, C::Sign});
    Ctrl({P::Stretch, P::DisableHUD});
    CtrlToAllJudge(J::EnterPlayer);
    CtrlToAllJudge(J::MoveAIOff);
}
void KXStep_EnterPitcher::CtrlActorsToEnd() {
    Ctrl(P::ReadyToPosition);
    Ctrl(C::Sign);
}
void KXStep_EnterPitcher::InitialStep() {
    CtrlActorsToStart();
    Single::Physics()->InitBones();
    CreateSkip("EnterPitcher", Call<&KXStep_EnterPitcher::MoveNextStep>(this), true, Quick(10));
}
void KXStep_EnterPitcher::FinalStep() {
    CtrlActorsToEnd();
    DeleteSkip("EnterPitcher");
}

// ---- the next batter

void KXStep_EnterHitter::InitGameState() {
    if (!std::exchange(Single::GameStep()->m_bHitData, false))
        EncryptedPlayerPrefs::SetString(KXCoach::KeyOfHitData(), "NULL");
    Single::GameState()->InitToEnterHitter();
    Single::StrikeZone()->InitToPastBallMark();
    Single::Judge()->DisableBall();
}
void KXStep_EnterHitter::CtrlActors() {
    Ctrl({R::ClearFlowAction, R::ClearRunner, R::DisableHUD});
    Ctrl({H::EnterToNewHitter, H::DisableHUD});
    Ctrl({D::SkipToStandReadyPositioning, D::DisableHUD});
    Ctrl({P::EnterToNewHitter, P::DisableHUD});
    Ctrl({C::ToggleOn, C::EnterToNewHitter});
    CtrlToAllJudge(J::EnterPlayer);
    CtrlToAllJudge(J::MoveAIOff);
    Ctrl({R::StopAutoRunning, R::RecordToMainSafeBase, R::CombackBaseToWalk});
}
void KXStep_EnterHitter::InitialStep() {
    InitGameState();
    StopSkillEfect();
    CtrlActors();
    CreateSkip("EnterHitter", Call<&KXStep_EnterHitter::MoveNextStep>(this), true, Quick(4.5f));
}
void KXStep_EnterHitter::SetExtraInningRunners() {
    constexpr int RegularInnings = 9;
    KXGameState* pState = Single::GameState();
    if (pState->m_iInningCount <= RegularInnings || !std::exchange(pState->m_bInningStart, false)) return;
    if (pState->IsTopInning()) Announce(eMatchMoment::ExtraInning);
    SetLastHittersToRunners({eBASE::BASE_1, eBASE::BASE_2});
}
void KXStep_EnterHitter::SetLastHittersToRunners(std::initializer_list<eBASE> listBase) {
    const KXTeam* pTeam = Single::Engine()->GetTeamToAttack();
    eOrderHitters eOrder = pTeam->m_eNowHitter;
    if (pTeam->m_bKeepHitter) eOrder = KXHardKXT::GetBeforeHitterOrder(eOrder);
    for (eBASE eBase : listBase) {
        SetBaseToRunner(pTeam->GetEnterOrderToHitterOrder(eOrder), eBase);
        eOrder = KXHardKXT::GetBeforeHitterOrder(eOrder);
    }
}
eHitters KXStep_EnterHitter::SetBaseToRunner(eEnterOrder eRunner, eBASE eBase) {
    auto* pCtrl = dynamic_cast<KXActorCtrl_Runner*>(Single::ActorCtrl()->GetController(eActorType::Runner));
    KXActionHitter* pAction = Single::Engine()->GetActionToAttacker(eRunner);
    if (!pCtrl || !pAction) return eHitters::None;
    pAction->DelRunner();
    pAction->RemoveFlowAction();
    pCtrl->RegiditRunner(eRunner, eBase);
    pAction->SetPosToLead();
    pAction->SetAnimToLeadIdle();
    HitterRecordValue& record = pAction->Actor->RecordToHitter;
    record.Initialize();
    record.IsAvoidDefenseError = true;  // his run is charged to the pitcher who faces him, but not as earned
    if (const KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
        record.eWhoHitsPitcher = pPitcher->Info()->PlayerSeq;
    return static_cast<eHitters>(eRunner);
}
void KXStep_EnterHitter::InitPlayerRecord() {
    for (KXTeam* pTeam : {Single::Engine()->GetTeamToHome(), Single::Engine()->GetTeamToAway()})
        for (const auto& [eOrder, pActor] : pTeam->m_dicActorToEnter) {
            pActor->m_pInfo->NowBatterRecord.Initialize();
            pActor->m_pInfo->NowPitcherRecord.Initialize();
        }
}
void KXStep_EnterHitter::FinalStep() {
    DeleteSkip("EnterHitter");
    InitPlayerRecord();
    ShowPitcherSkills();
}
// The two skills of a pitcher that answer to the batter who has just come up.
void KXStep_EnterHitter::ShowPitcherSkills() {
    using enum eCommonEffect;
    KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXActor* batter = Single::Engine()->GetActorToNowHitter();
    if (!pitcher || !batter) return;
    const KXPlayerInfo& info = *pitcher->Info();
    if (info.CheckSkillCondition(eSkillCondition::VelocityByHitAndScore) && info.SkillRecordInfo.bVelocityByHitAndScore)
        pitcher->PlayEffect(FX_Skill_Rage);
    if (!info.GetGradeKiller()) return;
    const eCardGrade grade = batter->Info()->eCardGrade();
    pitcher->PlayEffect(grade == eCardGrade::Rare   ? FX_Skill_Cosmo_01
                        : grade == eCardGrade::Epic ? FX_Skill_Cosmo_02
                                                    : FX_Skill_Cosmo_03);
}

// ---- ready?

void KXStep_EnterReady::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToInPlayReady());
    Single::GameState()->InitToStartInPlay();
    CtrlToActors();
    CheckSkillEffect({eEffectActive::Activate, eEffectActive::Always});
    Single::ActorCtrl()->Port().Bind(eCtrlOrder::Ready, Call<&KXStep_EnterReady::OnEventToReady>(this));
}
void KXStep_EnterReady::FinalStep() {
    Single::ActorCtrl()->Port().Unbind({eCtrlOrder::Ready});
    DeleteSkip("EnterReady");
}
void KXStep_EnterReady::CtrlToActors() {
    Ctrl(D::SkipToDefenseReadyPositioning);
    Ctrl({R::CheckAIToChangeRunner, R::RecordToMainSafeBase, R::SkipToMainSafeBase, R::LeadStep, R::CancelStealBase,
          R::StartCheckSteal, R::StopAutoRunning});
    Ctrl({P::StartCheckBase, P::ReadyToPitch});
    Ctrl({H::CheckAIToChangeHitter, H::InitBattingValue, H::ReadyHitter, H::ResetBatUIPosition});
    Ctrl({C::ToggleCameraViewMode, C::Sign});
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleCameraViewMode);
    CtrlToAllJudge(J::IdleToBasicPos);
    DisableAllHUD();
}
