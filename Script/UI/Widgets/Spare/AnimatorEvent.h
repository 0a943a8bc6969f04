#pragma once
// Plays the sounds that the events of its object's animator name.
#include "engine/ui/Control.h"

class AnimatorEvent : public Control {
public:
    FIELDS_AFTER(Control)
    METHODS(PlaySoundEffect)

    void PlaySoundEffect(const std::string& id);  // the name of an eSoundID
};
