#pragma once
// The one pass over the world's finished picture: blur, radial blur, bloom and speed lines. Screens lie over it, sharp.
#include "engine/render/Device.h"

namespace engine {

struct ScreenEffects {
    float blur = 0;                            // 0 to 1, of the whole picture
    float sampleDist = 0, sampleStrength = 0;  // of the radial blur, which spares the centre; usually up to 1 and 2
    float bloom = 0;                           // 0 to 1: how far bright parts glow over their edges
    float speedLines = 0;                      // 0 to 1
    Color lineColour;
    bool Any() const { return blur > 0 || sampleStrength > 0 || bloom > 0 || speedLines > 0; }
};

class ScreenPass {
public:
    // Draws the texture over all of the current target. `seconds` moves the speed lines.
    void Draw(Device& device, uint32_t texture, const ScreenEffects& effects, float aspect, double seconds);

private:
    uint32_t m_shader = 0, m_corners = 0;
};

}  // namespace engine
