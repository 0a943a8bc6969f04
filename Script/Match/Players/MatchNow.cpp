#include "Script/Match/Players/MatchNow.h"

#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
bool IsTeamOf(const KXTeam* team, const KXPlayerInfo& player) {
    return team && team->Info() && team->Info()->TeamUID == player.TeamUID;
}
KXPlayerInfo* InfoOf(const KXActor* actor) { return actor && actor->Action ? actor->Info() : nullptr; }
}  // namespace

KXGameEngineKXT* MatchNow::Engine() { return Single::GameState() ? Single::Engine() : nullptr; }

KXPlayerInfo* MatchNow::Pitcher() { return Engine() ? InfoOf(Engine()->GetActorToPitcher()) : nullptr; }
KXPlayerInfo* MatchNow::Batter() { return Engine() ? InfoOf(Engine()->GetActorToNowHitter()) : nullptr; }
KXPlayerInfo* MatchNow::Catcher() {
    return Engine() ? InfoOf(Engine()->GetActorToDefender(eDefensePosition::CATCHER)) : nullptr;
}
ePitchType MatchNow::Pitch() {
    KXGameEngineKXT* engine = Engine();
    KXActionPitcher* action = engine ? engine->GetActionToPitcher() : nullptr;
    return action ? action->m_pPitchInfo.m_ePitchType : ePitchType::None;
}
KXTeam* MatchNow::TeamOf(const KXPlayerInfo& player) {
    KXGameEngineKXT* engine = Engine();
    if (!engine) return nullptr;
    if (IsTeamOf(engine->TeamUser(), player)) return engine->TeamUser();
    return IsTeamOf(engine->TeamOpponent(), player) ? engine->TeamOpponent() : nullptr;
}
bool MatchNow::Defends(const KXPlayerInfo& player) {
    KXGameEngineKXT* engine = Engine();
    return engine && IsTeamOf(engine->GetTeamToDefense(), player);
}
bool MatchNow::Attacks(const KXPlayerInfo& player) {
    KXGameEngineKXT* engine = Engine();
    return engine && IsTeamOf(engine->GetTeamToAttack(), player);
}
bool MatchNow::IsStep(eGameStep step) {
    KXGameStepManager* steps = Single::GameStep();
    return steps && steps->IsCurrentStep(step);
}
int MatchNow::Runners() { return State() ? State()->GetRunnerCount() : 0; }
int MatchNow::InningsPlayed() { return State() ? State()->m_iInningCount - State()->m_iInningBegin : 0; }
