#pragma once
// Selects the fielders' shift in a match that the computer plays on both sides: a button with the current shift opens a
// list of six.
#include "Script/Framework/Enums/Actors.h"
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Sprite;
}  // namespace engine

class KXUI_Shift : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Small/SimulationShift",
                                            .UIType = eUIType::Modeless};
    void OnEnable() override { ShiftBtnOnOff(true); }
    void OpenSample() override;
    void OnUIEvnetOpenSimulationTacticsPopup() { ShiftBtnOnOff(false); }
    void CloseEventListShiftBtn(eSimulCtrlShift shift);

    Ref<SceneObject> m_goSimulationTacticsBtn, m_goListShiftBtn;
    Ref<Sprite> m_sShiftSprite;
    std::vector<Ref<SceneObject>> entries;  // each has a child "On" and a child "Icon"
    FIELDS(m_goSimulationTacticsBtn, m_goListShiftBtn, m_sShiftSprite, entries)
    METHODS(OnUIEvnetOpenSimulationTacticsPopup, CloseEventListShiftBtn)

private:
    void ShiftBtnOnOff(bool closed);
};
