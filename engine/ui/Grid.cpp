#include "engine/ui/Grid.h"

#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"

DESCRIBE(engine::Layout)
DESCRIBE(engine::Grid)
DESCRIBE(engine::Table)

namespace engine {

std::vector<SceneObject*> Layout::Items() const {
    std::vector<SceneObject*> items;
    for (SceneObject* child : Object().Children())
        if (child->ActiveSelf() || !skipInactive) items.push_back(child);
    const auto by = [&](auto less) { std::stable_sort(items.begin(), items.end(), less); };
    const auto at = [](const SceneObject* o) { return o->place.LocalPosition(); };
    switch (sorting) {
    case Sorting::None: break;
    case Sorting::Horizontal: by([&](auto* a, auto* b) { return at(a).x < at(b).x; }); break;
    case Sorting::Vertical: by([&](auto* a, auto* b) { return at(a).y > at(b).y; }); break;
    case Sorting::ByName: by([](auto* a, auto* b) { return a->name < b->name; }); break;
    case Sorting::Custom:
        if (before) by([this](auto* a, auto* b) { return before(*a, *b); });
        break;
    }
    return items;
}

void Layout::Reposition() {
    repositionNow = false;
    const auto items = Items();
    const auto places = Places(items);
    for (size_t i = 0; i < items.size(); ++i) {
        const Vec3 to{places[i].x, places[i].y, items[i]->place.LocalPosition().z};
        if (smooth && Object().ActiveInTree()) {
            Spring::Start(*items[i], to, Spring::UsualStrength);
        } else {
            items[i]->place.SetLocalPosition(to);
        }
    }
    if (auto* view = Object().GetUp<ScrollView>()) view->InvalidateBounds();
    const auto callback = onReposition;
    callback();
}
void Layout::OnFrame() {
    if (repositionNow) Reposition();
}

std::vector<Vec2> Grid::Places(const std::vector<SceneObject*>& items) const {
    std::vector<Vec2> places;
    if (arrangement == Arrangement::CellSnap) {
        const auto snap = [](float at, float cell) { return cell > 0 ? RoundEven(at / cell) * cell : at; };
        for (const SceneObject* o : items)
            places.push_back(
                {snap(o->place.LocalPosition().x, cellWidth), snap(o->place.LocalPosition().y, cellHeight)});
        return places;
    }
    const int count = static_cast<int>(items.size()), line = maxPerLine > 0 ? maxPerLine : std::max(count, 1);
    Vec2 last;
    for (int i = 0; i < count; ++i) {
        int column = i % line, row = i / line;
        if (arrangement == Arrangement::Vertical) std::swap(column, row);
        const Vec2 at{static_cast<float>(column) * cellWidth, -static_cast<float>(row) * cellHeight};
        last = {std::max(last.x, at.x), std::min(last.y, at.y)};
        places.push_back(at);
    }
    const Vec2 part = PartOf(pivot), shift{-last.x * part.x, -last.y * (1 - part.y)};
    for (Vec2& p : places) p += shift;
    return places;
}

namespace {
Bounds OwnBounds(const Widget& widget, const Transform& in) {
    const Corners corners = widget.WorldCorners();
    Bounds bounds{in.ToLocal(corners[0]), {}};
    bounds.Include(in.ToLocal(corners[2]));
    return bounds;
}
}  // namespace

std::vector<Vec2> Table::Places(const std::vector<SceneObject*>& items) const {
    const size_t line = columns > 0 ? static_cast<size_t>(columns) : std::max(items.size(), size_t{1});
    std::vector<Bounds> bounds;
    std::vector<float> widths(line), heights(items.size() / line + 1);
    for (size_t i = 0; i < items.size(); ++i) {
        const Widget* own = ownRects ? items[i]->Get<Widget>() : nullptr;
        bounds.push_back(own ? OwnBounds(*own, Place()) : WidgetBounds(*items[i], &Object()));
        widths[i % line] = std::max(widths[i % line], bounds[i].Size().x + 2 * padding.x);
        heights[i / line] = std::max(heights[i / line], bounds[i].Size().y + 2 * padding.y);
    }
    std::vector<Vec2> places;
    Vec2 corner;
    for (size_t i = 0; i < items.size(); ++i) {
        const Vec3 at = items[i]->place.LocalPosition();
        places.push_back(
            {corner.x + padding.x + at.x - bounds[i].Min().x, corner.y - padding.y + at.y - bounds[i].Max().y});
        corner.x += widths[i % line];
        if (i % line + 1 == line) corner = {0, corner.y - heights[i / line]};
    }
    return places;
}

}  // namespace engine
