#pragma once
// Confetti falls while a home run is shown.
#include "Script/UI/InGame/IngameUI.h"

class KXUIFXHomeRun : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - FX_HomeRun",
                                            .UIType = eUIType::Modeless};
    void OnEnable() override;
    void OnDisable() override;

    Ref<SceneObject> m_pFxHomeRun_Main;
    FIELDS(m_pFxHomeRun_Main)
};
