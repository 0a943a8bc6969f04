#include "Script/UI/Widgets/Spare/UIAnchorEx.h"

void UIAnchorEx::DoUpdate() {
    if (!container || IsAnimated()) return UIAnchor::DoUpdate();
    bool isScreen = false;
    const Rect own = GetRect(container, isScreen);
    Rect limit = GetRect(containerEx, isScreen);
    if (isScreen) limit = {-limit.width / 2, -limit.height / 2, limit.width, limit.height};
    mRect.x = std::max(own.x, limit.x);
    mRect.y = std::max(own.y, limit.y);
    mRect.width = std::min(own.x + own.width, limit.x + limit.width) - mRect.x;
    mRect.height = std::min(own.y + own.height, limit.y + limit.height) - mRect.y;
    UpdatePosition(false);
}

DESCRIBE(UIAnchorEx)
