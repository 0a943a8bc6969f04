#pragma once
// The panel with which the user's fielders throw, shown while they play a batted ball. Its buttons belong to
// KXUIDefenderControllerManager.
#include "Script/UI/InGame/IngameUI.h"

class KXUIDefenderControllerManager;

class KXUI_Defender : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Defender",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;

    Ref<KXUIDefenderControllerManager> m_Controller;
    FIELDS(m_Controller)
};
