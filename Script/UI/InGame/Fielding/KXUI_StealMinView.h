#pragma once
// The picture-in-picture view that follows a steal.
#include "Script/UI/InGame/IngameUI.h"

class KXUI_StealMinView : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - StealMiniView",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OpenSample() override;
    FIELDS()
};
