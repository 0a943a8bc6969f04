#pragma once
// Shows its object for a moment and lets it fade. It is hidden otherwise.
#include "engine/ui/Screen.h"

namespace engine {
class DrawShift;
}

class TalkBubble : public ScreenPart {
public:
    void Play();  // from the beginning, also while it shows

    void OnFrame() override;
    void OnDisable() override { m_secondsLeft = 0; }

    Ref<DrawShift> fade;
    FIELDS_AFTER(ScreenPart, fade)

private:
    float m_secondsLeft = 0;
};
