#pragma once
// Plays a state of the animator on its object, and lets routines wait for its end.
#include "engine/ui/Control.h"

class UIAnimatorController : public Control {
public:
    FIELDS_AFTER(Control)
    METHODS(Play)

    void Play(const std::string& animStateName);  // nothing while one is awaited

    void OnFrame() override;
    void OnDestroy() override { EndAwaited(false); }

private:
    void EndAwaited(bool finished);

    std::optional<Answer<bool>> completionSource;

public:
    // Not called by the game itself.
    Answer<bool> PlayAsync(const std::string& animStateName);  // true at its end; false when another replaces it
    Answer<bool> WaitPlayDone(std::string stateName);          // false when another state plays at the frame's end
};
