#include "engine/ui/Touches.h"

#include <tuple>

#include "engine/base/Log.h"
#include "engine/render/Display.h"
#include "engine/scene/Loop.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchGate.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::TouchBox)

namespace engine {

Touches& TheTouches() { return Runtime::Current().Service<Touches>(); }

// ---- boxes

void TouchBox::OnEnable() {
    if (follow) Fit();
    known = false;
    TheTouches().boxes.push_back(this);
}
void TouchBox::OnDisable() { std::erase(TheTouches().boxes, this); }

void TouchBox::Fit() {
    const auto* widget = Object().Get<Widget>();
    if (!widget) return;
    const Rect r = widget->LocalRect();
    SetCenter({r.Center().x, r.Center().y, 0});
    SetSize({std::max(r.width, least), std::max(r.height, least), 0});
}
bool TouchBox::Holds(Vec3 point) const {
    const Vec3 at = Place().ToLocal({point.x, point.y, Place().Position().z}) - Center();
    return Abs(at.x) <= Size().x / 2 && Abs(at.y) <= Size().y / 2;
}

namespace {

bool IsGated(const SceneObject& object) {
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (const auto* gate = o->Get<TouchGate>(); gate && !gate->TakesTouches()) return true;
    return false;
}

bool IsLater(const SceneObject& a, const SceneObject& b) {  // in the order of the tree
    const auto path = [](const SceneObject* o) {
        std::vector<int64_t> steps;
        for (; o; o = o->Parent()) steps.push_back(o->Parent() ? o->Sibling() : o->Serial());
        std::reverse(steps.begin(), steps.end());
        return steps;
    };
    return path(&a) > path(&b);
}

bool DragsAtOnce(const SceneObject* object) {
    if (!object) return false;
    return std::any_of(object->Components().begin(), object->Components().end(), [](const Component* c) {
        const auto* touchable = dynamic_cast<const Touchable*>(c);
        return touchable && touchable->DragsAtOnce();
    });
}

float LeastDrag() { return static_cast<float>(TheDisplay().Height()) / 40; }  // pixels; nearer, it is the same place

ScrollView* OrphanedView(const Touch& touch) {
    return touch.pressed && touch.pressed->ActiveInTree() ? nullptr : touch.scrolled.Get();
}

void Tell(SceneObject* object, const std::function<void(Touchable&)>& message) {
    if (!object || !object->ActiveInTree()) return;
    const std::vector<Ref<Component>> all(object->Components().begin(), object->Components().end());
    for (const Ref<Component>& c : all) {
        auto* touchable = c && c->Active() ? dynamic_cast<Touchable*>(c.Get()) : nullptr;
        if (!touchable) continue;
        try {
            message(*touchable);
        } catch (const std::exception& e) {
            LogException(e);
        }
    }
}

}  // namespace

SceneObject* Touches::Under(Vec2 pixels, const SceneObject* held) const {
    const Vec3 point = TheUi().ToWorld(pixels);
    struct Found {
        const SceneObject* object = nullptr;
        std::tuple<int, int64_t, int> order;  // the panel's depth and age, the widget's depth
    } top;
    for (const TouchBox* box : boxes) {
        if ((&box->Object() != held && !box->Holds(point)) || IsGated(box->Object())) continue;
        const Panel* panel = box->Object().GetUp<Panel>();
        bool shown = true;
        for (const Panel* p = panel; p && shown; p = p->Above()) shown = p->Shows(point);
        if (!shown) continue;
        const auto* widget = box->Object().Get<Widget>();
        const Found found{
            &box->Object(),
            {panel ? panel->DrawDepth() : INT32_MIN, panel ? panel->Object().Serial() : 0, widget ? widget->depth : 0}};
        if (!top.object || found.order > top.order || (found.order == top.order && IsLater(*found.object, *top.object)))
            top = found;
    }
    return const_cast<SceneObject*>(top.object);
}

std::vector<Vec2> Touches::FreeFingers() const {
    std::vector<Vec2> fingers;
    for (const Touch& touch : m_touches)
        if (!touch.pressed) fingers.push_back(touch.point);
    return fingers;
}

bool Touches::Pressed(const SceneObject& object) const {
    return std::any_of(m_touches.begin(), m_touches.end(), [&](const Touch& t) { return t.pressed.Get() == &object; });
}

// ---- delivery

Touches::Touches() {
    TheLoop().touches.Add(Callback<>(nullptr, "Touches", [this] { Deliver(); }));
}

void Touches::Hear(const WindowEvent& event) {
    if (event.kind == WindowEvent::TouchMove)  // one movement a frame
        for (auto known = m_heard.rbegin(); known != m_heard.rend(); ++known) {
            if (known->id != event.id || known->kind < WindowEvent::TouchDown || known->kind > WindowEvent::TouchUp)
                continue;
            if (known->kind != WindowEvent::TouchMove) break;
            known->point = event.point;
            return;
        }
    m_heard.push_back(event);
}

void Touches::Deliver() {
    m_lastClick.age += Time().UnscaledDelta();
    const auto& cameras = TheUi().cameras;
    if (!cameras.empty())  // when input is switched off, held touches end without a click
        for (size_t i = m_touches.size(); i-- > 0;)
            if (!(m_touches[i].id == 0 ? cameras.front()->mouse : cameras.front()->touch)) End(m_touches[i], false);
    for (const WindowEvent& heard : std::exchange(m_heard, {})) {
        const WindowEvent event = WithSpaceBar(heard);
        const auto touch =
            std::find_if(m_touches.begin(), m_touches.end(), [&](const Touch& t) { return t.id == event.id; });
        const bool known = touch != m_touches.end();
        switch (event.kind) {
        case WindowEvent::TouchDown:
            if (!known) Begin(event);
            break;
        case WindowEvent::TouchMove:
            if (!known) break;
            touch->age = event.age;
            Move(*touch, event.point);
            break;
        case WindowEvent::TouchUp:
            if (!known) break;
            touch->age = event.age;
            if (!(event.point == touch->point)) Move(*touch, event.point);
            else touch->under = Under(event.point, touch->under);  // something may have come between while it rested
            End(*touch, true);
            break;
        case WindowEvent::Unfocused:  // the release may go to another window
            while (!m_touches.empty()) End(m_touches.back(), false);
            break;
        case WindowEvent::KeyDown: onKey.Raise(); [[fallthrough]];
        case WindowEvent::KeyRepeat:
        case WindowEvent::Composing:
        case WindowEvent::Text: Key(event); break;
        case WindowEvent::Wheel: Wheel(event); break;
        default: break;
        }
    }
    m_current = nullptr;
}

// The space bar becomes a finger on the middle of the box that it presses. Like any other, that finger only gets there
// if nothing lies above.
WindowEvent Touches::WithSpaceBar(const WindowEvent& event) const {
    if (event.id != ' ') return event;
    if (event.kind == WindowEvent::KeyUp)
        for (const Touch& touch : m_touches)
            if (touch.id == SpaceBarFinger) return {WindowEvent::TouchUp, SpaceBarFinger, touch.point, {}, event.age};
    if (event.kind == WindowEvent::KeyDown && !m_selected)
        for (const TouchBox* box : boxes) {
            if (!box->spaceBar) continue;
            const Vec2 middle = TheUi().ToPixels(box->Place().ToWorld(box->Center()));
            if (Under(middle) == &box->Object()) return {WindowEvent::TouchDown, SpaceBarFinger, middle, {}, event.age};
        }
    return event;
}

void Touches::DropClick() {
    if (m_current) m_current->clicks = false;
}

void Touches::Begin(const WindowEvent& event) {
    UiCamera* camera = TheUi().cameras.empty() ? nullptr : TheUi().cameras.front();
    if (camera && !(event.id == 0 ? camera->mouse : camera->touch)) return;
    if (!m_touches.empty() && !(camera && camera->multiTouch)) return;
    SceneObject* object = Under(event.point);
    m_touches.push_back({event.id, event.point, {}, event.point, object, object, camera});
    m_touches.back().age = event.age;
    if (const auto* handle = object ? object->Get<DragScroll>() : nullptr) m_touches.back().scrolled = handle->View();
    m_current = &m_touches.back();
    const Ref<SceneObject> pressed = object;
    onPress.RaiseEach(LogException, object, true);
    Tell(pressed, [](Touchable& t) { t.TouchPress(true); });
}

void Touches::Move(Touch& touch, Vec2 point) {
    m_current = &touch;
    touch.moved = point - touch.point;
    touch.point = point;
    touch.under = Under(point);
    const auto height = static_cast<float>(TheDisplay().Height());
    touch.drag |= Distance(point, touch.start) > (DragsAtOnce(touch.pressed) ? 0 : LeastDrag());
    if (!touch.drag) return;
    const Vec2 units = touch.moved * ((touch.pressed ? ScreenSize(*touch.pressed).y : Canvas::Height) / height);
    Tell(touch.pressed, [&](Touchable& t) { t.TouchDrag(units); });
    if (ScrollView* view = OrphanedView(touch)) view->Drag(units);
    if (touch.under.Get() == touch.pressed.Get() || std::exchange(touch.left, true)) return;
    Tell(touch.pressed, [](Touchable& t) { t.TouchDragOut(); });
}

// Who clicks twice or more means what got the first click, not what that has opened or uncovered. A pause ends such a
// row of clicks, however long; what the last one has brought into sight takes a longer glance.
bool Touches::IsHasty(const Touch& touch) const {
    constexpr float Pause = 0.5f, Glance = 1;  // seconds
    const auto* box = touch.pressed->Get<TouchBox>();
    return box && box->careful && m_lastClick.object.Get() != touch.pressed.Get() &&
           m_lastClick.age - touch.age < (box->known ? Pause : Glance) &&
           Distance(m_lastClick.point, touch.point) <= LeastDrag();
}

void Touches::ForgetClick() {
    m_lastClick.object = nullptr;
    for (TouchBox* box : boxes) box->known = false;
}

void Touches::End(Touch& ended, bool click) {
    Touch touch = ended;
    std::erase_if(m_touches, [&](const Touch& t) { return t.id == touch.id; });
    m_current = &touch;
    if (touch.drag) Tell(touch.pressed, [](Touchable& t) { t.TouchDragEnd(); });
    onPress.RaiseEach(LogException, touch.pressed.Get(), false);
    Tell(touch.pressed, [](Touchable& t) { t.TouchPress(false); });
    if (ScrollView* view = OrphanedView(touch)) view->Press(false);
    if (click && touch.clicks && !touch.drag && touch.pressed && touch.under.Get() == touch.pressed.Get()) {
        const bool isHasty = IsHasty(touch);
        m_lastClick = {isHasty ? m_lastClick.object : touch.pressed, touch.point, touch.age};
        for (TouchBox* box : boxes) box->known = true;
        if (!isHasty) {
            onClick.RaiseEach(LogException, touch.pressed.Get());
            Tell(touch.pressed, [](Touchable& t) { t.TouchClick(); });
        }
    }
    m_current = nullptr;
}

// ---- keys

void Touches::Select(InputField* field) {
    InputField* before = m_selected;
    if (before == field) return;
    m_selected = field;
    onTextWanted.Raise(field ? std::optional(field->PlaceInPixels()) : std::nullopt);
    if (field) field->SelectionChanged(true);
    if (before) before->SelectionChanged(false);
}
void Touches::Key(const WindowEvent& event) {
    const auto& cameras = TheUi().cameras;
    if (!m_selected || (!cameras.empty() && !cameras.front()->keyboard)) return;
    switch (event.kind) {
    case WindowEvent::Text: return m_selected->Enter(event.text);
    case WindowEvent::Composing: return m_selected->Compose(event.text);
    default: return event.control ? m_selected->Shortcut(event.id) : m_selected->Key(event.id);
    }
}

// ---- the mouse wheel

// Moves the innermost scroll view that a drag from there could move.
void Touches::Wheel(const WindowEvent& event) const {
    const auto& cameras = TheUi().cameras;
    if (!m_touches.empty() || (!cameras.empty() && !cameras.front()->mouse)) return;
    const SceneObject* under = Under(event.point);
    const auto* handle = under ? under->GetUp<DragScroll>() : nullptr;
    ScrollView* view = handle ? handle->View() : nullptr;
    while (view && !view->Turn(event.notches)) {
        const SceneObject* above = view->Object().Parent();
        view = above ? above->GetUp<ScrollView>() : nullptr;
    }
}

// ---- for tests and bots

namespace {
Vec2 MiddleOf(const Component& target) {
    const SceneObject& object = target.Object();
    const auto* box = object.Get<TouchBox>();
    const auto* widget = object.Get<Widget>();
    const Rect r = widget ? widget->LocalRect() : Rect{};
    const Vec3 middle = box ? box->Center() : Vec3{r.Center().x, r.Center().y, 0};
    return TheUi().ToPixels(object.place.ToWorld(middle));
}
void Feed(WindowEvent::Kind kind, Vec2 point) { TheTouches().Hear({kind, 0, point, {}}); }
}  // namespace

void Press(const Component& target) { Drag(target, {}); }
void Click(Vec2 pixels) {
    Feed(WindowEvent::TouchDown, pixels);
    Feed(WindowEvent::TouchUp, pixels);
}
void Drag(const Component& target, Vec2 units) {
    const Vec2 from = MiddleOf(target);
    const Vec2 to = from + units * (static_cast<float>(TheDisplay().Height()) / ScreenSize(target.Object()).y);
    Feed(WindowEvent::TouchDown, from);
    if (!(units == Vec2{})) Feed(WindowEvent::TouchMove, to);
    Feed(WindowEvent::TouchUp, to);
}
void Type(InputField& field, std::string_view text) {
    Press(field);
    TheTouches().Hear({WindowEvent::KeyDown, WindowEvent::End, {}, {}});
    TheTouches().Hear({WindowEvent::Text, 0, {}, std::string(text)});
}

}  // namespace engine
