#pragma once
// The warning that is shown while the connection of a match is slow or lost.
#include "Script/UI/InGame/IngameUI.h"

struct OnIndicatorEvent;

class KXUI_Indicator : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Indicator",
                                            .UIType = eUIType::Modeless};
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void OpenSample() override;
    void OnFrame() override;
    void OnIndicator(const OnIndicatorEvent& event);

    Ref<SceneObject> note;
    FIELDS(note)
};
