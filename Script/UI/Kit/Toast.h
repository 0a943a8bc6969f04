#pragma once
// A short message on a pill that is as large as its text.
#include "engine/ui/Screen.h"

namespace engine {
class Label;
}

class Toast : public engine::ScreenPart {
public:
    Ref<engine::Label> text;
    FIELDS_AFTER(engine::ScreenPart, text)

    // Calls back when a toast has been shown long enough. Counts real time, so it also ends in a paused match.
    static Routine<> WaitOut(Callback<> done);
    void Set(std::string_view message, std::optional<Color> ground = {});
};
