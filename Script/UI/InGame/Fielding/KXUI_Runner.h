#pragma once
// The panel that steers the user's runners, shown while a batted ball is in play. Its buttons belong to
// KXUIRunnerControllerManager.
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
