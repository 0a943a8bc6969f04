#include "Script/UI/InGame/MatchEnd/Spare/KXUIEndGameResultManager_Ranking.h"

#include "Script/UI/InGame/MatchEnd/Spare/KXUIEndGameResultRankController.h"

void KXUIEndGameResultManager_Ranking::OnEnable() {
    constexpr size_t Most = 10;
    rankPositionList.clear();
    for (const auto& row : m_listEndGameResultRankController)
        if (row && rankPositionList.size() < Most) rankPositionList.push_back(row->Place().LocalPosition());
    if (!m_listEndGameResultRankController.empty()) Start(CheckAnimationFinish());
}
Routine<> KXUIEndGameResultManager_Ranking::CheckAnimationFinish() {
    const auto IsAtRest = [](const auto& row) { return !row || row->m_bActionFinish; };
    while (!std::all_of(m_listEndGameResultRankController.begin(), m_listEndGameResultRankController.end(), IsAtRest))
        co_await NextFrame();
    if (m_goNextButton) m_goNextButton->SetActive(true);
}

DESCRIBE(KXUIEndGameResultManager_Ranking)
