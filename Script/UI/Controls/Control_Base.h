#pragma once
// Base of the pooled controls: a screen takes one under a parent object and gives it back when it no longer shows it.
// Each control class declares `Path`, its template, and `PoolKey`.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class Control_Base : public Control {
public:
    FIELDS_AFTER(Control)

    // Active, at its parent's place, unturned and unscaled. None when the template is missing.
    template<std::derived_from<Control_Base> T> static T* Get(SceneObject* parent) {
        return dynamic_cast<T*>(Take(T::PoolKey, T::Path, parent));
    }
    virtual Control_Base* Copy();  // another of its class under the same parent; none of one that no pool made
    virtual void ReturnPool();     // one that no pool made is only hidden

    void OnStart() override { mStarted = true; }

    bool mStarted = false;

protected:
    static Control_Base* Take(std::string_view poolKey, std::string_view path, SceneObject* parent);

private:
    std::string_view m_poolKey, m_path;
};
