/*
 * Fills the screens after a match: the line score, the result with its outcome, the ranking rows
 * and the way on. The line score and the result read the engine in OnEnable and leave the template
 * as it is when the engine or a team is missing. Ranking rows report the end of their animation
 * through a flag, which a routine waits for before it shows the next button. A press in the second
 * step reaches KXUI_EndGameResult as an event, and that ends the match step.
 */
#include "Script/UI/InGame/KXUIEndGameResult.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_Inning.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

DESCRIBE(KXUIEndGameResultManager_Inning)
DESCRIBE(KXUIEndGameResultController)
DESCRIBE(KXUIEndGameResultRankController)
DESCRIBE(KXUIEndGameResultManager_Ranking)
DESCRIBE(KXUIEndGameResultManager_Step2)

// ---- line score

void KXUIEndGameResultManager_Inning::OnEnable() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser() || !pEngine->TeamOpponent()) return;
    m_cHomeTeam = pEngine->GetTeamToHome();
    m_cAwayTeam = pEngine->GetTeamToAway();
    SetInnings(m_arrLabelAwayScoreByInningList, *m_cAwayTeam);
    SetInnings(m_arrLabelHomeScoreByInningList, *m_cHomeTeam);
    PlaceInnings();
    MatchFacts::SetPatch(m_spriteAwayEmblem, *m_cAwayTeam);
    MatchFacts::SetPatch(m_spriteHomeEmblem, *m_cHomeTeam);
    Write(m_labelAwayTeamName, MatchFacts::TeamName(*m_cAwayTeam));
    Write(m_labelHomeTeamName, MatchFacts::TeamName(*m_cHomeTeam));
    Write(m_labelAway_R, Single::GameState()->GetTotalScoreToAway());
    Write(m_labelHome_R, Single::GameState()->GetTotalScoreToHome());
    Write(m_labelAway_H, m_cAwayTeam->Info()->iTotalHits);
    Write(m_labelHome_H, m_cHomeTeam->Info()->iTotalHits);
    Write(m_labelAway_E, m_cAwayTeam->Info()->iTotalErrors);
    Write(m_labelHome_E, m_cHomeTeam->Info()->iTotalErrors);
}

// An inning that the home side didn't need stays "-".
void KXUIEndGameResultManager_Inning::SetInnings(const std::vector<Ref<Label>>& arrLabel, KXTeam& cTeam) const {
    // Dashes go in first; the loop then overwrites just the innings that this side has batted in.
    for (const auto& pLabel : arrLabel) Write(pLabel, "-");
    const KXGameState& cState = *Single::GameState();
    const int iFirst = MatchFacts::FirstInning();
    // While the state is still in the top half, the home side hasn't batted in the present inning.
    // In the top of the ninth its last inning is therefore the eighth, and the ninth keeps its
    // dash.
    const int iLast = cState.m_iInningCount - (cTeam.IsHome() && !cState.IsBottomInning() ? 1 : 0);
    int iFollowing = 0;  // all from the last column on
    for (int i = iFirst; i <= iLast; ++i) {
        int iRuns = 0;
        for (const auto& [eWho, iScored] : cTeam.Info()->GetRecordInfo(i).dicScore) iRuns += iScored;
        const size_t iColumn = std::min(static_cast<size_t>(i - iFirst), Innings - 1);
        // The last column holds a running sum, rewritten for each further inning. If it stands for
        // the twelfth, then 1, 0 and 2 runs in innings 12 to 14 write 1, 1 and 3 there.
        if (iColumn == Innings - 1) iRuns = iFollowing += iRuns;
        if (iColumn < arrLabel.size()) Write(arrLabel[iColumn], iRuns);
    }
}

