#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultManager_Inning.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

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
    Write(m_labelAwayTeamName, Harmless(MatchFacts::TeamName(*m_cAwayTeam)));
    Write(m_labelHomeTeamName, Harmless(MatchFacts::TeamName(*m_cHomeTeam)));
    Write(m_labelAway_R, Single::GameState()->GetTotalScoreToAway());
    Write(m_labelHome_R, Single::GameState()->GetTotalScoreToHome());
    Write(m_labelAway_H, m_cAwayTeam->Info()->iTotalHits);
    Write(m_labelHome_H, m_cHomeTeam->Info()->iTotalHits);
    Write(m_labelAway_E, m_cAwayTeam->Info()->iTotalErrors);
    Write(m_labelHome_E, m_cHomeTeam->Info()->iTotalErrors);
}
// An inning that the home side didn't need stays "-".
void KXUIEndGameResultManager_Inning::SetInnings(const std::vector<Ref<Label>>& arrLabel, KXTeam& cTeam) const {
    for (const auto& pLabel : arrLabel) Write(pLabel, "-");
    const KXGameState& cState = *Single::GameState();
    const int iFirst = MatchFacts::FirstInning();
    const int iLast = cState.m_iInningCount - (cTeam.IsHome() && !cState.IsBottomInning() ? 1 : 0);
    int iFollowing = 0;  // all from the last column on
    for (int i = iFirst; i <= iLast; ++i) {
        int iRuns = 0;
        for (const auto& [eWho, iScored] : cTeam.Info()->GetRecordInfo(i).dicScore) iRuns += iScored;
        const size_t iColumn = static_cast<size_t>(std::min(i, LastInning) - iFirst);
        if (i >= LastInning) iRuns = iFollowing += iRuns;
        if (iColumn < arrLabel.size()) Write(arrLabel[iColumn], iRuns);
    }
}
// As many columns as the match had innings, or should have had.
void KXUIEndGameResultManager_Inning::PlaceInnings() const {
    const int iFirst = MatchFacts::FirstInning();
    const int iLast = Clamp(Single::GameState()->m_iInningCount, Single::HardValue()->i_MaxInning, LastInning);
    const auto iColumns = static_cast<size_t>(iLast - iFirst + 1);
    const float fStep = std::min(static_cast<float>(width) / static_cast<float>(iColumns), static_cast<float>(widest));
    const float fRoom = static_cast<float>(width) - fStep * static_cast<float>(iColumns);  // left for names
    for (Label* pName : {m_labelAwayTeamName.Get(), m_labelHomeTeamName.Get()}) {
        if (!pName) continue;
        constexpr float Least = 80, Between = 12;
        pName->Object().SetActive(fRoom > Least);
        pName->SetWidth(std::max(ToInt(fRoom - Between), 1));
    }
    for (const auto* pRow : {&m_arrLabelInning, &m_arrLabelAwayScoreByInningList, &m_arrLabelHomeScoreByInningList})
        for (size_t i = 0; i < pRow->size(); ++i) {
            Label* pLabel = (*pRow)[i];
            if (!pLabel) continue;
            pLabel->Object().SetActive(i < iColumns);
            const float fFromRight = (static_cast<float>(iColumns - i) - 0.5f) * fStep;
            pLabel->Place().SetLocalPosition({-fFromRight, pLabel->Place().LocalPosition().y, 0});
            if (pRow == &m_arrLabelInning) Write(pLabel, static_cast<int>(i) + iFirst);
        }
}

DESCRIBE(KXUIEndGameResultManager_Inning)
