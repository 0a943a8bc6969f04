#pragma once
// Plays the click when its object is tapped, unless the object's button is disabled. It must stand before the button
// among the components, since the button's handler may hide the object.
#include "engine/ui/Touches.h"

namespace engine {
struct Sound;
}

class UICRPlaySound : public engine::Control, public engine::Touchable {
public:
    std::string sound = "Sound/Snd_click";
    std::shared_ptr<const engine::Sound> audioClip;  // played in place of `sound` when set
    FIELDS_AFTER(engine::Control, sound)

    void TouchClick() override;
};
