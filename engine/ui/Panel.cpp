#include "engine/ui/Panel.h"

#include "engine/base/Log.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::Panel)

namespace engine {

Corners CornersOf(Rect r, const Transform& place) {
    return {place.ToWorld({r.x, r.y, 0}), place.ToWorld({r.x, r.y + r.height, 0}),
            place.ToWorld({r.x + r.width, r.y + r.height, 0}), place.ToWorld({r.x + r.width, r.y, 0})};
}

namespace {
Rect Around(const Corners& world, const Transform& place) {
    Bounds b{place.ToLocal(world[0]), {}};
    for (Vec3 p : world) b.Include(place.ToLocal(p));
    return {b.Min().x, b.Min().y, b.Size().x, b.Size().y};
}
float Gap(float low, float high, float from, float to) {  // negative before, positive behind
    return high < from ? high - from : low > to ? low - to : 0;
}
Vec2 GapOf(Rect r, Rect view) {
    return {Gap(r.x, r.x + r.width, view.x, view.x + view.width),
            -Gap(r.y, r.y + r.height, view.y, view.y + view.height)};
}
}  // namespace

float ConstrainAxis(float contentMin, float contentMax, float areaMin, float areaMax) {
    const float over = contentMax - contentMin - (areaMax - areaMin);
    if (over > 0) {
        areaMin -= over;
        areaMax += over;
    }
    float offset = 0;
    if (contentMin < areaMin) offset += areaMin - contentMin;
    if (contentMax > areaMax) offset -= contentMax - areaMax;
    return offset;
}

void Panel::OnEnable() {
    TheUi().panels.push_back(this);
    FitParent();
}
void Panel::OnDisable() { std::erase(TheUi().panels, this); }

Panel* Panel::Above() const { return Object().Parent() ? Object().Parent()->GetUp<Panel>() : nullptr; }
int Panel::DrawDepth() const {
    const Panel* above = followsParent ? Above() : nullptr;
    return above ? std::max(depth, above->DrawDepth()) : depth;
}
float Panel::AlphaInTree() const {
    const Panel* above = Above();
    return m_alpha * (above ? above->AlphaInTree() : 1);
}

void Panel::SetClipRegion(Vec4 region) {
    if (region == m_clipRegion) return;
    m_clipRegion = region;
    onClipMoved.RaiseEach(LogException, *this);
}
void Panel::FitParent() {
    const Widget* parent = followsParent && Object().Parent() ? Object().Parent()->Get<Widget>() : nullptr;
    if (!parent || clipping == Clipping::None) return;
    const Rect r = parent->LocalRect();
    SetClipRegion({r.Center().x, r.Center().y, r.width + 2 * softness.x, r.height + 2 * softness.y});
}
void Panel::SetClipOffset(Vec2 offset) {
    if (offset.x == m_clipOffset.x && offset.y == m_clipOffset.y) return;
    m_clipOffset = offset;
    onClipMoved.RaiseEach(LogException, *this);
}
Vec4 Panel::FinalClipRegion() const {
    if (clipping == Clipping::None) return {};
    return {m_clipRegion.x + m_clipOffset.x, m_clipRegion.y + m_clipOffset.y, m_clipRegion.z, m_clipRegion.w};
}
Vec2 Panel::ViewSize() const {
    return clipping == Clipping::None ? ScreenSize(Object()) : Vec2{m_clipRegion.z, m_clipRegion.w};
}
Rect Panel::View() const {
    const Vec2 size = ViewSize();
    const Vec4 region = FinalClipRegion();
    return {region.x - size.x / 2, region.y - size.y / 2, size.x, size.y};
}
void Panel::Slide(Vec2 way) {
    Place().SetLocalPosition(Place().LocalPosition() + Vec3{way.x, way.y, 0});
    SetClipOffset(m_clipOffset - way);
}

bool Panel::Shows(Vec3 point) const { return Shows(Corners{point, point, point, point}); }
bool Panel::Shows(const Widget& widget) const { return Shows(widget.WorldCorners()); }
bool Panel::Shows(const Corners& world) const {
    if (clipping == Clipping::None) return true;
    const Rect r = Around(world, Place()), view = View();
    return r.x < view.x + view.width && r.x + r.width > view.x && r.y < view.y + view.height && r.y + r.height > view.y;
}
Vec2 Panel::Outside(Vec3 point) const { return GapOf(Around({point, point, point, point}, Place()), View()); }
Vec2 Panel::Outside(const Widget& widget) const { return GapOf(Around(widget.WorldCorners(), Place()), View()); }

Vec2 Panel::Constrain(Vec2 low, Vec2 high) const {
    const Vec2 pad = padsSoftBorder && clipping == Clipping::Soft ? softness : Vec2{};
    const Rect view = View();
    return {ConstrainAxis(low.x, high.x, view.x + pad.x, view.x + view.width - pad.x),
            ConstrainAxis(low.y, high.y, view.y + pad.y, view.y + view.height - pad.y)};
}
bool Panel::KeepInside(SceneObject& child, bool atOnce) {
    const Bounds b = WidgetBounds(child, &Object());
    const Vec2 way = Constrain({b.Min().x, b.Min().y}, {b.Max().x, b.Max().y});
    if (way.LengthSquared() < 1e-4f) return false;
    const Vec3 target = child.place.LocalPosition() + Vec3{way.x, way.y, 0};
    if (atOnce) {
        child.place.SetLocalPosition(target);
    } else {
        Spring::Start(child, target, Spring::UsualStrength);
    }
    return true;
}

}  // namespace engine
