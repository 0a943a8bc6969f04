#include "engine/ui/ScrollView.h"

#include "engine/base/Log.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::ScrollView)
DESCRIBE(engine::DragScroll)
DESCRIBE(engine::CenterOnChild)
DESCRIBE(engine::CenterOnClick)

namespace engine {

namespace {
float Chosen(float forAll, float own) { return forAll != 0 ? forAll : own; }
}  // namespace

// ---- where the content is

Bounds ScrollView::Measure() const {
    std::optional<Bounds> all;
    for (const SceneObject* child : Object().Children()) {
        if (!child->ActiveSelf()) continue;
        const Bounds b = WidgetBounds(*child, &Object());
        if (b.extents == Vec3{}) continue;
        if (!all) all = b;
        all->Include(b.Min());
        all->Include(b.Max());
    }
    return all.value_or(Bounds{});
}
const Bounds& ScrollView::ContentBounds() {
    if (!std::exchange(m_measured, true)) m_bounds = Measure();
    return m_bounds;
}
Vec2 ScrollView::Along(Vec2 way) const { return {MovesHorizontally() ? way.x : 0, MovesVertically() ? way.y : 0}; }
Vec2 ScrollView::Outside(Vec2 moved) {
    const Panel* panel = GetPanel();
    if (!panel) return {};
    const Bounds& b = ContentBounds();
    return Along(panel->Constrain(Vec2{b.Min().x, b.Min().y} + moved, Vec2{b.Max().x, b.Max().y} + moved));
}
bool ScrollView::LargerHorizontally() {
    return GetPanel() && ContentBounds().Size().x > GetPanel()->ViewSize().x + 0.5f;
}
bool ScrollView::LargerVertically() { return GetPanel() && ContentBounds().Size().y > GetPanel()->ViewSize().y + 0.5f; }

// ---- moving it

// Whoever places the content has reckoned with the window as it is now.
void ScrollView::MoveRelative(Vec2 way) {
    Panel* panel = GetPanel();
    if (!panel) return;
    m_windowSize = panel->ViewSize();
    panel->Slide(way);
}
void ScrollView::SetDragAmount(float x, float y) {
    const Panel* panel = GetPanel();
    if (!panel) return;
    Spring::Stop(Object());
    momentum = {};
    InvalidateBounds();
    const Bounds& b = ContentBounds();
    const Vec2 pad = panel->padsSoftBorder && panel->clipping == Clipping::Soft ? panel->softness : Vec2{};
    const Rect view = panel->View();
    const float left = view.x + pad.x - b.Min().x, right = view.x + view.width - pad.x - b.Max().x;
    const float top = view.y + view.height - pad.y - b.Max().y, bottom = view.y + pad.y - b.Min().y;
    MoveRelative(Along({Mix(left, right, Clamp01(x)), Mix(top, bottom, Clamp01(y))}));
}
void ScrollView::ResetPosition() {
    const Vec2 part = PartOf(contentPivot);
    SetDragAmount(part.x, 1 - part.y);
}
void ScrollView::Scroll(float amount) {
    if (amount != 0) MoveRelative(Along({amount, amount}));
    RestrictWithinBounds(false);
}
bool ScrollView::RestrictWithinBounds(bool atOnce) {
    InvalidateBounds();
    const Vec2 way = Outside();
    constexpr float least = 0.1f;
    if (way.LengthSquared() < least) return false;
    momentum = {};
    if (atOnce) {
        MoveRelative(way);
    } else {
        Spring::StartPanel(Object(), Place().LocalPosition() + Vec3{way.x, way.y, 0}, Spring::UsualStrength);
    }
    onRestrict.RaiseEach(LogException);
    return true;
}

// ---- the finger

void ScrollView::Press(bool begins) {
    if (!Active()) {
        if (!begins) m_pressed = m_dragging = false;  // hidden under the finger
        return;
    }
    m_pressed = begins;
    if (begins) {
        InvalidateBounds();
        m_stopped = Spring::Stop(Object()) || momentum != Vec2{};
        momentum = m_moved = m_speed = {};
        return;
    }
    const bool dragged = std::exchange(m_dragging, false);
    if (!dragged && !m_stopped) return;
    momentum = m_speed * Chosen(TheUi().scrolling.momentum, momentumAmount);
    if (restrictWithinPanel) RestrictWithinBounds(false);
    onDragEnded.RaiseEach(LogException);
}
void ScrollView::Drag(Vec2 way) {
    if (!Active() || !m_pressed) return;
    way = Along(way);
    if (disableDragIfFits) way = {LargerHorizontally() ? way.x : 0, LargerVertically() ? way.y : 0};
    if (!std::exchange(m_dragging, true)) onDragStarted.RaiseEach(LogException);
    if (restrictWithinPanel) {  // beyond the bounds it goes half as far
        const Vec2 back = Outside();
        if (back.x * way.x < 0) way.x /= 2;
        if (back.y * way.y < 0) way.y /= 2;
    }
    MoveRelative(way);
    m_moved += way;
    const float passed = Time().UnscaledDelta();
    if (passed > 0) m_speed = m_moved / passed;
}

// A short drag whose momentum carries the content as far as the wheel has turned.
bool ScrollView::Turn(Vec2 notches) {
    if (!Active()) return false;
    InvalidateBounds();
    constexpr float notch = 240;  // units: three rows of most lists
    const float across = MovesVertically() ? -notches.x : notches.y - notches.x;
    Vec2 way = Along({LargerHorizontally() ? across * notch : 0, LargerVertically() ? -notches.y * notch : 0});
    if (way == Vec2{}) return false;
    Spring::Stop(Object());
    const float dampen = Chosen(TheUi().scrolling.dampen, dampenStrength);
    way += momentum / dampen;  // still to come from the last turn
    if (restrictWithinPanel) way += Outside(way);
    onDragStarted.RaiseEach(LogException);
    momentum = way * dampen;
    onDragEnded.RaiseEach(LogException);
    return true;
}

// When the panel's window has grown or shrunk, the edge from which the content is read stays where it was.
void ScrollView::FollowWindow() {
    const Vec2 size = GetPanel() ? GetPanel()->ViewSize() : Vec2{};
    const Vec2 before = std::exchange(m_windowSize, size);
    if (before == size || before == Vec2{} || !restrictWithinPanel) return;
    InvalidateBounds();
    const bool scrolls = MovesVertically() ? LargerVertically() : LargerHorizontally();
    const Vec2 part = PartOf(scrolls ? contentPivot : Pivot::TopLeft);
    MoveRelative(Along({(part.x - 0.5f) * (size.x - before.x), (part.y - 0.5f) * (size.y - before.y)}));
    RestrictWithinBounds(true);
}

void ScrollView::OnFrame() {
    FollowWindow();
    const float passed = Time().UnscaledDelta();
    if (m_pressed) {
        if (m_moved == Vec2{}) m_speed = {};  // the finger rests
        m_moved = {};
        return;
    }
    if (momentum == Vec2{}) return;
    MoveRelative(momentum * passed);
    const auto& forAll = TheUi().scrolling;
    const bool out = restrictWithinPanel && !(Outside() == Vec2{});
    const float dampen = Chosen(forAll.dampen, dampenStrength), stop = Chosen(forAll.stop, stopStrength);
    momentum *= Exp(-(out ? std::max(dampen, stop) : dampen) * passed);
    constexpr float slowest = 1, slowOutside = 400;  // units a second
    if (momentum.Length() > (out ? slowOutside : slowest)) return;
    momentum = {};
    if (out) RestrictWithinBounds(false);
}

void DragScroll::TouchPress(bool begins) {
    if (ScrollView* v = View()) v->Press(begins);
}
void DragScroll::TouchDrag(Vec2 way) {
    if (ScrollView* v = View()) v->Drag(way);
}

// ---- to the middle

void CenterOnChild::OnEnable() {
    if (auto* view = Object().GetUp<ScrollView>()) view->onDragEnded.Add(engine::Call<&CenterOnChild::DragEnded>(this));
}
void CenterOnChild::OnDisable() {
    if (auto* view = Object().GetUp<ScrollView>()) view->onDragEnded.RemoveOwner(this);
}

void CenterOnChild::CenterOn(SceneObject& child) {
    auto* view = Object().GetUp<ScrollView>();
    Panel* panel = view ? view->GetPanel() : nullptr;
    if (!panel) return;
    const Vec2 middle = panel->View().Center();
    const Vec3 at = panel->Place().ToLocal(child.place.Position());
    const Vec3 way{view->MovesHorizontally() ? middle.x - at.x : 0, view->MovesVertically() ? middle.y - at.y : 0, 0};
    view->momentum = {};
    Spring::StartPanel(panel->Object(), panel->Place().LocalPosition() + way, Spring::UsualStrength);
    onCenter.RaiseEach(LogException, &child);
}

void CenterOnChild::DragEnded() {
    auto* view = Object().GetUp<ScrollView>();
    const Panel* panel = view ? view->GetPanel() : nullptr;
    if (!panel) return;
    const Vec2 middle = panel->View().Center();
    constexpr float quick = 300;  // units a second
    const bool across = view->MovesHorizontally();
    std::vector<std::pair<float, SceneObject*>> children;  // by their way from the middle
    for (SceneObject* child : Object().Children()) {
        if (!child->ActiveSelf()) continue;
        const Vec3 at = panel->Place().ToLocal(child->place.Position());
        children.emplace_back(across ? at.x - middle.x : at.y - middle.y, child);
    }
    if (children.empty()) return;
    std::stable_sort(children.begin(), children.end(), [](auto& a, auto& b) { return a.first < b.first; });
    auto nearest = std::min_element(children.begin(), children.end(),
                                    [](auto& a, auto& b) { return Abs(a.first) < Abs(b.first); });
    const float speed = across ? view->momentum.x : view->momentum.y;
    if (speed < -quick && nearest->first <= 0 && std::next(nearest) != children.end()) ++nearest;
    if (speed > quick && nearest->first >= 0 && nearest != children.begin()) --nearest;
    CenterOn(*nearest->second);
}

void CenterOnClick::TouchClick() {
    if (auto* center = Object().GetUp<CenterOnChild>()) center->CenterOn(Object());
}

}  // namespace engine
