#pragma once
// Moves an object to a position, slowing down as it gets near.
#include "engine/ui/Control.h"

namespace engine {

class Spring : public Control {
public:
    static constexpr float UsualStrength = 8;

    Vec3 target;  // local position, rounded to whole units
    float strength = UsualStrength;
    Callback<> onFinished;
    FIELDS_AFTER(Control, target, strength)

    // The object's own spring, made when missing; a new start replaces the target and the callback.
    static Spring& Start(SceneObject& object, Vec3 target, float strength, Callback<> finished = {});
    static Spring& StartPanel(SceneObject& panel, Vec3 target, float strength, Callback<> finished = {});
    static bool Stop(const SceneObject& object);  // true: it was moving

    void OnFrame() override;

private:
    void Move(Vec3 to);
    bool m_slides = false;  // it moves a panel's content, and the clip window stays in place
};

}  // namespace engine
