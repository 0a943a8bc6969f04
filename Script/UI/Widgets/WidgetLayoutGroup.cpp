#include "Script/UI/Widgets/WidgetLayoutGroup.h"

#include "engine/ui/ScrollView.h"

namespace {
// The child's rectangle in the group's space; none when it has no widget.
std::optional<Bounds> BoundsOf(const SceneObject& child, const SceneObject& group) {
    if (const auto* widget = child.Get<Widget>()) {
        const Corners corners = widget->WorldCorners();
        Bounds bounds{group.place.ToLocal(corners[0]), {}};
        for (Vec3 corner : corners) bounds.Include(group.place.ToLocal(corner));
        return bounds;
    }
    const Bounds bounds = WidgetBounds(child, &group);
    return bounds.extents == Vec3{} ? std::nullopt : std::optional(bounds);
}
}  // namespace

void WidgetLayoutGroup::OnLate() {
    if (m_repositionNow && m_framesWaited++ >= m_delay) Reposition();
}

void WidgetLayoutGroup::Reposition() {
    const bool across = direction == Direction::Horizontal;
    const Vec3 onwards = across ? Vec3{1, 0, 0} : Vec3{0, -1, 0};
    std::vector<std::pair<SceneObject*, float>> moves;  // along the direction, for a row that begins at the origin
    float length = -spacing;
    for (SceneObject* child : Object().Children()) {
        const auto bounds = child->ActiveSelf() ? BoundsOf(*child, Object()) : std::nullopt;
        if (!bounds) continue;
        length += spacing;
        moves.emplace_back(child, length - (across ? bounds->Min().x : -bounds->Max().y));
        length += across ? bounds->Size().x : bounds->Size().y;
    }
    const float beforeOrigin = length * (across ? PartOf(pivot).x : 1 - PartOf(pivot).y);
    for (const auto& [child, move] : moves)
        child->place.SetLocalPosition(child->place.LocalPosition() + onwards * (move - beforeOrigin));
    if (auto* view = Object().GetUp<ScrollView>()) view->InvalidateBounds();

    m_repositionNow = false;
    m_framesWaited = 0;
    const Callback<> callback = m_onRepositionCallback;  // it may replace itself
    callback();
}

DESCRIBE(WidgetLayoutGroup)
