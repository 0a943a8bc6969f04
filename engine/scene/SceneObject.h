#pragma once
// A named node of the scene tree. It has a transform (`place`), children, and components that give it behaviour.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Tracked.h"
#include "engine/scene/Transform.h"

namespace engine {

class Component;
struct MethodArgument;

using Layer = uint8_t;  // content refers to a layer by name; 0 is "Default"
Layer LayerNamed(std::string_view name);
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
    void SetParent(SceneObject* parent, bool keepWorld = true);  // null: to the top of the scene
    void SetSibling(int index);
    int Sibling() const;
    void SetLayerDown(Layer layer);

    void SetActive(bool active);
    bool ActiveSelf() const { return m_active; }
    bool ActiveInTree() const { return m_activeInTree; }

    // Components by type: T or a class derived from it. A destroyed component is no longer found.
    template<class T, class... A> T* Add(A&&... arguments);  // null if the object was destroyed meanwhile
    template<class T> T* Get() const;
    template<class T> T* GetUp() const;                          // on this object, then on its ancestors
    template<class T> T* GetDown(bool hiddenToo = false) const;  // on this object, then below it, depth first
    template<class T> std::vector<T*> GetAll() const;
    template<class T> std::vector<T*> AllDown(bool hiddenToo = false) const;

    SceneObject* Child(std::string_view nameOrPath) const;  // a direct child or a path "a/b"
    SceneObject* Below(std::string_view name) const;        // this object or a descendant, depth first

    // Calls the method of that name on each enabled component that has it, and returns their number.
    int Call(std::string_view method, const MethodArgument& argument);

    const std::string& Scene() const { return m_scene; }
    int64_t Serial() const { return m_serial; }

private:
    friend class World;
    bool Attach(std::unique_ptr<Component> component, uint8_t callbacks);

    SceneObject* m_parent = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<Component*> m_components;
    std::string m_scene;  // the scene with which it is destroyed; empty: it survives scene loads
    int64_t m_serial = 0;
    bool m_active = true, m_activeInTree = true;
};

}  // namespace engine
