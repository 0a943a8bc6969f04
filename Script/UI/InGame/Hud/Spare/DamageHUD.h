#pragma once
// A number that rises from a player and fades: gold that he gains, or damage that he takes.
#include "Script/UI/InGame/Hud/Spare/FloatingHUD.h"

class DamageHUD : public FloatingHUD {
public:
    void SetHUD(int gold);
    void SetHUD(int damage, Color color);
    void SetCriticalHUD(int damage, Color color);  // larger

    float m_fOffsetY = 1.5f;  // metres

    FIELDS_AFTER(FloatingHUD, m_fOffsetY)

private:
    void Rise(std::string_view style, std::string_view text, Color color);
};
