#include "engine/ui/Screen.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/render/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::Screen)
DESCRIBE(engine::ScreenPart)

namespace engine {

SceneObject& ScreenOf(const SceneObject& object) {
    if (const auto* screen = object.GetUp<Screen>()) return screen->Object();
    const SceneObject* top = &object;
    while (top->Parent()) top = top->Parent();
    return const_cast<SceneObject&>(*top);
}

namespace {

constexpr int ColumnWidth = 280, Gap = 12, Margin = 24;

// ---- how each kind looks when nobody styled it. All hang from their upper left corner.

template<class T> T& Sized(SceneObject& object, int width, int height) {
    T* widget = object.Get<T>();
    if (!widget) widget = object.Add<T>();
    widget->pivot = Pivot::TopLeft;
    widget->SetSize(width, height);
    return *widget;
}
Sprite& Box(SceneObject& object, const char* sprite, int width, int height) {
    auto& box = Sized<Sprite>(object, width, height);
    box.sprite = sprite;
    return box;
}
Label& Words(SceneObject& object, const std::string& text, int width, int height) {
    auto& label = Sized<Label>(object, width, height);
    label.font = FontFace::Text;
    label.fontSize = 20;
    label.depth = 2;
    label.color = ColorOf("Ink");
    label.SetText(text);
    return label;
}

struct Dress {
    SceneObject& object;
    Component& control;
    std::string name;
    int height;

    Label& Caption() const {
        SceneObject* child = Create("Caption", &object);
        child->place.SetLocalPosition({Gap, 0, 0});
        Label& label = Words(*child, name, ColumnWidth - 2 * Gap, height);
        label.pivot = Pivot::Left;
        child->place.SetLocalPosition({Gap, -static_cast<float>(height) / 2, 0});
        return label;
    }
    void Pressable(const char* sprite) const {
        Box(object, sprite, ColumnWidth, height);
        object.Add<TouchBox>();
    }
};

const struct {
    const TypeInfo& (*type)();
    int height;
    void (*dress)(const Dress&);
} Forms[] = {
    {&TypeOf<Label>, 28, [](const Dress& d) { Words(d.object, d.name, ColumnWidth, d.height); }},
    {&TypeOf<Button>, 56,
     [](const Dress& d) {
         d.Pressable("Button.Paper");
         d.Caption().font = FontFace::Display;
         auto& button = static_cast<Button&>(d.control);
         button.pressed.sprite = "Button.Paper.Pressed";
         button.disabled.sprite = "Button.Disabled";
     }},
    {&TypeOf<Toggle>, 44,
     [](const Dress& d) {
         d.Pressable("Tile");
         d.Caption();
         SceneObject* mark = Create("Mark", &d.object);
         mark->place.SetLocalPosition({ColumnWidth - 40, -8, 0});
         Box(*mark, "Check", 28, 28).depth = 1;
         static_cast<Toggle&>(d.control).mark = mark->Get<Sprite>();
     }},
    {&TypeOf<InputField>, 44,
     [](const Dress& d) {
         d.Pressable("Tile");
         static_cast<InputField&>(d.control).label = &d.Caption();
     }},
    {&TypeOf<ProgressBar>, 28,
     [](const Dress& d) {
         d.Pressable("Bar");
         SceneObject* filled = Create("Filled", &d.object);
         Box(*filled, "Bar.Filled", ColumnWidth, d.height).depth = 1;
         static_cast<ProgressBar&>(d.control).foreground = filled->Get<Sprite>();
     }},
    {&TypeOf<EventTrigger>, 56,
     [](const Dress& d) {
         d.Pressable("Tile");
         d.Caption();
     }},
    {&TypeOf<Widget>, 48, [](const Dress& d) { Sized<Widget>(d.object, d.height, d.height); }},
    {&TypeOf<ScrollView>, 0, [](const Dress& d) { d.object.Add<Panel>(); }},
    {&TypeOf<Tween>, 0, [](const Dress& d) { d.control.SetEnabled(false); }},
    {&TypeOf<Control>, 0, [](const Dress&) {}},
};

// ---- fields

const TypeInfo* NamedBy(const ValueType& handle) {  // "Ref<engine.Label>" names engine.Label
    const std::string name = FullName(*handle.type);
    const size_t start = name.find('<'), end = name.rfind('>');
    return start == name.npos || end == name.npos ? nullptr : FindType(Trim(name.substr(start + 1, end - start - 1)));
}

std::string Bare(std::string_view name) {  // m_Btn_Start: Btn Start
    for (std::string_view before : {"m_", "OnClick", "_"})
        if (name.starts_with(before)) name.remove_prefix(before.size());
    return Replace(name, "_", " ");
}
std::string Key(std::string_view name) { return Lower(Replace(Bare(name), " ", "")); }  // OnClick_BtnStart: btnstart

class Flow {
public:
    explicit Flow(Component& owner) : m_owner(owner), m_empty(owner.Object().Children().empty()) {}