// As many columns as the match had innings, or should have had.
void KXUIEndGameResultManager_Inning::PlaceInnings() const {
    // The setting's value is one less than the number of innings, so 8 means nine.
    const int iOrdered = static_cast<int>(Single::GameInfo()->m_eMaxInning) + 1;
    // Extra innings widen the table and a match cut short still shows its full length, but the
    // arrays' size is the limit.
    const size_t iColumns = std::min(static_cast<size_t>(std::max(iOrdered, MatchFacts::Inning())), Innings);
    // Columns share the width but grow no wider than widest. With a width of 600 and widest at 50,
    // nine columns take 450 and leave 150 for the names; twelve take all 600, and the names are
    // hidden.
    const float fStep = std::min(static_cast<float>(width) / static_cast<float>(iColumns), static_cast<float>(widest));
    const float fRoom = static_cast<float>(width) - fStep * static_cast<float>(iColumns);  // left for names
    for (Label* pName : {m_labelAwayTeamName.Get(), m_labelHomeTeamName.Get()}) {
        if (!pName) continue;
        constexpr float Least = 80, Between = 12;
        pName->Object().SetActive(fRoom > Least);
        // Keeps the width positive when the columns leave no room and the difference would be -12.
        pName->SetWidth(std::max(ToInt(fRoom - Between), 1));
    }
    for (const auto* pRow : {&m_arrLabelInning, &m_arrLabelAwayScoreByInningList, &m_arrLabelHomeScoreByInningList})
        for (size_t i = 0; i < pRow->size(); ++i) {
            Label* pLabel = (*pRow)[i];
            if (!pLabel) continue;
            pLabel->Object().SetActive(i < iColumns);
            // Positions count leftwards from the right edge to the middle of a column: with nine
            // columns of 50 the first stands at -425 and the last at -25.
            const float fFromRight = (static_cast<float>(iColumns - i) - 0.5f) * fStep;
            pLabel->Place().SetLocalPosition({-fFromRight, pLabel->Place().LocalPosition().y, 0});
            if (pRow == &m_arrLabelInning) Write(pLabel, static_cast<int>(i) + 1);
        }
}

// ---- result

void KXUIEndGameResultController::SetBBCode(bool bWinner) { m_strBBCode = bWinner ? "1c2344" : "9195b4"; }
// Reads m_bIsMyTeam, so the flag has to be set before the call.
void KXUIEndGameResultController::SetHasMyTeam() {
    if (m_spriteBackPanel) m_spriteBackPanel->SetAlpha(m_bIsMyTeam ? 1 : 0.5f);
}
void KXUIEndGameResultController::SetEmblem(const KXTeam& cAway, const KXTeam& cHome) {
    MatchFacts::SetPatch(m_spriteEmblem_Away, cAway);
    MatchFacts::SetPatch(m_spriteEmblem_Home, cHome);
    Write(m_labelTeamName_Away, MatchFacts::TeamName(cAway));
    Write(m_labelTeamName_Home, MatchFacts::TeamName(cHome));
}
void KXUIEndGameResultController::SetTotalScore(int iAway, int iHome) {
    // m_strBBCode holds one colour at a time, so each side's colour must be set right before its
    // score is written. Both comparisons include equality: at 3 to 5 the away score gets the
    // loser's colour, at 5 to 5 both get the winner's.
    SetBBCode(iAway >= iHome);
    Write(m_labelScore_Away, Format("[b][{0}]{1}[-][/b]", m_strBBCode, iAway));
    SetBBCode(iHome >= iAway);
    Write(m_labelScore_Home, Format("[b][{0}]{1}[-][/b]", m_strBBCode, iHome));
    Write(m_labelBar, "[b][d9c08f]:[-][/b]");
}

// ---- ranking

