#include "engine/ui/Ui.h"

#include "engine/render/Display.h"
#include "engine/scene/Loop.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::Control)
DESCRIBE(engine::UiRoot)
DESCRIBE(engine::UiCamera)

namespace engine {

Ui& TheUi() { return Runtime::Current().Service<Ui>(); }

// ---- root and camera

// A window narrower than the screens' own shape shows them smaller, so that their whole width fits.
float UiRoot::ActiveHeight() const {
    return std::max(static_cast<float>(manualHeight), static_cast<float>(manualWidth) / TheDisplay().Aspect());
}
Vec2 UiRoot::ScreenSize() const { return {ActiveHeight() * TheDisplay().Aspect(), ActiveHeight()}; }
void UiRoot::UpdateScale() {
    const float scale = 2 / ActiveHeight();
    Place().SetLocalScale({scale, scale, scale});
}
void UiRoot::OnFrame() {
    if (std::exchange(m_stretchedFor, ScreenSize()) == ScreenSize()) return;
    UpdateScale();
    StretchBelow(Object());
}
Vec2 ScreenSize(const SceneObject& object) {
    const UiRoot* root = object.GetUp<UiRoot>();
    if (!root) root = First<UiRoot>();  // a screen is made before it is put in its place
    return root ? root->ScreenSize() : Vec2{TheDisplay().Across(), Canvas::Height};
}
float ScreenScale(const SceneObject& object) { return ScreenSize(object).y / Canvas::Height; }

UiCamera::UiCamera() {
    orthographic = true;
    orthographicSize = 1;
}
void UiCamera::OnEnable() { TheUi().cameras.push_back(this); }  // it renders no 3D scene
void UiCamera::OnDisable() { std::erase(TheUi().cameras, this); }

// ---- places

namespace {
struct View {  // from the world to the canvas, in its units
    Vec3 eye;
    float scale = Canvas::Height / 2;
    Vec2 middle{TheDisplay().Across() / 2, Canvas::Height / 2};

