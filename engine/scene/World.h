#pragma once
// World owns all scene objects of one running game and calls their components.
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Runtime.h"
#include "engine/scene/Component.h"

namespace engine {

class World {
public:
    ~World();

    SceneObject* Create(std::string_view name, SceneObject* parent = nullptr);
    void Destroy(SceneObject* object);  // acts at once; the memory lives until the step ends
    void Destroy(Component* component);
    void DestroyAll(const std::function<bool(const SceneObject&)>& wanted);  // top objects
    void Each(const std::function<bool(SceneObject&)>& visit) const;         // by creation, until one answers false
    void Keep(SceneObject& object);                                          // with its children: survives scene loads
    void Wake(const std::vector<SceneObject*>& objects);  // shows them at once: every OnCreate, then every OnEnable

    // For the loop.
    enum class Pass { Tick, Frame, Late };
    void RunStarts();
    void Run(Pass pass);
    void RunCalls();
    void FreeDestroyed();
    void Tell(const std::function<void(Component&)>& notice);  // every component, by creation of its object

    std::string loadingScene = "Start";  // what is created now belongs to it
    uint32_t collidersMoved = 0;         // counts moves, changes and hidings of objects with colliders

private:
    friend class SceneObject;
    friend class Component;
    struct Call {
        Ref<Component> owner;
        Callback<> callback;
        double due;
        float period;
    };
    struct List {  // sorted by order, then creation; what joins during a pass joins the next one
        std::vector<Component*> items, joining;
        bool holes = false;
        void Settle();
    };
    void Adopt(SceneObject* object, Component* component);
    void Refresh(const std::vector<SceneObject*>& objects);  // after their activity changed
    void Make(Component* component);
    void Move(SceneObject* object, const std::string& scene);  // with all below it
    void ComeAlive(Component* component);
    void Enable(Component* component);
    void Disable(Component* component);
    void Bury(SceneObject* object);
    void Bury(Component* component);
    void Unlist(Component* component);
    void TellChildrenChanged(SceneObject* parent);
    static bool Before(const Component* a, const Component* b);  // by order, then creation

    std::vector<std::unique_ptr<SceneObject>> m_objects;  // by creation
    std::vector<std::unique_ptr<Component>> m_deadComponents;
    List m_lists[3];
    std::vector<Component*> m_starts;
    std::vector<Call> m_calls;
    int64_t m_nextSerial = 1;
    bool m_objectsEnded = false;  // some of them are dead and wait to be freed
};

World& TheWorld();

SceneObject* Create(std::string_view name, SceneObject* parent = nullptr);
SceneObject* Find(std::string_view name);  // active in the tree, by order of creation
void Destroy(SceneObject* object);
void Destroy(Component* component);

// Active in the tree, or hidden ones too, by order of creation, over all loaded scenes.
template<class T> std::vector<T*> All(bool hiddenToo = false) {
    std::vector<T*> all;
    TheWorld().Each([&](SceneObject& o) {
        if (hiddenToo || o.ActiveInTree())
            for (T* c : o.GetAll<T>()) all.push_back(c);
        return true;
    });
    return all;
}
template<class T> T* First(bool hiddenToo = false) {
    T* first = nullptr;
    TheWorld().Each([&](SceneObject& o) {
        if (hiddenToo || o.ActiveInTree()) first = o.Get<T>();
        return first == nullptr;
    });
    return first;
}

}  // namespace engine
