#include "Script/UI/InGame/Fielding/KXUI_Shift.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void KXUI_Shift::CloseEventListShiftBtn(eSimulCtrlShift eShift) {
    Port().Shift(eShift);
    ShiftBtnOnOff(true);
}
// An entry is named like its shift.
void KXUI_Shift::ShiftBtnOnOff(bool bClosed) {
    Show(m_goSimulationTacticsBtn, bClosed);
    Show(m_goListShiftBtn, !bClosed);
    if (!IsOpen()) return;
    for (const auto& pEntry : entries) {
        const bool bChosen = pEntry->name == NameOf(Single::GameState()->m_eSimulCtrlShiftMode);
        Show(pEntry->Child("On"), bChosen);
        if (bChosen) m_sShiftSprite->sprite = pEntry->Child("Icon")->Get<Sprite>()->sprite;
    }
}

void KXUI_Shift::OpenSample() {
    Object().SetActive(true);
    OnUIEvnetOpenSimulationTacticsPopup();
}

INGAME_UI(KXUI_Shift)
