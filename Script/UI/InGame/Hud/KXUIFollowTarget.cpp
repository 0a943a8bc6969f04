#include "Script/UI/InGame/Hud/KXUIFollowTarget.h"

#include "engine/render/Display.h"
#include "engine/ui/Ui.h"

bool KXUIFollowTarget::Follow(Vec3 point, float above) {
    Vec2 at;
    const Vec2 screen = ScreenSize(Object());
    if (!TheDisplay().ToScreen(point, at)) return false;
    at = at * ScreenScale(Object());
    if (!Rect{0, 0, screen.x, screen.y}.Contains(at)) return false;
    Place().SetLocalPosition({std::floor(at.x - screen.x / 2), std::floor(screen.y / 2 - at.y + above), 0});
    return true;
}

DESCRIBE(KXUIFollowTarget)
