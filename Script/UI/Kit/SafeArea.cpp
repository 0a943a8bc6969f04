#include "Script/UI/Kit/SafeArea.h"

#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/ui/Ui.h"

Rect SafeArea::Room() const {
    constexpr float BesideCutOut = 16;
    const Rect room = Widget::Room(), safe = TheDisplay().SafeArea();
    const float scale = ScreenScale(Object());
    const float margin = SizeOf(room.width > SizeOf("WideScreen") ? "MarginWide" : "Margin");
    const float left = std::max(margin, safe.x * scale + BesideCutOut);
    const float right = std::max(margin, (TheDisplay().Across() - safe.x - safe.width) * scale + BesideCutOut);
    return {room.x + left, room.y, room.width - left - right, room.height};
}

DESCRIBE(SafeArea)
