#include "Script/App/MatchRadio.h"

#include <bit>

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Framework/KXUIManager.h"

namespace {

std::string Name(const KXActor* actor) {
    return actor ? KFSLocalization::GetPlayerName(actor->Info()->strPlayerName()) : std::string("nobody");
}
std::string TeamName(const KXTeam* team) {
    const Club* club = FindClub(team->Info()->TeamUID);
    return club ? club->Name : Format("Team {0}", team->Info()->TeamUID);
}

using Batting = BatterPlayerRecordInfo;
// What a turn at bat was, by the first counter that has risen.
constexpr std::pair<int Batting::*, std::string_view> Outcomes[] = {
    {&Batting::iHomerun_hits, "{0} hits a home run."},
    {&Batting::iTriple_hits, "{0} triples."},
    {&Batting::iDouble_hits, "{0} doubles."},
    {&Batting::iHits, "{0} singles."},
    {&Batting::iBases_on_balls, "{0} walks."},
    {&Batting::iDeadballs, "{0} is hit by the pitch."},
    {&Batting::iStrike_outs, "{0} strikes out."},
    {&Batting::iDoublePlayHit, "{0} hits into a double play."},
    {&Batting::iSacrifice_fly, "{0} brings a run home with a fly."},
    {&Batting::iSacrifice_bunt, "{0} bunts the runner over."},
    {&Batting::iFlyOut, "{0} flies out."},
    {&Batting::iBoundOut, "{0} grounds out."}};

int TurnsLessRuns() {  // of the side at bat, in the match so far
    const KXTeam& team = *Single::Engine()->GetTeamToAttack();
    int turns = -team.Info()->iTotalScore;
    for (const auto& [orderID, actor] : team.m_dicActorToEnter)
        turns += actor->Info()->ServerBatterRecord.iPlate_appearances;
    return turns;
}
int RunnersOnBase(const KXGameState& state) {
    return state.IsMainSafeToBase1() + state.IsMainSafeToBase2() + state.IsMainSafeToBase3();
}
void Mix(uint64_t& hash, uint64_t value) { hash = (hash ^ value) * 1099511628211u; }
void Mix(uint64_t& hash, Vec3 v) {
    Mix(hash, std::bit_cast<uint32_t>(v.x) | static_cast<uint64_t>(std::bit_cast<uint32_t>(v.z)) << 32);
    Mix(hash, std::bit_cast<uint32_t>(v.y));
}

}  // namespace

MatchRadio::MatchRadio(int firstInning, Teller teller) : m_pTell(std::move(teller)), m_iFirstInning(firstInning) {
    EventManager& events = KXUIManager::Instance()->Events();
    events.AddHandler<OnChangeStepEvent>(Call<&MatchRadio::OnStep>(this));
    events.AddHandler<KXUIDecisionEvent>(Call<&MatchRadio::OnDecision>(this));
}
MatchRadio::~MatchRadio() = default;

void MatchRadio::FrameMove() {
    const KXGameState* state = Single::GameState();
    if (!state) return;
    ++m_iTicks;
    Mix(m_iState, static_cast<uint64_t>(Single::GameStep()->GetCurrentStep()) << 32 |
                      static_cast<uint64_t>(state->m_iInningCount) << 16 |
                      static_cast<uint64_t>(state->m_iOutCount) << 8 |
                      static_cast<uint64_t>(state->m_iStrikeCount) << 4 | static_cast<uint64_t>(state->m_iBallCount));
    if (const KXBall* ball = Single::Engine()->GetCurrentBall()) Mix(m_iState, ball->GetPosition());
    for (const KXTeam* team : {Single::Engine()->GetTeamToAway(), Single::Engine()->GetTeamToHome()})
        for (const auto& [orderID, actor] : team->m_dicActorToEnter) Mix(m_iState, actor->GetPosition());
}

