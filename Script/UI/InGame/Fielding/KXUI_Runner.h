#pragma once
// The screen that holds the base-running panel.
#include "Script/UI/InGame/IngameUI.h"

class KXUIRunnerControllerManager;

class KXUI_Runner : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Runner",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;

    Ref<KXUIRunnerControllerManager> m_RunnerControllerManager;
    FIELDS(m_RunnerControllerManager)
};
