#include "engine/ui/Ui.h"

#include "engine/render/Display.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::Control)
DESCRIBE(engine::UiRoot)
DESCRIBE(engine::UiCamera)

namespace engine {

Ui& TheUi() { return Runtime::Current().Service<Ui>(); }

// ---- root and camera

float UiRoot::UnitsPerPixel() const { return ActiveHeight() / static_cast<float>(TheDisplay().Height()); }
Vec2 UiRoot::ScreenSize() const { return {ActiveHeight() * TheDisplay().Aspect(), ActiveHeight()}; }
void UiRoot::UpdateScale() {
    const float scale = 2 / ActiveHeight();
    Place().SetLocalScale({scale, scale, scale});
}
void UiRoot::OnFrame() {
    if (!(std::exchange(m_stretchedFor, ScreenSize()) == ScreenSize())) StretchBelow(Object());
}
Vec2 ScreenSize(const SceneObject& object) {
    const UiRoot* root = object.GetUp<UiRoot>();
    return root ? root->ScreenSize() : Vec2{TheDisplay().Across(), Canvas::Height};
}

UiCamera::UiCamera() {
    orthographic = true;
    orthographicSize = 1;
}
void UiCamera::OnEnable() { TheUi().cameras.push_back(this); }  // it films no solids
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
        if (c->layers >> layer & 1) return c;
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
        for (Widget* w : std::vector(anchored)) w->FollowAnchors();
    }));
}

std::vector<Panel*> Ui::InOrder() const {
    std::vector<Panel*> order = panels;
    std::sort(order.begin(), order.end(), [](const Panel* a, const Panel* b) {
        return a->depth != b->depth ? a->depth < b->depth : a->Object().Serial() < b->Object().Serial();
    });
    return order;
}

void Ui::Draw(Canvas& canvas) const {
    for (const Panel* panel : InOrder())
        if (panel->AlphaInTree() > Widget::Unseen) DrawPanel(canvas, *panel);
}

namespace {
void Collect(const SceneObject& object, std::vector<Widget*>& widgets) {  // down to the next panel
    for (Component* c : object.Components())
        if (auto* w = dynamic_cast<Widget*>(c); w && w->Active()) widgets.push_back(w);
    for (const SceneObject* child : object.Children())
        if (child->ActiveSelf() && !child->Get<Panel>()) Collect(*child, widgets);
}
}  // namespace

void Ui::DrawPanel(Canvas& canvas, const Panel& panel) const {
    const View view(*this);
    std::vector<Widget*> widgets;
    Collect(panel.Object(), widgets);
    std::stable_sort(widgets.begin(), widgets.end(),
                     [](const Widget* a, const Widget* b) { return a->depth < b->depth; });
    int pushed = 1;
    canvas.PushFade(panel.AlphaInTree());
    for (const Panel* p = &panel; p; p = p->Above()) {
        if (p->clipping == Clipping::None) continue;
        canvas.PushClip(view.Around(p->WorldCorners()));
        ++pushed;
    }
    for (Widget* w : widgets) {
        if (w->color.a <= Widget::Unseen || (w->hideOffScreen && !panel.Shows(*w))) continue;
        const Rect r = w->LocalRect();
        const Vec3 middle{r.Center().x, r.Center().y, 0};
        const Vec2 at = view.At(w->Place().ToWorld(middle));
        Vec2 across = view.At(w->Place().ToWorld(middle + Axis::Right)) - at;
        const Vec2 up = view.At(w->Place().ToWorld(middle + Axis::Up)) - at;
        const float wide = across.Length(), high = up.Length();
        if (wide < 1e-4f || high < 1e-4f) continue;
        if (across.x * up.y - across.y * up.x > 0) across = -across;  // seen from behind
        const auto cut = w->Cut();
        if (cut) canvas.PushClip(view.Around(CornersOf(*cut, w->Place())));
        canvas.PushPlace(at, high, Atan2(across.y, across.x) * RadToDeg);
        const float width = r.width * wide / high;
        canvas.SetGrey(w->grey, w->brightness);
        w->Draw(canvas, {-width / 2, -r.height / 2, width, r.height});
        canvas.Pop();
        if (cut) canvas.Pop();
    }
    while (pushed-- > 0) canvas.Pop();
}

}  // namespace engine
