#include "Script/UI/Widgets/UIAnchor.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/render/Display.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

namespace {
Rect RectOf(const Bounds& bounds) { return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y}; }
}  // namespace

void UIAnchor::OnFrame() {
    if (!runOnlyOnce || m_placedForScreen != ScreenSize(Object())) DoUpdate();
}

void UIAnchor::DoUpdate() {
    if (IsAnimated()) return;
    bool useCamera = false;
    mRect = GetRect(container, useCamera);
    UpdatePosition(useCamera);
}

bool UIAnchor::IsAnimated() const {
    const ClipPlayer* clips = IgnoreAnimation ? nullptr : Object().Get<ClipPlayer>();
    return clips && clips->Enabled() && clips->Playing();
}

Rect UIAnchor::GetRect(const SceneObject* obj, bool& useCamera) {
    if (obj) {
        if (const auto* widget = obj->Get<Widget>()) {
            const auto corners = widget->WorldCorners();
            const auto inParent = [&](Vec3 p) { return obj->Parent() ? obj->Parent()->place.ToLocal(p) : p; };
            Bounds bounds{inParent(corners[0]), {}};
            for (Vec3 corner : corners) bounds.Include(inParent(corner));
            return RectOf(bounds);
        }
        if (const auto* panel = obj->Get<Panel>()) return panel->View();
        return RectOf(WidgetBounds(*obj, obj->Parent() ? obj->Parent() : obj));
    }
    if (!uiCamera) uiCamera = TheUi().CameraOf(Object().layer);
    if (!uiCamera) return {};
    useCamera = true;
    const Vec2 screen = ScreenSize(Object());
    if (!SafeArea) return {0, 0, screen.x, screen.y};
    const Rect safe = TheDisplay().SafeArea();  // in the canvas's units, y down
    const float scale = ScreenScale(Object());
    return {safe.x * scale, screen.y - (safe.y + safe.height) * scale, safe.width * scale, safe.height * scale};
}

Vec2 UIAnchor::SideShare() const {
    constexpr Vec2 shares[] = {{0, 0},    {0, 0.5f}, {0, 1},    {0.5f, 1},   {1, 1},
                               {1, 0.5f}, {1, 0},    {0.5f, 0}, {0.5f, 0.5f}};
    return shares[static_cast<int>(side)];
}

void UIAnchor::UpdatePosition(bool useCamera) {
    const Vec2 share = SideShare() + relativeOffset;
    const Vec2 point{RoundEven(mRect.x + share.x * mRect.width + pixelOffset.x),
                     RoundEven(mRect.y + share.y * mRect.height + pixelOffset.y)};
    m_placedForScreen = ScreenSize(Object());

    Vec3 world{point.x, point.y, 0};
    if (useCamera) {
        world = TheUi().ToWorld(point * (static_cast<float>(TheDisplay().Height()) / m_placedForScreen->y));
    } else if (container) {
        const bool isPanel = container->Get<Panel>() && !container->Get<Widget>();
        const SceneObject* space = isPanel ? container.Get() : container->Parent();
        if (space) world = space->place.ToWorld(world);
    }
    Vec3 local = Object().Parent() ? Object().Parent()->place.ToLocal(world) : world;
    if (useCamera && Object().Parent()) local = {RoundEven(local.x), RoundEven(local.y), 0};
    local.z = Place().LocalPosition().z;
    if (!(local == Place().LocalPosition())) Place().SetLocalPosition(local);
}

DESCRIBE(UIAnchor)
