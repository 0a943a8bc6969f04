#include "Script/UI/InGame/Pitching/KXUICheckBaseManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"

using enum eBASE;

eEnterOrder KXUICheckBaseManager::GetRunnerToBase(eBASE base) {
    return Single::GameState()->GetPlayerToMainSafeBase(base);
}

void KXUICheckBaseManager::OnFrame() {
    const int pickOffsLeft = Single::GameState()->m_iPvPCheckCount;
    // With none left it still tells so.
    const bool isOpen = IngameUI::Port().IsOpen(pickOffsLeft > 0 ? eCtrlOrder::PickOff : eCtrlOrder::PitchType);
    bool hasRunners = false;
    const std::pair<KXUIRunnerHead*, eBASE> heads[] = {
        {m_goRunnerBase1, BASE_1}, {m_goRunnerBase2, BASE_2}, {m_goRunnerBase3, BASE_3}};
    for (const auto& [head, base] : heads) {
        const eEnterOrder runnerID = isOpen ? GetRunnerToBase(base) : eEnterOrder::NONE;
        const bool isThere = runnerID != eEnterOrder::NONE;
        hasRunners |= isThere;
        if (!head) continue;
        if (isThere && (!head->IsActive() || head->m_eRunnerID != runnerID)) head->SetRunner(runnerID);
        head->SetActive(isThere);
    }
    Show(m_pBoard, hasRunners);
    if (!hasRunners) return;
    const bool counted = KXHardKXT::IsPvPMode();  // elsewhere he may throw over as often as he likes
    for (size_t i = 0; i < m_arrCount.size(); ++i) Show(m_arrCount[i], counted && static_cast<int>(i) < pickOffsLeft);
    Write(m_labelCheckCount, counted ? Format("{0}/5", pickOffsLeft) : "");
}
void KXUICheckBaseManager::OnUIEventOnClickPickOff(eBASE base) {
    const eEnterOrder runnerID = GetRunnerToBase(base);
    if (runnerID != eEnterOrder::NONE) IngameUI::Port().PickOff(runnerID);
}

DESCRIBE(KXUICheckBaseManager)
