#include "engine/ui/Widget.h"

#include "engine/base/Log.h"
#include "engine/render/Matrix.h"
#include "engine/ui/Touches.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::AnchorSide)
DESCRIBE(engine::Insets)
DESCRIBE(engine::Widget)

namespace engine {

Vec2 PartOf(Pivot pivot) {
    const int at = static_cast<int>(pivot);
    return {static_cast<float>(at % 3) / 2, 1 - static_cast<float>(at / 3) / 2};
}

int Widget::Width() const {
    Settle();
    return m_width;
}
int Widget::Height() const {
    Settle();
    return m_height;
}
void Widget::SetSize(int width, int height) {
    width = std::max(width, 0);
    height = std::max(height, 0);
    if (width == m_width && height == m_height) return;
    m_width = width;
    m_height = height;
    Resized();
}
void Widget::Resized() {
    if (auto* box = Object().Get<TouchBox>(); box && box->follow) box->Fit();
    if (Active()) Stretch();  // a label that grows keeps to its side
    StretchBelow(Object());
    onResize.RaiseEach(LogException);
}

Rect Widget::LocalRect() const {
    const auto width = static_cast<float>(Width()), height = static_cast<float>(Height());
    const Vec2 part = PartOf(pivot);
    return {-part.x * width, -part.y * height, width, height};
}
void Widget::SetRect(Rect r) {
    const Vec2 part = PartOf(pivot);
    Place().SetLocalPosition({r.x + part.x * r.width, r.y + part.y * r.height, Place().LocalPosition().z});
    SetSize(ToInt(r.width + 0.5f), ToInt(r.height + 0.5f));
}

bool Widget::Visible() const {
    if (!Active()) return false;
    const Panel* panel = GetPanel();
    return color.a * (panel ? panel->AlphaInTree() : 1) > Unseen && !(hideOffScreen && panel && !panel->Shows(*this));
}

Rect Widget::Room() const {
    const Widget* parent = Object().Parent() ? Object().Parent()->GetUp<Widget>() : nullptr;
    const Vec2 screen = parent ? Vec2{} : ScreenSize(Object());
    return parent ? parent->LocalRect() : Rect{-screen.x / 2, -screen.y / 2, screen.x, screen.y};
}
void Widget::Stretch() {
    if (!stretch.Any()) return;
    const Rect room = Room();
    Rect own = LocalRect();
    own.x += Place().LocalPosition().x;
    own.y += Place().LocalPosition().y;
    const auto fit = [](float& start, float& length, float from, float to, const auto& low, const auto& high) {
        if (low && high) length = std::max(to - *high - from - *low, 0.0f);
        if (low || high) start = low ? from + *low : to - *high - length;
    };
    fit(own.x, own.width, room.x, room.x + room.width, stretch.left, stretch.right);
    fit(own.y, own.height, room.y, room.y + room.height, stretch.bottom, stretch.top);
    SetRect(own);
}
void StretchBelow(const SceneObject& object) {
    for (const SceneObject* child : object.Children()) {
        if (!child->ActiveInTree()) continue;
        if (auto* panel = child->Get<Panel>()) panel->FitParent();
        if (auto* widget = child->Get<Widget>()) {
            widget->Stretch();
        } else {
            StretchBelow(*child);
        }
    }
}

void Widget::OnEnable() {
    Stretch();
    if (!Anchored()) return;
    TheUi().anchored.push_back(this);
    FollowAnchors();
}
void Widget::OnDisable() { std::erase(TheUi().anchored, this); }

void Widget::FollowAnchors() {
    if (!Anchored()) return;
    const Rect own = LocalRect();
    const Vec3 at = Place().LocalPosition();
    float low[2] = {own.x + at.x, own.y + at.y}, high[2] = {low[0] + own.width, low[1] + own.height};
    const auto follow = [&](const AnchorSide& side, int axis, float& edge) {
        if (!side.target) return;
        const auto* widget = side.target->Get<Widget>();
        const auto* panel = side.target->Get<Panel>();
        const Transform& place = side.target->place;
        const Corners world = widget ? widget->WorldCorners() : panel ? panel->WorldCorners() : CornersOf({}, place);
        const auto inParent = [&](Vec3 p) {
            const Vec3 q = Object().Parent() ? Object().Parent()->place.ToLocal(p) : p;
            return axis ? q.y : q.x;
        };
        edge = Mix(inParent(world[0]), inParent(world[2]), side.relative) + side.offset;
    };
    follow(left, 0, low[0]);
    follow(right, 0, high[0]);
    follow(bottom, 1, low[1]);
    follow(top, 1, high[1]);
    // A side without anchor keeps its distance from the opposite one.
    if (left.target && !right.target) high[0] = low[0] + own.width;
    if (right.target && !left.target) low[0] = high[0] - own.width;
    if (bottom.target && !top.target) high[1] = low[1] + own.height;
    if (top.target && !bottom.target) low[1] = high[1] - own.height;
    SetRect({low[0], low[1], high[0] - low[0], high[1] - low[1]});
}

namespace {

Matrix InParent(const SceneObject& object) {
    return Matrix::Of(object.place.LocalPosition(), object.place.LocalRotation(), object.place.LocalScale());
}

// Calls `visit` with the corners of each enabled widget on and below an object. `outer` leads from the space of its
// parent to that of the corners.
void EachWidget(const SceneObject& object, const Matrix& outer, const std::function<void(const Corners&)>& visit) {
    const Matrix place = outer * InParent(object);
    for (const Component* component : object.Components()) {
        const auto* widget = dynamic_cast<const Widget*>(component);
        if (!widget || widget->Ended() || !widget->Enabled()) continue;
        const Rect r = widget->LocalRect();
        visit({place.Point({r.x, r.y, 0}), place.Point({r.x, r.y + r.height, 0}),
               place.Point({r.x + r.width, r.y + r.height, 0}), place.Point({r.x + r.width, r.y, 0})});
    }
    for (const SceneObject* child : object.Children())
        if (child->ActiveSelf()) EachWidget(*child, place, visit);
}

}  // namespace

Bounds WidgetBounds(const SceneObject& top, const SceneObject* in) {
    Matrix outer;  // to the space of `in`, or to the world when `in` isn't above `top`
    const SceneObject* above = top.Parent();
    for (; above && above != in; above = above->Parent()) outer = InParent(*above) * outer;
    const SceneObject* beside = above == in ? nullptr : in;

    std::optional<Bounds> all;
    EachWidget(top, outer, [&](const Corners& corners) {
        for (const Vec3 corner : corners) {
            const Vec3 p = beside ? beside->place.ToLocal(corner) : corner;
            if (!all) all = Bounds{p, {}};
            all->Include(p);
        }
    });
    return all.value_or(Bounds{});
}

}  // namespace engine
