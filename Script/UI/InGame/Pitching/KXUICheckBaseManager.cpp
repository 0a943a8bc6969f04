#include "Script/UI/InGame/Pitching/KXUICheckBaseManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"

using enum eBASE;

eEnterOrder KXUICheckBaseManager::GetRunnerToBase(eBASE eBase) {
    return Single::GameState()->GetPlayerToMainSafeBase(eBase);
}

void KXUICheckBaseManager::OnFrame() {
    const int iLeft = Single::GameState()->m_iPvPCheckCount;
    // With none left it still tells so.
    const bool bOpen = IngameUI::Port().IsOpen(iLeft > 0 ? eCtrlOrder::PickOff : eCtrlOrder::PitchType);
    bool bAny = false;
    const std::pair<KXUIRunnerHead*, eBASE> heads[] = {
        {m_goRunnerBase1, BASE_1}, {m_goRunnerBase2, BASE_2}, {m_goRunnerBase3, BASE_3}};
    for (const auto& [pHead, eBase] : heads) {
        const eEnterOrder eRunner = bOpen ? GetRunnerToBase(eBase) : eEnterOrder::NONE;
        const bool bThere = eRunner != eEnterOrder::NONE;
        bAny |= bThere;
        if (!pHead) continue;
        if (bThere && (!pHead->IsActive() || pHead->m_eRunnerID != eRunner)) pHead->SetRunner(eRunner);
        pHead->SetActive(bThere);
    }
    Show(m_pBoard, bAny);
    if (!bAny) return;
    const bool bCounted = KXHardKXT::IsPvPMode();  // elsewhere he may throw over as often as he likes
    for (size_t i = 0; i < m_arrCount.size(); ++i) Show(m_arrCount[i], bCounted && static_cast<int>(i) < iLeft);
    Write(m_labelCheckCount, bCounted ? Format("{0}/5", iLeft) : "");
}
void KXUICheckBaseManager::OnUIEventOnClickPickOff(eBASE eBase) {
    const eEnterOrder eRunner = GetRunnerToBase(eBase);
    if (eRunner != eEnterOrder::NONE) IngameUI::Port().PickOff(eRunner);
}

DESCRIBE(KXUICheckBaseManager)
