#pragma once
// Shows the sprites on and below its object in grey for as long as it is enabled.
#include "engine/ui/Control.h"

class UISpriteGrayScale : public Control {
public:
    float m_effectAmount = 1, m_intensity = 1;  // how grey; how bright
    FIELDS_AFTER(Control, m_effectAmount, m_intensity)

    void OnEnable() override;
    void OnDisable() override;
};
