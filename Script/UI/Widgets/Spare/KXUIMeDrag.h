#pragma once
// Lets the player drag its object, within a rectangle when asked, and stores the place.
#include "engine/ui/Touches.h"

class KXUIMeDrag : public engine::Control, public engine::Touchable {
public:
    bool m_Cliping = false;
    std::string m_szSavePos = "None";  // under which its place is kept; None: it isn't
    Vec2 m_LeftTop, m_RightBottom;
    FIELDS_AFTER(engine::Control, m_Cliping, m_szSavePos, m_LeftTop, m_RightBottom)

    void TouchDrag(Vec2 way) override;
    void TouchDragEnd() override;
};
