#pragma once
// The name of a buff over a player.
#include "Script/UI/InGame/Hud/Spare/FloatingHUD.h"

class BuffNameHUD : public FloatingHUD {
public:
    void SetBuffNameHUD(std::string_view text);

    FIELDS_AFTER(FloatingHUD)
};
