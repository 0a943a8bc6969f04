#include "Script/UI/InGame/Fielding/KXUI_Shift.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void KXUI_Shift::CloseEventListShiftBtn(eSimulCtrlShift shift) {
    Port().Shift(shift);
    ShiftBtnOnOff(true);
}
// An entry is named like its shift.
void KXUI_Shift::ShiftBtnOnOff(bool closed) {
    Show(m_goSimulationTacticsBtn, closed);
    Show(m_goListShiftBtn, !closed);
    if (!IsOpen()) return;
    for (const auto& entry : entries) {
        const bool chosen = entry->name == NameOf(Single::GameState()->m_eSimulCtrlShiftMode);
        Show(entry->Child("On"), chosen);
        if (chosen) m_sShiftSprite->sprite = entry->Child("Icon")->Get<Sprite>()->sprite;
    }
}

void KXUI_Shift::OpenSample() {
    Object().SetActive(true);
    OnUIEvnetOpenSimulationTacticsPopup();
}

INGAME_UI(KXUI_Shift)
