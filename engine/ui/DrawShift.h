#pragma once
// Raises and fades the drawing of its object and all below it, down to the next panel. Places, layouts and touch areas
// stay as they are, so a motion never fights with a layout.
#include "engine/ui/Control.h"

namespace engine {

class DrawShift : public Control {
public:
    float rise = 0;  // units upwards
    float opacity = 1;
    bool hops = false;  // jumps again and again, to show that something can be collected
    FIELDS_AFTER(Control, rise, opacity, hops)

    // Rises into its place and fades in, after the delay in seconds.
    void Enter(float delay);
    float Rise() const;  // now, with its motions
    float Opacity() const;

private:
    float Entered() const;  // 0 to 1
    std::optional<double> m_entersAt;
};

}  // namespace engine
