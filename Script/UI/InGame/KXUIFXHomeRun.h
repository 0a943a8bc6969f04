#pragma once
// Paper rains while the player's own home run is told.
#include "Script/UI/InGame/IngameUI.h"

class KXUIFXHomeRun : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - FX_HomeRun",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;
    void OnEnable() override;
    void OnDisable() override;

    Ref<SceneObject> m_pFxHomeRun_Main;
    FIELDS(m_pFxHomeRun_Main)
};
