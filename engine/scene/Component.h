#pragma once
// A Component gives a SceneObject its behaviour: the engine calls its On... functions. OnTick, OnFrame and OnLate are
// called only for classes that override them, which the engine can detect only if the overrides are public.
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/reflect/Describe.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Component : public Tracked {
public:
    // Called once, when the object first becomes active. What others may use before that belongs in the constructor.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}  // once, before the first OnTick or OnFrame
    virtual void OnTick() {}   // at the fixed rate of the simulation
    virtual void OnFrame() {}  // once for each drawn frame
    virtual void OnLate() {}   // after all OnFrame calls, routines and clips, before drawing
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnAppPause(bool /*paused*/) {}
    virtual void OnFocus(bool /*focused*/) {}
    virtual void OnQuit() {}
    virtual void OnChildrenChanged() {}
    virtual int Order() const { return 0; }  // components with a lower order are called first

    SceneObject& Object() const { return *m_object; }
    Transform& Place() const { return m_object->place; }
    void SetEnabled(bool enabled);
    bool Enabled() const { return m_enabled; }
    bool Active() const { return m_listed; }  // enabled on an object that is active in the tree

    // Starts a routine. It is stopped when the object is hidden or destroyed, but not when the component is disabled.
    template<class T> RoutineHandle Start(Routine<T> routine) {
        RoutineHandle handle = Run(std::move(routine));
        Host(handle);
        return handle;
    }
    void StopRoutines();

    // Timers in scaled time. They keep running while the object is hidden and end with the component.
    void After(float seconds, Callback<> callback);
    void Every(float first, float period, Callback<> callback);
    void CancelCalls(std::string_view method = {});  // cancels the timers of that method; empty: all

private:
    friend class SceneObject;
    friend class World;
    void Host(RoutineHandle handle);

    SceneObject* m_object = nullptr;
    int64_t m_serial = 0;
    uint8_t m_callbacks = 0;  // which of OnTick, OnFrame, OnLate the class overrides
    bool m_enabled = true, m_created = false, m_started = false, m_listed = false, m_ending = false;
    std::vector<RoutineHandle> m_routines;
};

namespace detail {
template<class T> constexpr uint8_t CallbacksOf() {
    using None = void (Component::*)();
    return static_cast<uint8_t>((std::is_same_v<decltype(&T::OnTick), None> ? 0 : 1) |
                                (std::is_same_v<decltype(&T::OnFrame), None> ? 0 : 2) |
                                (std::is_same_v<decltype(&T::OnLate), None> ? 0 : 4));
}
template<class T>
requires std::is_base_of_v<Component, T>
struct Attachable<T> {
    static void Fill(TypeInfo& info) {
        if constexpr (std::is_default_constructible_v<T>) {
            info.attach = [](void* object) -> void* {
                return static_cast<Component*>(static_cast<SceneObject*>(object)->Add<T>());
            };
        }
        info.toSelf = [](Tracked* object) -> void* { return dynamic_cast<T*>(object); };
    }
};
}  // namespace detail

template<class T, class... A> T* SceneObject::Add(A&&... arguments) {
    auto made = std::make_unique<T>(std::forward<A>(arguments)...);
    T* component = made.get();
    return Attach(std::move(made), detail::CallbacksOf<T>()) ? component : nullptr;
}
template<class T> T* SceneObject::Get() const {
    for (Component* c : Components())
        if (T* wanted = dynamic_cast<T*>(c); wanted && !c->Ended()) return wanted;
    return nullptr;
}
template<class T> T* SceneObject::GetUp() const {
    for (const SceneObject* o = this; o; o = o->Parent())
        if (T* wanted = o->Get<T>()) return wanted;
    return nullptr;
}
template<class T> T* SceneObject::GetDown(bool hiddenToo) const {
    if (!hiddenToo && !ActiveInTree()) return nullptr;
    if (T* wanted = Get<T>()) return wanted;
    for (SceneObject* child : Children())
        if (T* wanted = child->GetDown<T>(hiddenToo)) return wanted;
    return nullptr;
}
template<class T> std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (Component* c : Components())
        if (T* wanted = dynamic_cast<T*>(c); wanted && !c->Ended()) all.push_back(wanted);
    return all;
}
template<class T> std::vector<T*> SceneObject::AllDown(bool hiddenToo) const {
    std::vector<T*> all;
    if (!hiddenToo && !ActiveInTree()) return all;
    all = GetAll<T>();
    for (SceneObject* child : Children())
        for (T* wanted : child->AllDown<T>(hiddenToo)) all.push_back(wanted);
    return all;
}

}  // namespace engine
