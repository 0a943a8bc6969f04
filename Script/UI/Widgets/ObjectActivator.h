#pragma once
// A set of objects of which one is shown.
#include "engine/ui/Control.h"

class ObjectActivator : public engine::Control {
public:
    std::vector<Ref<SceneObject>> m_Objects;
    int CurrentIndex = 0;
    FIELDS_AFTER(engine::Control, m_Objects)

    void ActiveObject(int index);  // changes nothing for one outside the set
    bool IsActive(int index) const;
    SceneObject* Get(int index) const;
    void SetAllActive(bool active);
    template<class E>
        requires std::is_enum_v<E>
    void ActiveObject(E value) {
        ActiveObject(static_cast<int>(value));
    }
    template<class E>
        requires std::is_enum_v<E>
    bool IsActive(E value) const {
        return IsActive(static_cast<int>(value));
    }
    template<class E>
        requires std::is_enum_v<E>
    SceneObject* Get(E value) const {
        return Get(static_cast<int>(value));
    }

    // Not called by the game itself.
    template<class T, class F> void ExecuteAction(F action) const {
        for (const auto& object : m_Objects)
            if (T* part = object ? object->template Get<T>() : nullptr) action(part);
    }
};
