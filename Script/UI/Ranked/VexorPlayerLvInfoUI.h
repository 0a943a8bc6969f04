#pragma once
// The account's level bar over the ranked squad's editor, which its template names as its host.
#include "Script/UI/Money/PlayerLvInfoUI.h"

class VexorPlayerLvInfoUI : public PlayerLvInfoUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/PlayerLvInfoUI_vexor",
                                            .UIType = eUIType::Modeless};
    FIELDS_AFTER(PlayerLvInfoUI)

protected:
    bool FinishesSkipped() const override { return true; }
};
