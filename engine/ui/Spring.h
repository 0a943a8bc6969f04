#pragma once
// Draws an object to a place, fast at first.
#include "engine/ui/Control.h"

namespace engine {

class Spring : public Control {
public:
    Vec3 target;  // in its parent, whole units
    float strength = 8;
    Callback<> onFinished;
    FIELDS_AFTER(Control, target, strength)

    // The object's own spring, made when missing; a new start replaces the target and the callback.
    static Spring& Start(SceneObject& object, Vec3 target, float strength, Callback<> finished = {});
    static Spring& StartPanel(SceneObject& panel, Vec3 target, float strength, Callback<> finished = {});
    static void Stop(const SceneObject& object);

    void OnFrame() override;

private:
    void Move(Vec3 to);
    bool m_slides = false;  // a panel whose window stands still
};

}  // namespace engine
