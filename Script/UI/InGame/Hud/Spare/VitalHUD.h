#pragma once
// A bar over a player that shows how much strength he has left.
#include "Script/UI/InGame/Hud/Spare/FloatingHUD.h"

class VitalHUD : public FloatingHUD {
public:
    void Create();  // anew, with the present value

    float m_fVitalGage = 1;  // 0 to 1

    FIELDS_AFTER(FloatingHUD, m_fVitalGage)
};
