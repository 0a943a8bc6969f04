#include "engine/ui/Strip.h"

DESCRIBE(engine::Strip)

namespace engine {

namespace {
Widget* InLine(const SceneObject& child) {
    Widget* widget = child.ActiveSelf() ? child.Get<Widget>() : nullptr;
    return widget && !widget->Blank() && !widget->stretch.Any() ? widget : nullptr;
}
}  // namespace

void Strip::Arrange() {
    auto* own = Object().Get<Widget>();
    if (!own) return;
    float length = -gap;
    for (const SceneObject* child : Object().Children()) {
        if (auto* inner = child->ActiveSelf() ? child->Get<Strip>() : nullptr; inner && inner->hugs) inner->Arrange();
        if (const Widget* widget = InLine(*child)) length += static_cast<float>(widget->Width()) + gap;
    }
    if (length <= 0) return;
    if (hugs) own->SetWidth(ToInt(std::ceil(length + 2 * padding)));
    const Rect room = own->LocalRect();
    const float free = room.width - 2 * padding;
    m_squeeze = Clamp01(free / length);
    const float along = justify == TextAlign::Left ? 0 : justify == TextAlign::Right ? 1 : 0.5f;
    float x = room.x + padding + (free - length * m_squeeze) * along;
    for (SceneObject* child : Object().Children()) {
        const Widget* widget = InLine(*child);
        if (!widget) continue;
        const Rect r = widget->LocalRect();
        child->place.SetLocalScale({m_squeeze, m_squeeze, 1});
        child->place.SetLocalPosition({x - r.x * m_squeeze, room.Center().y - r.Center().y * m_squeeze, 0});
        x += (r.width + gap) * m_squeeze;
    }
}

}  // namespace engine
