#pragma once
// Replaces the shadows that figures cast by a plain disc under each, when the options for slow devices ask for it.
#include "Script/Look/StadiumView.h"

class ShadowToOnOff {
public:
    ShadowToOnOff();                            // reads the options once
    void Apply(StadiumPicture& picture) const;  // after the figures have been placed

private:
    bool m_plain;
};
