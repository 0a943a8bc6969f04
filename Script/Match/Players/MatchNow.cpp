#include "Script/Match/Players/MatchNow.h"

#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
bool IsTeamOf(const KXTeam* pTeam, const KXPlayerInfo& player) {
    return pTeam && pTeam->Info() && pTeam->Info()->TeamUID == player.TeamUID;
}
KXPlayerInfo* InfoOf(const KXActor* pActor) { return pActor && pActor->Action ? pActor->Info() : nullptr; }
}  // namespace

KXGameEngineKXT* MatchNow::Engine() { return Single::GameState() ? Single::Engine() : nullptr; }

KXPlayerInfo* MatchNow::Pitcher() { return Engine() ? InfoOf(Engine()->GetActorToPitcher()) : nullptr; }
KXPlayerInfo* MatchNow::Batter() { return Engine() ? InfoOf(Engine()->GetActorToNowHitter()) : nullptr; }
KXPlayerInfo* MatchNow::Catcher() {
    return Engine() ? InfoOf(Engine()->GetActorToDefender(eDefensePosition::CATCHER)) : nullptr;
}
ePitchType MatchNow::Pitch() {
    KXGameEngineKXT* pEngine = Engine();
    KXActionPitcher* pAction = pEngine ? pEngine->GetActionToPitcher() : nullptr;
    return pAction ? pAction->m_pPitchInfo.m_ePitchType : ePitchType::None;
}
KXTeam* MatchNow::TeamOf(const KXPlayerInfo& player) {
    KXGameEngineKXT* pEngine = Engine();
    if (!pEngine) return nullptr;
    if (IsTeamOf(pEngine->TeamUser(), player)) return pEngine->TeamUser();
    return IsTeamOf(pEngine->TeamOpponent(), player) ? pEngine->TeamOpponent() : nullptr;
}
bool MatchNow::Defends(const KXPlayerInfo& player) {
    KXGameEngineKXT* pEngine = Engine();
    return pEngine && IsTeamOf(pEngine->GetTeamToDefense(), player);
}
bool MatchNow::Attacks(const KXPlayerInfo& player) {
    KXGameEngineKXT* pEngine = Engine();
    return pEngine && IsTeamOf(pEngine->GetTeamToAttack(), player);
}
bool MatchNow::IsStep(eGameStep eStep) {
    KXGameStepManager* pStep = Single::GameStep();
    return pStep && pStep->IsCurrentStep(eStep);
}
int MatchNow::Runners() { return State() ? State()->GetRunnerCount() : 0; }
int MatchNow::InningsPlayed() { return State() ? State()->m_iInningCount - State()->m_iInningBegin : 0; }
