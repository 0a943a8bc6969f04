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
float Quick(float seconds) {  // the simulation shows its entrances briefly
    return Single::GameStep()->IsStepType(eGameStepType::HitSimul) ? 0.5f : seconds;
}
}  // namespace

void KXStep_CheckSnapShot::SetTactics() {
    KXGameState* state = Single::GameState();
    auto Read = [](const char* key, auto& mode, auto normal) {
        const int normalValue = static_cast<int>(normal);
        if (!EncryptedPlayerPrefs::HasKey(key)) EncryptedPlayerPrefs::SetInt(key, normalValue);
        mode = static_cast<std::decay_t<decltype(mode)>>(EncryptedPlayerPrefs::GetInt(key, normalValue));
    };
    Read("eSimulHitModeToValue", state->m_eSimulHitMode, eSimulCtrlHit::Medium);
    Read("eSimulPitchModeToValue", state->m_eSimulPitchMode, eSimulCtrlPitch::Shuffle);
    Read("eSimulChangeModeToValue", state->m_eSimulChangeMode, eSimulCtrlChange::Medium);
    Read("SimulCtrlDefnederModeToValue", state->m_eSimulCtrlDefnederMode, eSimulCtrlDefender::None);
    Read("eSimulCtrlRunnerModeToValue", state->m_eSimulCtrlRunnerMode, eSimulCtrlRunner::None);
}

// ---- start

// Effects that loop at a place outlive the match that began them.
void KXStep_IngameUI::InitialStep() { Single::Effect()->EffectToAllStop(); }

void KXStep_StartGame::InitialStep() {
    Single::GameInfo()->m_bInGame = true;
    EncryptedPlayerPrefs::SetString(KXCoach::KeyOfHitData(), "NULL");
    InitGameState();
    std::string zone = EncryptedPlayerPrefs::GetString("eStadiumTimeZone");
    Single::GameData()->Stadium()->SetStadiumTimeZone(
        ValueOf<PacketData::eStadiumTimeZone>(zone).value_or(PacketData::eStadiumTimeZone::DayTime));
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
    KXGameEngineKXT* engine = Single::Engine();
    Single::GameState()->InitToStartInning();
    engine->ChangeTurns();
    Ctrl(D::RecordToPlayCount);
    for (KXTeam* team : {engine->GetTeamToHome(), engine->GetTeamToAway()}) team->SetAttributeStatToChangeInning();
    for (KXTeam* team : {engine->GetTeamToHome(), engine->GetTeamToAway()}) team->SetInitTodayRecord();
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
    KXGameState* state = Single::GameState();
    if (state->m_iInningCount <= RegularInnings || !std::exchange(state->m_bInningStart, false)) return;
    if (state->IsTopInning()) Announce(eMatchMoment::ExtraInning);
    SetLastHittersToRunners({eBASE::BASE_1, eBASE::BASE_2});
}
void KXStep_EnterHitter::SetLastHittersToRunners(std::initializer_list<eBASE> bases) {
    const KXTeam* team = Single::Engine()->GetTeamToAttack();
    eOrderHitters order = team->m_eNowHitter;
    if (team->m_bKeepHitter) order = KXHardKXT::GetBeforeHitterOrder(order);
    for (eBASE base : bases) {
        SetBaseToRunner(team->GetEnterOrderToHitterOrder(order), base);
        order = KXHardKXT::GetBeforeHitterOrder(order);
    }
}
eHitters KXStep_EnterHitter::SetBaseToRunner(eEnterOrder runnerID, eBASE base) {
    auto* ctrl = dynamic_cast<KXActorCtrl_Runner*>(Single::ActorCtrl()->GetController(eActorType::Runner));
    KXActionHitter* action = Single::Engine()->GetActionToAttacker(runnerID);
    if (!ctrl || !action) return eHitters::None;
    action->DelRunner();
    action->RemoveFlowAction();
    ctrl->RegiditRunner(runnerID, base);
    action->SetPosToLead();
    action->SetAnimToLeadIdle();
    HitterRecordValue& record = action->Actor->RecordToHitter;
    record.Initialize();
    record.IsAvoidDefenseError = true;  // his run is charged to the pitcher who faces him, but not as earned
    if (const KXActor* pitcher = Single::Engine()->GetActorToPitcher())
        record.eWhoHitsPitcher = pitcher->Info()->PlayerSeq;
    return static_cast<eHitters>(runnerID);
}
void KXStep_EnterHitter::InitPlayerRecord() {
    for (KXTeam* team : {Single::Engine()->GetTeamToHome(), Single::Engine()->GetTeamToAway()})
        for (const auto& [orderID, actor] : team->m_dicActorToEnter) {
            actor->m_pInfo->NowBatterRecord.Initialize();
            actor->m_pInfo->NowPitcherRecord.Initialize();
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
