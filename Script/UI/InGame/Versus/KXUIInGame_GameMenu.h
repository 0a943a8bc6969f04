#pragma once
// The give-up button of a ranked match. It appears with the second inning.
#include "Script/UI/InGame/IngameUI.h"

class KXUIInGame_GameMenu : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - InGameMenu",
                                            .UIType = eUIType::Modeless};
    void OnGiveUpBtnClick();  // asks first

    bool IsWanted() const override;
    void OpenSample() override;

    FIELDS()
    METHODS(OnGiveUpBtnClick)

private:
    void GiveUp();
};
