#pragma once
// Plays the sounds that the events of its object's clips name, and remembers them.
#include "engine/ui/Control.h"

enum class eSoundID : int32_t;

class AnimEvent : public Control {
public:
    FIELDS_AFTER(Control)
    METHODS(PlaySound)

    void PlaySound(const std::string& soundID);  // the name of an eSoundID
    bool IsPlaySound(eSoundID soundID) const;    // since ClearEvent
    void ClearEvent() { EventInfos.clear(); }

private:
    std::vector<std::string> EventInfos;
};
