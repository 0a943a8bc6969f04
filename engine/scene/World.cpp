#include "engine/scene/World.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/reflect/Reflect.h"
#include "engine/scene/Guarded.h"

namespace engine {

namespace {
constexpr double Over = std::numeric_limits<double>::infinity();  // the due time of a call that is over
}

World& TheWorld() { return Runtime::Current().Service<World>(); }
SceneObject* Create(std::string_view name, SceneObject* parent) { return TheWorld().Create(name, parent); }
void Destroy(SceneObject* object) { TheWorld().Destroy(object); }
void Destroy(Component* component) { TheWorld().Destroy(component); }
SceneObject* Find(std::string_view name) {
    SceneObject* found = nullptr;
    TheWorld().Each([&](SceneObject& o) {
        if (o.ActiveInTree() && o.name == name) found = &o;
        return found == nullptr;
    });
    return found;
}

World::~World() {
    DestroyAll([](const SceneObject&) { return true; });
    FreeDestroyed();
}

SceneObject* World::Create(std::string_view name, SceneObject* parent) {
    if (parent && parent->Ended()) parent = nullptr;
    auto made = std::make_unique<SceneObject>();
    SceneObject* object = made.get();
    object->name = name;
    object->m_serial = m_nextSerial++;
    object->m_scene = parent ? parent->m_scene : loadingScene;
    m_objects.push_back(std::move(made));
    if (parent) object->SetParent(parent, false);
    return object;
}

void World::Keep(SceneObject& object) { Move(&object, ""); }
void World::Move(SceneObject* object, const std::string& scene) {
    if (object->m_scene == scene) return;
    object->m_scene = scene;
    for (SceneObject* child : object->m_children) Move(child, scene);
}

void World::Each(const std::function<bool(SceneObject&)>& visit) const {
    for (size_t i = 0; i < m_objects.size(); ++i)
        if (SceneObject* o = m_objects[i].get(); o && !o->Ended() && !visit(*o)) return;
}

void World::DestroyAll(const std::function<bool(const SceneObject&)>& wanted) {
    for (size_t i = 0; i < m_objects.size(); ++i)
        if (SceneObject* o = m_objects[i].get(); o && !o->Ended() && !o->m_parent && wanted(*o)) Destroy(o);
}

void World::Destroy(SceneObject* object) {
    if (!object || object->Ended()) return;
    SceneObject* parent = object->m_parent;
    if (parent) std::erase(parent->m_children, object);
    Bury(object);  // its callbacks may still look upwards
    object->m_parent = nullptr;
    if (parent) TellChildrenChanged(parent);
}

void World::TellChildrenChanged(SceneObject* parent) {
    if (parent->Ended()) return;
    for (Component* c : std::vector(parent->m_components))
        if (!c->Ended() && c->m_created) Guarded([&] { c->OnChildrenChanged(); });
}

void World::Bury(SceneObject* object) {
    if (object->Ended()) return;
    object->EndLife();  // counts as gone for all that follows
    for (Component* c : std::vector(object->m_components)) Bury(c);
    for (SceneObject* child : std::vector(object->m_children)) Bury(child);
    m_objectsEnded = true;
}

void World::Destroy(Component* component) {
    if (component && !component->Ended()) Bury(component);
}

void World::Bury(Component* component) {
    if (component->Ended() || std::exchange(component->m_ending, true)) return;
    if (component->m_listed) Disable(component);
    component->StopRoutines();
    if (component->m_created) Guarded([&] { component->OnDestroy(); });
    component->EndLife();
    std::erase(component->m_object->m_components, component);
    m_deadComponents.emplace_back(component);
}

void World::FreeDestroyed() {
    while (!m_deadComponents.empty() || m_objectsEnded) {  // a destructor may end others
        auto components = std::move(m_deadComponents);
        m_deadComponents.clear();
        std::vector<std::unique_ptr<SceneObject>> objects;
        if (std::exchange(m_objectsEnded, false)) {
            auto ended =
                std::stable_partition(m_objects.begin(), m_objects.end(), [](const auto& o) { return !o->Ended(); });
            std::move(ended, m_objects.end(), std::back_inserter(objects));
            m_objects.erase(ended, m_objects.end());
        }
    }
}

// ---- activity

void World::Adopt(SceneObject* object, Component* component) {
    component->m_object = object;
    component->m_serial = m_nextSerial++;
    object->m_components.push_back(component);
    if (object->m_activeInTree) ComeAlive(component);
}

void World::Make(Component* component) {
    if (component->m_created) return;
    component->m_created = true;
    Guarded([&] { component->OnCreate(); });
}

void World::ComeAlive(Component* component) {
    Make(component);
    if (!component->Ended() && component->m_enabled && component->m_object->m_activeInTree) Enable(component);
}

void World::Enable(Component* component) {
    if (component->m_listed) return;
    component->m_listed = true;
    for (int i = 0; i < 3; ++i)
        if (component->m_callbacks & (1 << i)) m_lists[i].joining.push_back(component);
    if (!component->m_started) m_starts.push_back(component);
    Guarded([&] { component->OnEnable(); });
}

void World::Unlist(Component* component) {
    for (int i = 0; i < 3; ++i) {
        if (!(component->m_callbacks & (1 << i))) continue;
        List& list = m_lists[i];
        if (std::erase(list.joining, component)) continue;
        auto at = std::find(list.items.begin(), list.items.end(), component);
        if (at == list.items.end()) continue;
        *at = nullptr;
        list.holes = true;
    }
}

void World::Disable(Component* component) {
    component->m_listed = false;
    Unlist(component);
    if (!component->m_started) std::erase(m_starts, component);
    Guarded([&] { component->OnDisable(); });
}

// Every object has its new state before the first callback; then all that is new is created, then all is enabled.
void World::Refresh(const std::vector<SceneObject*>& objects) {
    std::vector<SceneObject*> shown, hidden;  // parents before children
    std::function<void(SceneObject*)> mark = [&](SceneObject* o) {
        bool active = o->m_active && (!o->m_parent || o->m_parent->m_activeInTree);
        if (active == o->m_activeInTree || o->Ended()) return;
        o->m_activeInTree = active;
        if (o->place.m_moved) ++collidersMoved;
        (active ? shown : hidden).push_back(o);
        for (SceneObject* child : o->m_children) mark(child);
    };
    for (SceneObject* o : objects) mark(o);
    auto each = [](const std::vector<SceneObject*>& changed, bool active, const auto& change) {
        for (SceneObject* o : changed)
            for (Component* c : std::vector(o->m_components))
                if (o->m_activeInTree == active && !o->Ended() && !c->Ended())
                    change(c);  // a callback may change it back
    };
    each(hidden, false, [this](Component* c) {
        if (c->m_listed) Disable(c);
        c->StopRoutines();
    });
    each(shown, true, [this](Component* c) { Make(c); });
    each(shown, true, [this](Component* c) {
        if (c->m_enabled) Enable(c);
    });
}

void World::Wake(const std::vector<SceneObject*>& objects) {
    for (SceneObject* o : objects) o->m_active = true;
    Refresh(objects);
}

// ---- passes

bool World::Before(const Component* a, const Component* b) {
    int x = a->Order(), y = b->Order();
    return x != y ? x < y : a->m_serial < b->m_serial;
}

void World::List::Settle() {
    if (holes) {
        std::erase(items, nullptr);
        holes = false;
    }
    if (joining.empty()) return;
    std::sort(joining.begin(), joining.end(), Before);
    auto middle = static_cast<std::ptrdiff_t>(items.size());
    items.insert(items.end(), joining.begin(), joining.end());
    std::inplace_merge(items.begin(), items.begin() + middle, items.end(), Before);
    joining.clear();
}

void World::RunStarts() {
    Runtime& runtime = Runtime::Current();
    Random* dice = runtime.clock.InTick() ? &runtime.matchDice : &runtime.showDice;
    while (!m_starts.empty()) {
        std::vector<Component*> starts;
        starts.swap(m_starts);
        std::sort(starts.begin(), starts.end(), Before);
        std::vector<Ref<Component>> living(starts.begin(), starts.end());
        for (Ref<Component>& c : living) {
            if (!c || !c->m_listed || c->m_started) continue;
            c->m_started = true;
            runtime.dice = dice;
            Guarded([&] { c->OnStart(); });
        }
    }
}

void World::Run(Pass pass) {
    static constexpr void (Component::*calls[])() = {&Component::OnTick, &Component::OnFrame, &Component::OnLate};
    List& list = m_lists[static_cast<int>(pass)];
    list.Settle();
    Runtime& runtime = Runtime::Current();
    Random* dice = pass == Pass::Tick ? &runtime.matchDice : &runtime.showDice;
    auto call = calls[static_cast<int>(pass)];
    for (size_t i = 0; i < list.items.size(); ++i) {
        Component* c = list.items[i];
        if (!c || !c->m_started) continue;
        runtime.dice = dice;
        Guarded([&] { (c->*call)(); });
    }
}

void World::RunCalls() {
    double now = Time().FrameNow();
    for (size_t i = 0, count = m_calls.size(); i < count && i < m_calls.size(); ++i) {
        if (m_calls[i].due > now + 1e-6 || m_calls[i].owner.Dead()) continue;
        Callback<> callback = m_calls[i].callback;
        if (m_calls[i].period > 0) {
            m_calls[i].due += m_calls[i].period;
        } else {
            m_calls[i].callback = {};
            m_calls[i].due = Over;
        }
        Guarded([&] { callback(); });
    }
    std::erase_if(m_calls, [](const Call& c) { return c.due == Over || c.owner.Dead(); });
}

void World::Tell(const std::function<void(Component&)>& notice) {
    Each([&](SceneObject& o) {
        for (Component* c : std::vector(o.m_components))
            if (!c->Ended() && c->m_created) Guarded([&] { notice(*c); });
        return true;
    });
}

// ---- components

void Component::SetEnabled(bool enabled) {
    if (m_enabled == enabled || Ended()) return;
    m_enabled = enabled;
    if (!m_object || !m_created || !m_object->ActiveInTree()) return;
    enabled ? TheWorld().Enable(this) : TheWorld().Disable(this);
}
void Component::Host(RoutineHandle handle) {
    if (!handle.Running()) return;
    if (Ended() || m_ending || (m_object && !m_object->ActiveInTree())) {  // the routine itself may have hidden it
        handle.Stop();
        return;
    }
    if (m_routines.size() == m_routines.capacity())
        std::erase_if(m_routines, [](const RoutineHandle& r) { return !r.Running(); });
    m_routines.push_back(handle);
}
void Component::StopRoutines() {
    auto routines = std::move(m_routines);
    m_routines.clear();
    for (RoutineHandle& r : routines) r.Stop();
}
void Component::After(float seconds, Callback<> callback) { Every(seconds, 0, std::move(callback)); }
void Component::Every(float first, float period, Callback<> callback) {
    TheWorld().m_calls.push_back({this, std::move(callback), Time().FrameNow() + first, period});
}
void Component::CancelCalls(std::string_view method) {
    for (World::Call& c : TheWorld().m_calls)  // dropped after the pass
        if (c.owner.Raw() == this && (method.empty() || c.callback.method == method)) {
            c.callback = {};
            c.due = Over;
        }
}

// ---- objects

bool SceneObject::Attach(std::unique_ptr<Component> component, uint8_t callbacks) {
    if (Ended()) return false;
    Ref<Component> alive = component.get();
    component->m_callbacks = callbacks;
    TheWorld().Adopt(this, component.release());
    return static_cast<bool>(alive);
}

void SceneObject::SetActive(bool active) {
    if (m_active == active || Ended()) return;
    m_active = active;
    TheWorld().Refresh({this});
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorld) {
    for (SceneObject* up = parent; up; up = up->m_parent)
        if (up == this) return;
    if (parent == m_parent || Ended() || (parent && parent->Ended())) return;
    Vec3 position = place.Position(), scale = place.Scale();
    Quat rotation = place.Rotation();
    SceneObject* before = m_parent;
    if (before) std::erase(before->m_children, this);
    m_parent = parent;
    place.m_parent = parent ? &parent->place : nullptr;
    if (parent) {
        parent->m_children.push_back(this);
        TheWorld().Move(this, parent->m_scene);
    }
    place.Changed();
    if (keepWorld) {
        Vec3 outer = parent ? parent->place.Scale() : Vec3{1, 1, 1};
        auto part = [](float a, float b) { return b != 0 ? a / b : 0; };
        place.SetLocalScale({part(scale.x, outer.x), part(scale.y, outer.y), part(scale.z, outer.z)});
        place.SetPosition(position);
        place.SetRotation(rotation);
    }
    TheWorld().Refresh({this});
    for (SceneObject* changed : {before, parent})
        if (changed) TheWorld().TellChildrenChanged(changed);
}

int SceneObject::Sibling() const {
    if (!m_parent) return 0;
    auto& all = m_parent->m_children;
    return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}
void SceneObject::SetSibling(int index) {
    if (!m_parent) return;
    auto& all = m_parent->m_children;
    std::erase(all, this);
    all.insert(all.begin() + Clamp(index, 0, static_cast<int>(all.size())), this);
}
void SceneObject::SetLayerDown(Layer to) {
    layer = to;
    for (SceneObject* child : m_children) child->SetLayerDown(to);
}

SceneObject* SceneObject::Child(std::string_view path) const {
    const SceneObject* at = this;
    while (at && !path.empty()) {
        size_t slash = path.find('/');
        std::string_view part = path.substr(0, slash);
        auto found =
            std::find_if(at->m_children.begin(), at->m_children.end(), [&](auto* c) { return c->name == part; });
        if (found == at->m_children.end()) return nullptr;
        at = *found;
        path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    }
    return at == this ? nullptr : const_cast<SceneObject*>(at);
}
SceneObject* SceneObject::Below(std::string_view wanted) const {
    if (name == wanted) return const_cast<SceneObject*>(this);
    for (SceneObject* child : m_children)
        if (SceneObject* found = child->Below(wanted)) return found;
    return nullptr;
}

int SceneObject::Call(std::string_view method, const MethodArgument& argument) {
    int had = 0;
    for (Component* c : std::vector(m_components)) {
        if (c->Ended() || !c->Enabled()) continue;
        const TypeInfo* type = TypeOfObject(*c);
        const Method* found = type ? type->MethodNamed(method) : nullptr;
        if (!found) continue;
        ++had;
        Guarded([&] { found->call(type->toSelf(c), argument); });
    }
    return had;
}

// ---- layers

namespace {
struct Layers {
    std::vector<std::string> names;
    Layers() {  // content lists the names, one a line
        auto file = ReadContent("Layers.txt");
        std::string text = file ? std::string(AsText(*file)) : "Default";
        for (size_t at = 0; at < text.size();) {
            size_t end = std::min(text.find('\n', at), text.size());
            if (end > at) names.push_back(text.substr(at, end - at));
            at = end + 1;
        }
    }
};
}  // namespace
Layer LayerNamed(std::string_view name) {
    auto& names = Runtime::Current().Service<Layers>().names;
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return static_cast<Layer>(i);
    LogOnce(Level::Warning, "There is no layer " + std::string(name));
    return 0;
}

// ---- transforms

void Transform::Changed() {
    if (m_moved) ++*m_moved;
}
void Transform::CountMoves(uint32_t& counter) {
    for (Transform* t = this; t; t = t->m_parent) t->m_moved = &counter;
}
void Transform::SetLocalPosition(Vec3 position) {
    m_position = position;
    Changed();
}
void Transform::SetLocalRotation(Quat rotation) {
    m_rotation = rotation.Normalized();
    Changed();
}
void Transform::SetLocalScale(Vec3 scale) {
    m_scale = scale;
    Changed();
}
Vec3 Transform::ToWorld(Vec3 point) const {
    for (const Transform* t = this; t; t = t->m_parent) point = t->m_position + t->m_rotation * (t->m_scale * point);
    return point;
}
Vec3 Transform::ToLocal(Vec3 point) const {
    if (m_parent) point = m_parent->ToLocal(point);
    Vec3 p = m_rotation.Inverse() * (point - m_position);
    auto part = [](float a, float b) { return b != 0 ? a / b : 0; };
    return {part(p.x, m_scale.x), part(p.y, m_scale.y), part(p.z, m_scale.z)};
}
Vec3 Transform::Position() const { return m_parent ? m_parent->ToWorld(m_position) : m_position; }
Quat Transform::Rotation() const { return m_parent ? (m_parent->Rotation() * m_rotation).Normalized() : m_rotation; }
Vec3 Transform::Scale() const { return m_parent ? m_parent->Scale() * m_scale : m_scale; }
void Transform::SetPosition(Vec3 position) { SetLocalPosition(m_parent ? m_parent->ToLocal(position) : position); }
void Transform::SetRotation(Quat rotation) {
    SetLocalRotation(m_parent ? m_parent->Rotation().Inverse() * rotation : rotation);
}

}  // namespace engine
