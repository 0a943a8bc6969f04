#pragma once
// Colours the sprite on its object by the tier within a club league. The template gives an entry for each tier.
#include "Script/Game.h"
#include "engine/ui/Control.h"

namespace engine {
class Sprite;
}

class ClubLeagueSubColor : public Control {
public:
    struct SPRITE_COLOR : Record {
        bool m_IsTint = false, m_IsGradeintTop = false, m_IsGradeintBottom = false;
        Color Gradient_Top, Gradient_Bottom, Tint;
        FIELDS(m_IsTint, m_IsGradeintTop, m_IsGradeintBottom, Gradient_Top, Gradient_Bottom, Tint)
    };
    std::vector<SPRITE_COLOR> m_ListTintColor;  // from tier 1
    Ref<Sprite> mSprite;                        // none: that of its own object
    FIELDS_AFTER(Control, m_ListTintColor, mSprite)

    void SetColor(int tier);  // nothing for a tier without an entry

private:
    Sprite* Target() const;

public:
    // Not called by the game itself.
    bool IsSetWidgetGradient() const;
};
