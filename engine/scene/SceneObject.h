#pragma once
// A named object in a tree: a place, and components that act.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Tracked.h"
#include "engine/scene/Transform.h"

namespace engine {

class Component;
struct MethodArgument;

using Layer = uint8_t;  // a name in content; 0 is "Default"
Layer LayerNamed(std::string_view name);
std::string_view NameOfLayer(Layer layer);
using LayerSet = uint32_t;  // one bit a layer
constexpr LayerSet AllLayers = 0xffffffff;

class SceneObject : public Tracked {
public:
    std::string name;
    Layer layer = 0;
    Transform place;

    SceneObject* Parent() const { return m_parent; }
    const std::vector<SceneObject*>& Children() const { return m_children; }
    const std::vector<Component*>& Components() const { return m_components; }
    void SetParent(SceneObject* parent, bool keepWorld = true);  // none: the scene itself
    void SetSibling(int index);
    int Sibling() const;
    void SetLayerDown(Layer layer);

    void SetActive(bool active);
    bool ActiveSelf() const { return m_active; }
    bool ActiveInTree() const { return m_activeInTree; }

    // By type: the class or one derived from it. Destroyed ones are gone at once.
    template<class T, class... A> T* Add(A&&... arguments);  // none when the object ended meanwhile
    template<class T> T* Get() const;
    template<class T> T* GetUp() const;                          // itself, then upwards
    template<class T> T* GetDown(bool hiddenToo = false) const;  // itself, then depth first
    template<class T> std::vector<T*> GetAll() const;
    template<class T> std::vector<T*> AllDown(bool hiddenToo = false) const;

    SceneObject* Child(std::string_view nameOrPath) const;  // a direct child or a path "a/b"
    SceneObject* Below(std::string_view name) const;        // itself, then depth first in child order

    int Call(std::string_view method, const MethodArgument& argument);  // on its enabled components; how many had it

    const std::string& Scene() const { return m_scene; }
    int64_t Serial() const { return m_serial; }

private:
    friend class World;
    bool Attach(std::unique_ptr<Component> component, uint8_t callbacks);

    SceneObject* m_parent = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<Component*> m_components;
    std::string m_scene;  // that it ends with; empty: kept
    int64_t m_serial = 0;
    bool m_active = true, m_activeInTree = true;
};

}  // namespace engine
