/*
 * Narrows the room by the same margin on both sides, the larger of the theme's and the cut-out's:
 * a margin of 24 leaves 552 of 600.
 */
#include "Script/UI/Kit/SafeArea.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/ui/Ui.h"

Rect SafeArea::Room() const {
    constexpr float BesideCutOut = 16;
    const Rect room = Widget::Room(), screen{0, 0, TheDisplay().Across(), Canvas::Height};
    const float scale = ScreenScale(Object());
    // The gap is divided by the scale because the result is multiplied by it.
    const float inset = KXUtil::GetSafeArea(&screen, TheDisplay().SafeArea(), BesideCutOut / scale).x * scale;
    const float margin = std::max(SizeOf(room.width > SizeOf("WideScreen") ? "MarginWide" : "Margin"), inset);
    return {room.x + margin, room.y, room.width - 2 * margin, room.height};
}

DESCRIBE(SafeArea)
