#pragma once
// Introduces the two sides before the first pitch. The match continues after a few seconds, or at a tap on Skip.
#include "Script/UI/InGame/IngameUI.h"

class KXUI_StartGameClubInfo : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Ingame/Panel - StartGameClubInfo",
                                            .UIType = eUIType::Modeless};
    FIELDS()

    bool IsWanted() const override;
};
