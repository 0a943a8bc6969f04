#pragma once
#include "engine/ui/Sprite.h"

// A frame animation that can take other frames while it runs.
class UISpriteAnimationEx : public engine::FrameAnimation {
public:
    FIELDS_AFTER(engine::FrameAnimation)
    void ResetFramerate(int framerate, std::string_view framePrefix);  // goes on from the first
};
