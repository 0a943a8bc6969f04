#include "Script/UI/Widgets/UIScrollViewBound.h"

#include "engine/ui/Spring.h"

Bounds UIScrollViewBound::Measure() const {
    return isCustomBound && widget_Bound ? WidgetBounds(widget_Bound->Object(), &Object()) : ScrollView::Measure();
}

void UIScrollViewBound::MoveTarget(Vec3 pos) {
    Spring::Stop(Object());
    const Vec3 way = pos - Place().LocalPosition();
    MoveRelative({way.x, way.y});
}

void UIScrollViewBound::MoveTarget(Vec3 target, float strength, Callback<> onFinish) {
    momentum = {};
    Spring::StartPanel(Object(), target, strength, std::move(onFinish));
}

void UIScrollViewBound::MoveRelative(Vec3 offset, float strength, Callback<> onFinish) {
    MoveTarget(Place().LocalPosition() + offset, strength, std::move(onFinish));
}

void UIScrollViewBound::ScrollToPos(Vec3 pos, float strength, Callback<> onFinish) {
    const Panel* panel = GetPanel();
    if (!panel || panel->clipping == Clipping::None) return;
    const Vec3 local = Place().ToLocal(pos);
    Vec2 way = panel->View().Center() - Vec2{local.x, local.y};
    InvalidateBounds();
    const Vec3 low = ContentBounds().Min(), high = ContentBounds().Max();
    way += panel->Constrain(Vec2{low.x, low.y} + way, Vec2{high.x, high.y} + way);
    MoveRelative({MovesHorizontally() ? way.x : 0, MovesVertically() ? way.y : 0, 0}, strength, std::move(onFinish));
}

DESCRIBE(UIScrollViewBound)
