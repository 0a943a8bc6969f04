#include "Script/App/MatchRadio.h"

#include <bit>

#include "Script/Data/Model/Clubs.h"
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

std::string Name(const KXActor* pActor) {
    return pActor ? KFSLocalization::GetPlayerName(pActor->Info()->strPlayerName()) : std::string("nobody");
}
std::string TeamName(const KXTeam* pTeam) {
    const Club* pClub = FindClub(pTeam->Info()->TeamUID);
    return pClub ? pClub->Name : Format("Team {0}", pTeam->Info()->TeamUID);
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
    const KXTeam& cTeam = *Single::Engine()->GetTeamToAttack();
    int iTurns = -cTeam.Info()->iTotalScore;
    for (const auto& [eOrder, pActor] : cTeam.m_dicActorToEnter)
        iTurns += pActor->Info()->ServerBatterRecord.iPlate_appearances;
    return iTurns;
}
int RunnersOnBase(const KXGameState& cState) {
    return cState.IsMainSafeToBase1() + cState.IsMainSafeToBase2() + cState.IsMainSafeToBase3();
}
void Mix(uint64_t& iState, uint64_t iValue) { iState = (iState ^ iValue) * 1099511628211u; }
void Mix(uint64_t& iState, Vec3 v) {
    Mix(iState, std::bit_cast<uint32_t>(v.x) | static_cast<uint64_t>(std::bit_cast<uint32_t>(v.z)) << 32);
    Mix(iState, std::bit_cast<uint32_t>(v.y));
}

}  // namespace

MatchRadio::MatchRadio(int iFirstInning, Teller pTell) : m_pTell(std::move(pTell)), m_iFirstInning(iFirstInning) {
    EventManager& cEvents = KXUIManager::Instance()->Events();
    cEvents.AddHandler<OnChangeStepEvent>(Call<&MatchRadio::OnStep>(this));
    cEvents.AddHandler<KXUIDecisionEvent>(Call<&MatchRadio::OnDecision>(this));
}
MatchRadio::~MatchRadio() = default;

void MatchRadio::FrameMove() {
    const KXGameState* pState = Single::GameState();
    if (!pState) return;
    ++m_iTicks;
    Mix(m_iState, static_cast<uint64_t>(Single::GameStep()->GetCurrentStep()) << 32 |
                      static_cast<uint64_t>(pState->m_iInningCount) << 16 |
                      static_cast<uint64_t>(pState->m_iOutCount) << 8 |
                      static_cast<uint64_t>(pState->m_iStrikeCount) << 4 | static_cast<uint64_t>(pState->m_iBallCount));
    if (const KXBall* pBall = Single::Engine()->GetCurrentBall()) Mix(m_iState, pBall->GetPosition());
    for (const KXTeam* pTeam : {Single::Engine()->GetTeamToAway(), Single::Engine()->GetTeamToHome()})
        for (const auto& [eOrder, pActor] : pTeam->m_dicActorToEnter) Mix(m_iState, pActor->GetPosition());
}

void MatchRadio::OnStep(const OnChangeStepEvent& event) {
    const KXGameState& cState = *Single::GameState();
    if (event.BeforeStep == eGameStep::InPlayEnd || event.BeforeStep == eGameStep::HomeRunAction) EndBatter();
    switch (event.NextStep) {
    case eGameStep::InPlayReady: StartBatter(); break;
    case eGameStep::DecisionStrike: Tell("  Strike. {0} and {1}.", cState.m_iBallCount, cState.m_iStrikeCount); break;
    case eGameStep::DecisionBall: Tell("  Ball. {0} and {1}.", cState.m_iBallCount, cState.m_iStrikeCount); break;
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
    const KXGameState& cState = *Single::GameState();
    const int iHalf = cState.m_iInningCount * 2 + (cState.IsBottomInning() ? 1 : 0);
    if (iHalf != std::exchange(m_iHalf, iHalf)) {
        m_iCame = RunnersOnBase(cState) - TurnsLessRuns();  // an extra inning begins with runners
        Tell("\n{0} half of inning {1}: {2} bat, {3} pitches for the {4}.", cState.IsTopInning() ? "First" : "Second",
             cState.m_iInningCount - m_iFirstInning + 1, TeamName(Single::Engine()->GetTeamToAttack()),
             Name(Single::Engine()->GetActorToPitcher()), TeamName(Single::Engine()->GetTeamToDefense()));
    }
    KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    if (!pHitter || pHitter == m_pHitter.Get()) return;
    m_pHitter = pHitter;
    m_cBefore = pHitter->Info()->ServerBatterRecord;
    Tell("{0} comes to bat.", Name(pHitter));
}
void MatchRadio::EndBatter() {
    if (!m_pHitter) return;
    const Batting& cNow = m_pHitter->Info()->ServerBatterRecord;
    if (cNow.iPlate_appearances == m_cBefore.iPlate_appearances) return;  // he goes on
    if (m_pTell) {
        const auto* pOutcome = std::find_if(std::begin(Outcomes), std::end(Outcomes),
                                            [&](const auto& o) { return cNow.*o.first > m_cBefore.*o.first; });
        const bool bOnBase = Single::GameState()->IsRunner(m_pHitter->Info()->eOrderID);
        Tell(pOutcome != std::end(Outcomes) ? pOutcome->second
             : bOnBase                      ? "{0} reaches first base."
                                            : "{0}'s turn is over.",
             Name(m_pHitter.Get()));
        const int iRuns = cNow.iAtbats - m_cBefore.iAtbats;  // batted in
        if (iRuns > 1 && cNow.iHomerun_hits > m_cBefore.iHomerun_hits) Tell("  It brings in {0} runs.", iRuns);
    }
    m_pHitter = nullptr;
}
void MatchRadio::EndHalf() {
    if (!std::exchange(m_iHalf, 0)) return;  // told already
    const KXGameState& cState = *Single::GameState();
    const int iLeft = m_iCame + TurnsLessRuns() - cState.m_iOutCount;
    m_listLeftOnBase[cState.IsBottomInning()].push_back(iLeft);
    Tell("That is the half, with {0} left on base. {1}-{2}.", iLeft, cState.GetTotalScoreToAway(),
         cState.GetTotalScoreToHome());
}
void MatchRadio::OnDecision(const KXUIDecisionEvent& event) {
    const KXGameState& cState = *Single::GameState();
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
        Tell("  {0} scores. {1}-{2}.", Name(event.m_pActor), cState.GetTotalScoreToAway(),
             cState.GetTotalScoreToHome());
        break;
    case eDecisionUnit::ChangePlayer:
        Tell("{0} comes in for {1}.", Name(event.m_pChangePlayerFrom), Name(event.m_pChangePlayerTo));
        break;
    default: break;
    }
}
