#include "Script/UI/InGame/KXUIHitterButtons.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/KXUIHitterControllerManager.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"

DESCRIBE(KXUIHitterButtons)

void KXUIHitterButtons::SetActiveToReady(bool bIsActive) {
    if (m_pNormalReady) m_pNormalReady->Object().SetActive(bIsActive);
}
void KXUIHitterButtons::SetSwingBtn(bool bVisible) {
    if (m_pNormalSwing) m_pNormalSwing->Object().SetActive(bVisible);
}

void KXUIHitterButtons::OnEventToReadyClick() { IngameUI::Port().Ready(); }
void KXUIHitterButtons::OnEventToSwingPress() { IngameUI::Port().Swing(true, IngameUI::TouchRatio()); }
void KXUIHitterButtons::OnEventToSwingRelease() { IngameUI::Port().Swing(false, IngameUI::TouchRatio()); }
void KXUIHitterButtons::OnEventToBuntClick() {
    IngameUI::Port().Bunt(KXUIHitterControllerManager::ControllType() < eHitterControl::Bunt);
}

void KXUIHitterButtons::OnEventPvPStealMode() { IngameUI::Port().LongLead(!Single::GameState()->m_bStealLong); }
void KXUIHitterButtons::OnFrame() {
    const KXGameState* state = Single::GameState();
    if (!state) return;
    const bool hasRunner = state->IsMainSafeToBase1() || state->IsMainSafeToBase2() || state->IsMainSafeToBase3();
    Show(m_pPvPSteal, hasRunner && IngameUI::Port().IsOpen(eCtrlOrder::LongLead));
    Show(longLeadOn, state->m_bStealLong);
    Write(m_PvPStealCount, state->m_iPvPStealCount);
}
