#pragma once

// The patterns of theme uniforms: flat shapes wrapped around a jersey or a cap, and the colours that go with them.

#include "engine/render/Solids.h"

#include "Script/Look/FigureLook.h"

// Where a pattern lies. Metres; the profile is that of the solid below it.
struct KitSurface {
    float from = 0, height = 0;
    float radius = 0;  // stands for the body's girth, which the shapes share
    float spot = 0;    // radius of a spot
    int teeth = 0;     // of spikes, all around
    std::vector<Vec2> profile;
};
Solid MakeKitPattern(eKitPattern pattern, const KitSurface& surface, bool fine);

// Visitors may wear another team colour than their uniform's own. A second colour that is lost on it gives way.
Color SecondColourOf(const ThemeKit& kit, Color first);
Color EmblemColourOn(Color first, Color second);
