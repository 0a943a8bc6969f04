#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultManager_Inning.h"

#include "Script/Data/Rules/HardValueTable.h"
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
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->TeamUser() || !engine->TeamOpponent()) return;
    m_cHomeTeam = engine->GetTeamToHome();
    m_cAwayTeam = engine->GetTeamToAway();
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
void KXUIEndGameResultManager_Inning::SetInnings(const std::vector<Ref<Label>>& labels, KXTeam& team) const {
    for (const auto& label : labels) Write(label, "-");
    const KXGameState& state = *Single::GameState();
    const int first = MatchFacts::FirstInning();
    const int last = state.m_iInningCount - (team.IsHome() && !state.IsBottomInning() ? 1 : 0);
    int following = 0;  // all from the last column on
    for (int i = first; i <= last; ++i) {
        int runs = 0;
        for (const auto& [who, scored] : team.Info()->GetRecordInfo(i).dicScore) runs += scored;
        const size_t column = static_cast<size_t>(std::min(i, LastInning) - first);
        if (i >= LastInning) {
            following += runs;
            runs = following;
        }
        if (column < labels.size()) Write(labels[column], runs);
    }
}
// As many columns as the match had innings, or should have had.
void KXUIEndGameResultManager_Inning::PlaceInnings() const {
    const int first = MatchFacts::FirstInning();
    const int last = Clamp(Single::GameState()->m_iInningCount, Single::HardValue()->i_MaxInning, LastInning);
    const auto columns = static_cast<size_t>(last - first + 1);
    const float step = std::min(static_cast<float>(width) / static_cast<float>(columns), static_cast<float>(widest));
    const float room = static_cast<float>(width) - step * static_cast<float>(columns);  // left for names
    for (Label* name : {m_labelAwayTeamName.Get(), m_labelHomeTeamName.Get()}) {
        if (!name) continue;
        constexpr float Least = 80, Between = 12;
        name->Object().SetActive(room > Least);
        name->SetWidth(std::max(ToInt(room - Between), 1));
    }
    for (const auto* row : {&m_arrLabelInning, &m_arrLabelAwayScoreByInningList, &m_arrLabelHomeScoreByInningList})
        for (size_t i = 0; i < row->size(); ++i) {
            Label* label = (*row)[i];
            if (!label) continue;
            label->Object().SetActive(i < columns);
            const float fromRight = (static_cast<float>(columns - i) - 0.5f) * step;
            label->Place().SetLocalPosition({-fromRight, label->Place().LocalPosition().y, 0});
            if (row == &m_arrLabelInning) Write(label, static_cast<int>(i) + first);
        }
}

DESCRIBE(KXUIEndGameResultManager_Inning)