void KXUIEndGameResultRankController::WriteBold(Label* pLabel, std::string_view strText) {
    if (pLabel) pLabel->SetText(Format("[b][ffffff]{0}[-][/b]", strText));
}
void KXUIEndGameResultRankController::SetRankLabel() {
    // Takes the text already in the label and sets it again in bold white; AnimationFinish writes
    // a new rank instead.
    if (m_labelRank) WriteBold(m_labelRank, std::string(m_labelRank->Text()));
}
void KXUIEndGameResultRankController::AnimationFinish(int iRank) {
    constexpr int Above = 3;
    WriteBold(m_labelRank, Format("{0}", iRank));
    if (auto* pPanel = Object().Get<Panel>()) pPanel->depth = Above;
    // CheckAnimationFinish waits for this flag; a row that never gets here keeps the next button
    // from being shown.
    m_bActionFinish = true;
}
void KXUIEndGameResultRankController::SetIsMyRanking() {
    if (m_spriteMyRanking) m_spriteMyRanking->Object().SetActive(m_bIsMyTeam);
}
void KXUIEndGameResultRankController::SetClubEmblem(const KXTeam& cTeam) {
    MatchFacts::SetPatch(m_spriteClubEmblem, cTeam);
}

void KXUIEndGameResultManager_Ranking::OnEnable() {
    constexpr size_t Most = 10;
    // Rebuilt at each opening, or the positions would pile up. Missing rows are skipped, so an
    // index here can differ from the row's index in its own list.
    rankPositionList.clear();
    for (const auto& pRow : m_listEndGameResultRankController)
        if (pRow && rankPositionList.size() < Most) rankPositionList.push_back(pRow->Place().LocalPosition());
    // An empty list would count as finished at once and bring up the next button, so the routine
    // isn't started for it.
    if (!m_listEndGameResultRankController.empty()) Start(CheckAnimationFinish());
}
Routine<> KXUIEndGameResultManager_Ranking::CheckAnimationFinish() {
    // A missing row counts as finished, so a gap in the list doesn't hold up the others.
    const auto IsAtRest = [](const auto& pRow) { return !pRow || pRow->m_bActionFinish; };
    while (!std::all_of(m_listEndGameResultRankController.begin(), m_listEndGameResultRankController.end(), IsAtRest))
        co_await NextFrame();
    if (m_goNextButton) m_goNextButton->SetActive(true);
}

// ---- on

void KXUIEndGameResultManager_Step2::OnUIEventNext() {
    if (Single::Engine()->IsPause) return;
    // Raises the event for whoever was added through AddEvent, as KXUI_EndGameResult does with
    // OnNext.
    m_Event.CallBack(this);
}

void KXUI_EndGameResult::OnEnable() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser() || !pEngine->TeamOpponent()) return;
    const KXGameState& cState = *Single::GameState();
    const eOutcome eResult = cState.GetOutcomToMyTeam();
    if (m_pOutcome) {
        const std::string strOutcome = KFSLocalization::Get("Ingame_Result_" + NameOf(eResult));
        // In UTF-8 a first byte below 0x80 is a plain ASCII letter, and other scripts start
        // higher. The cast matters: where char is signed, those higher bytes are negative and
        // would pass as ASCII.
        const bool bCapitals = static_cast<unsigned char>(strOutcome.front()) < 0x80;  // syllables stand higher
        m_pOutcome->SetText(strOutcome);
        const float fScale = bCapitals ? 1 : 0.78f;
        m_pOutcome->Place().SetLocalScale({fScale, fScale, 1});
        m_pOutcome->color = ColorOf(eResult == eOutcome::Win ? "Tomato" : "Cream");
    }
    if (m_pWon) m_pWon->SetActive(eResult == eOutcome::Win);
    if (m_pResult) {
        m_pResult->SetEmblem(*pEngine->GetTeamToAway(), *pEngine->GetTeamToHome());
        m_pResult->SetTotalScore(cState.GetTotalScoreToAway(), cState.GetTotalScoreToHome());
    }
    if (m_pStep2) m_pStep2->AddEvent(::Call<&KXUI_EndGameResult::OnNext>(this));
}
void KXUI_EndGameResult::OnNext(Tracked*, const KXEventArgs*) {
    // The cast gives null once the match has moved on to another step, so a late or second press
    // does nothing.
    if (auto* pStep = dynamic_cast<KXStep_EndGameScore*>(Single::GameStep()->GetCurrentStepClass()))
        pStep->OnEventToEndStep();
}

INGAME_UI(KXUI_EndGameResult)