void MatchRadio::OnStep(const OnChangeStepEvent& event) {
    const KXGameState& state = *Single::GameState();
    if (event.BeforeStep == eGameStep::InPlayEnd || event.BeforeStep == eGameStep::HomeRunAction) EndBatter();
    switch (event.NextStep) {
    case eGameStep::InPlayReady: StartBatter(); break;
    case eGameStep::DecisionStrike: Tell("  Strike. {0} and {1}.", state.m_iBallCount, state.m_iStrikeCount); break;
    case eGameStep::DecisionBall: Tell("  Ball. {0} and {1}.", state.m_iBallCount, state.m_iStrikeCount); break;
    case eGameStep::HitsPlay: Tell("  {0} hits the ball.", Name(m_pHitter.Get())); break;
    case eGameStep::CheckPlay: Tell("  {0} looks to the runner.", Name(Single::Engine()->GetActorToPitcher())); break;
    case eGameStep::ErrorPlay: Tell("  The pitch gets away."); break;
    case eGameStep::StealPlay: Tell("  The runner goes!"); break;
    case eGameStep::EndInning:
    case eGameStep::EndGame: EndHalf(); break;
    default: break;
    }
}
void MatchRadio::StartBatter() {
    const KXGameState& state = *Single::GameState();
    const int half = state.m_iInningCount * 2 + (state.IsBottomInning() ? 1 : 0);
    if (half != std::exchange(m_iHalf, half)) {
        m_iCame = RunnersOnBase(state) - TurnsLessRuns();  // an extra inning begins with runners
        Tell("\n{0} half of inning {1}: {2} bat, {3} pitches for the {4}.", state.IsTopInning() ? "First" : "Second",
             state.m_iInningCount - m_iFirstInning + 1, TeamName(Single::Engine()->GetTeamToAttack()),
             Name(Single::Engine()->GetActorToPitcher()), TeamName(Single::Engine()->GetTeamToDefense()));
    }
    KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    if (!hitter || hitter == m_pHitter.Get()) return;
    m_pHitter = hitter;
    m_cBefore = hitter->Info()->ServerBatterRecord;
    Tell("{0} comes to bat.", Name(hitter));
}
void MatchRadio::EndBatter() {
    if (!m_pHitter) return;
    const Batting& now = m_pHitter->Info()->ServerBatterRecord;
    if (now.iPlate_appearances == m_cBefore.iPlate_appearances) return;  // he goes on
    if (m_pTell) {
        const auto* outcome = std::find_if(std::begin(Outcomes), std::end(Outcomes),
                                           [&](const auto& o) { return now.*o.first > m_cBefore.*o.first; });
        const bool onBase = Single::GameState()->IsRunner(m_pHitter->Info()->eOrderID);
        Tell(outcome != std::end(Outcomes) ? outcome->second
             : onBase                      ? "{0} reaches first base."
                                           : "{0}'s turn is over.",
             Name(m_pHitter.Get()));
        const int runs = now.iAtbats - m_cBefore.iAtbats;  // batted in
        if (runs > 1 && now.iHomerun_hits > m_cBefore.iHomerun_hits) Tell("  It brings in {0} runs.", runs);
    }
    m_pHitter = nullptr;
}
void MatchRadio::EndHalf() {
    if (!std::exchange(m_iHalf, 0)) return;  // told already
    const KXGameState& state = *Single::GameState();
    // Whoever began the half on a base or came to bat in it has scored, is out, or is left on base.
    const int left = m_iCame + TurnsLessRuns() - state.m_iOutCount;
    m_listLeftOnBase[state.IsBottomInning()].push_back(left);
    Tell("That is the half, with {0} left on base. {1}-{2}.", left, state.GetTotalScoreToAway(),
         state.GetTotalScoreToHome());
}
void MatchRadio::OnDecision(const KXUIDecisionEvent& event) {
    const KXGameState& state = *Single::GameState();
    switch (event.eUnit) {
    case eDecisionUnit::Foul: Tell("  Foul."); break;
    case eDecisionUnit::Error: Tell("  An error!"); break;
    case eDecisionUnit::Notout: Tell("  The catcher drops the third strike!"); break;
    case eDecisionUnit::GroundRuleDouble: Tell("  It bounces over the fence: two bases."); break;
    case eDecisionUnit::GrandSlam:
    case eDecisionUnit::Homerun: Tell("  It is gone!"); break;
    case eDecisionUnit::InfieldFly: Tell("  Infield fly."); break;
    case eDecisionUnit::Out:
        if (event.m_pActor) Tell("  {0} is out.", Name(event.m_pActor));
        break;
    case eDecisionUnit::Score:
        Tell("  {0} scores. {1}-{2}.", Name(event.m_pActor), state.GetTotalScoreToAway(), state.GetTotalScoreToHome());
        break;
    case eDecisionUnit::ChangePlayer:
        Tell("{0} comes in for {1}.", Name(event.m_pChangePlayerFrom), Name(event.m_pChangePlayerTo));
        break;
    default: break;
    }
}