    explicit View(const Ui& ui) {
        if (ui.cameras.empty()) return;
        eye = ui.cameras.front()->Place().Position();
        scale /= ui.cameras.front()->orthographicSize;
    }
    Vec2 At(Vec3 world) const { return {middle.x + (world.x - eye.x) * scale, middle.y - (world.y - eye.y) * scale}; }
    Rect Around(const Corners& corners) const {
        const Vec2 a = At(corners[0]), b = At(corners[2]);
        return {std::min(a.x, b.x), std::min(a.y, b.y), Abs(b.x - a.x), Abs(b.y - a.y)};
    }
};
}  // namespace

Vec3 Ui::ToWorld(Vec2 pixels) const {
    const View view(*this);
    const Vec2 at = pixels / TheDisplay().PixelsPerUnit();
    return {view.eye.x + (at.x - view.middle.x) / view.scale, view.eye.y + (at.y - view.middle.y) / view.scale, 0};
}
Vec2 Ui::ToPixels(Vec3 world) const {
    const Vec2 at = View(*this).At(world);
    return Vec2{at.x, Canvas::Height - at.y} * TheDisplay().PixelsPerUnit();
}

UiCamera* Ui::CameraOf(Layer layer) const {
    for (UiCamera* c : cameras)
        if ((c->layers >> layer) & 1) return c;
    return nullptr;
}

SceneObject& Ui::Top() {
    if (const auto* root = First<UiRoot>()) return root->Object();
    SceneObject* top = Create("UI");
    top->Add<UiRoot>();
    Create("Camera", top)->Add<UiCamera>();
    return *top;
}

// ---- drawing

Ui::Ui() {
    TheDisplay().screens.Add(Callback<Canvas&>(nullptr, "Ui", [this](Canvas& canvas) { Draw(canvas); }));
    TheLoop().clips.Add(Callback<float>(nullptr, "Ui", [this](float) {
        seconds += Time().UnscaledDelta();
        for (Widget* w : std::vector(anchored)) w->FollowAnchors();
    }));
}

std::vector<Panel*> Ui::InOrder() const {
    std::vector<Panel*> order = panels;
    for (const Ref<Panel>& panel : leaving)
        if (panel && !panel->Active()) order.push_back(panel);
    const auto rank = [](const Panel* p) { return std::pair(p->DrawDepth(), p->Object().Serial()); };
    std::sort(order.begin(), order.end(), [&](const Panel* a, const Panel* b) { return rank(a) < rank(b); });
    return order;
}

void Ui::Draw(Canvas& canvas) const {
    for (const Panel* panel : InOrder())
        if (panel->AlphaInTree() > Widget::Unseen) DrawPanel(canvas, *panel);
}

namespace {

struct Drawn {
    Widget* widget;
    float rise, opacity;  // of the DrawShifts above it
};

bool IsOutOfView(const SceneObject& item, const Panel& panel) {
    constexpr float Margin = 48;  // for marks that stand out of an item
    const auto* widget = item.Get<Widget>();
    if (!widget) return false;
    const Rect r = widget->LocalRect();
    return !panel.Shows(
        CornersOf({r.x - Margin, r.y - Margin, r.width + 2 * Margin, r.height + 2 * Margin}, item.place));
}

// The widgets down to the next panel, without the items of a list that are scrolled out of view.
void Collect(const SceneObject& object, const Panel& panel, Drawn above, std::vector<Drawn>& drawn) {
    if (const auto* shift = object.Get<DrawShift>()) {
        above.rise += shift->Rise();
        above.opacity *= shift->Opacity();
    }
    for (Component* c : object.Components())
        if (auto* w = dynamic_cast<Widget*>(c); w && w->Enabled() && !w->Ended())
            drawn.push_back({w, above.rise, above.opacity});
    const bool list = panel.clipping != Clipping::None && object.Children().size() > 1 && object.Get<Layout>();
    for (const SceneObject* child : object.Children())
        if (child->ActiveSelf() && !(list && IsOutOfView(*child, panel)) && !child->Get<Panel>())
            Collect(*child, panel, above, drawn);
}

void DrawWidget(Canvas& canvas, const View& view, const Drawn& drawn) {
    Widget& w = *drawn.widget;
    const Rect r = w.LocalRect();
    const Vec3 middle{r.Center().x, r.Center().y, 0};
    const Vec2 at = view.At(w.Place().ToWorld(middle));
    Vec2 across = view.At(w.Place().ToWorld(middle + Axis::Right)) - at;
    const Vec2 up = view.At(w.Place().ToWorld(middle + Axis::Up)) - at;
    const float wide = across.Length(), high = up.Length();
    if (wide < 1e-4f || high < 1e-4f) return;
    if (across.x * up.y - across.y * up.x > 0) across = -across;  // seen from behind
    const auto cut = w.Cut();
    if (cut) {
        Rect clip = view.Around(CornersOf(*cut, w.Place()));
        clip.y -= drawn.rise;
        canvas.PushClip(clip);
    }
    canvas.PushFade(drawn.opacity);
    canvas.PushPlace({at.x, at.y - drawn.rise}, high, Atan2(across.y, across.x) * RadToDeg);
    const float width = r.width * wide / high;
    canvas.SetGrey(w.grey, w.brightness);
    w.Draw(canvas, {-width / 2, -r.height / 2, width, r.height});
    canvas.Pop();
    canvas.Pop();
    if (cut) canvas.Pop();
}

}  // namespace

void Ui::DrawPanel(Canvas& canvas, const Panel& panel) const {
    const View view(*this);
    std::vector<Drawn> drawn;
    Collect(panel.Object(), panel, {nullptr, 0, 1}, drawn);
    std::stable_sort(drawn.begin(), drawn.end(), [](auto& a, auto& b) { return a.widget->depth < b.widget->depth; });
    int pushed = 1;
    canvas.PushFade(panel.AlphaInTree());
    for (const Panel* p = &panel; p; p = p->Above()) {
        if (p->clipping == Clipping::None) continue;
        canvas.PushClip(view.Around(p->WorldCorners()));
        ++pushed;
    }
    for (const Drawn& d : drawn) {
        const Widget& w = *d.widget;
        if (w.color.a * d.opacity > Widget::Unseen && (!w.hideOffScreen || panel.Shows(w))) DrawWidget(canvas, view, d);
    }
    while (pushed-- > 0) canvas.Pop();
}

}  // namespace engine
