#include "Script/UI/Widgets/Spare/UISpriteAnimationEx.h"

#include "engine/scene/Component.h"

void UISpriteAnimationEx::ResetFramerate(int framerate, std::string_view framePrefix) {
    rate = framerate;
    prefix = framePrefix;
    Collect();
    Play();
}

DESCRIBE(UISpriteAnimationEx)