    void Run() {
        const TypeInfo* type = TypeOfObject(m_owner);
        if (!type)
            return LogOnce(Level::Error, FullName(typeid(m_owner)) + " is not described: its widgets are missing");
        AddFields(m_owner, *type, {});
        if (m_empty && dynamic_cast<Screen*>(&m_owner)) AddMethods(*type);
        if (!m_group) return;
        const Vec2 screen = ScreenSize(m_owner.Object());
        const float width = m_at.x + ColumnWidth + Margin, scale = std::min(screen.x / width, 1.0f);
        m_group->place.SetLocalScale({scale, scale, 1});
        m_group->place.SetLocalPosition({-screen.x / 2, screen.y / 2, 0});
        if (m_empty) Box(*Create("Ground", m_group), "Ground", ToInt(width), ToInt(screen.y)).depth = -1;
        m_group->SetActive(true);
    }

private:
    SceneObject& Group() {
        if (m_group) return *m_group;
        int depth = 0;
        for (const Panel* p : m_owner.Object().AllDown<Panel>(true)) depth = std::max(depth, p->depth);
        m_group = Create("Plain", &m_owner.Object());
        m_group->SetActive(false);  // all is made before anything of it begins
        m_group->Add<Panel>()->depth = depth;
        return *m_group;
    }
    Vec2 Place(int height) {
        const float bottom = Margin - ScreenSize(m_owner.Object()).y, high = static_cast<float>(height);
        if (m_at.y - high < bottom) m_at = {m_at.x + ColumnWidth + Gap, -Margin};
        const Vec2 at = m_at;
        if (height > 0) m_at.y -= high + Gap;
        return at;
    }
    Component* Add(const TypeInfo& type, const std::string& name, SceneObject& parent, Vec2 origin, Vec2* placed) {
        SceneObject* object = Create(name, &parent);
        auto* control = static_cast<Component*>(type.attach(object));
        for (const auto& form : Forms) {
            if (!type.Is(form.type())) continue;
            *placed = Place(form.height);
            object->place.SetLocalPosition({placed->x - origin.x, placed->y - origin.y, 0});
            form.dress({*object, *control, Bare(name), form.height});
            break;
        }
        return control;
    }
    void AddFields(Component& owner, const TypeInfo& type, Vec2 origin) {
        if (std::count(m_open.begin(), m_open.end(), &type)) return;  // a part that names its own kind
        m_open.push_back(&type);
        void* self = type.toSelf(&owner);
        for (const Field& field : type.fields) {
            if (field.type->kind != Kind::Handle || field.type->target(field.At(self))) continue;
            const TypeInfo* wanted = NamedBy(*field.type);
            if (!wanted || !wanted->attach || !wanted->Is(TypeOf<Control>())) continue;
            SceneObject& parent = &owner == &m_owner ? Group() : owner.Object();
            Vec2 placed;
            Component* made = Add(*wanted, field.name, parent, origin, &placed);
            field.type->aim(field.At(self), made);
            if (auto* button = dynamic_cast<Button*>(made)) Bind(*button, owner, type, Key(field.name));
            if (wanted->Is(TypeOf<ScreenPart>())) AddFields(*made, *wanted, placed);
        }
        m_open.pop_back();
    }
    void Bind(Button& button, Component& owner, const TypeInfo& type, const std::string& key) {
        for (const Method& method : type.methods) {
            if (!method.name.starts_with("OnClick") || Key(method.name) != key) continue;
            BoundMethod bound;
            bound.target = &owner;
            bound.method = method.name;
            button.onClick.methods.push_back(bound);
            m_bound.push_back(&method);
        }
    }
    void AddMethods(const TypeInfo& type) {  // what no field's button calls gets one of its own
        for (const Method& method : type.methods) {
            if (!method.name.starts_with("OnClick") || std::count(m_bound.begin(), m_bound.end(), &method)) continue;
            Vec2 placed;
            auto* button = static_cast<Button*>(Add(TypeOf<Button>(), method.name, Group(), {}, &placed));
            Bind(*button, m_owner, type, Key(method.name));
        }
    }

    Component& m_owner;
    bool m_empty;  // no template
    SceneObject* m_group = nullptr;
    Vec2 m_at{Margin, -Margin};
    std::vector<const TypeInfo*> m_open;
    std::vector<const Method*> m_bound;
};

}  // namespace

void Screen::OnCreate() { Flow(*this).Run(); }
void ScreenPart::OnCreate() { Flow(*this).Run(); }

}  // namespace engine
