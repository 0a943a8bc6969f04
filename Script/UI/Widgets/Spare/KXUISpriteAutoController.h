#pragma once
// On each item of a horizontal recycling list: makes the item in the middle the largest, clearest and topmost.
#include "engine/ui/Control.h"

class KXUISpriteAutoController : public Control {
public:
    float m_fBaseScale = 1.1f;                       // in the middle
    float m_fDownScale = 0.1f, m_fDownAlpha = 0.8f;  // lost for each item of distance
    int m_iBaseDepth = 1;
    FIELDS_AFTER(Control, m_fBaseScale, m_fDownScale, m_fDownAlpha, m_iBaseDepth)

    void OnLate() override;
};
