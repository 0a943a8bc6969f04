#pragma once
// Speed lines while the camera waits at a base for a close play.
#include "Script/UI/InGame/IngameUI.h"

class KXUIFXZoomIn : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - FX_ZoomLine",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OpenSample() override;
    void OnEnable() override;
    void OnDisable() override;
    FIELDS()
};
