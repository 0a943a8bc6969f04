#pragma once
// Moves an object with the finger.
#include "engine/ui/Touches.h"

namespace engine {
class Panel;
}

class DragObject : public engine::Control, public engine::Touchable {
public:
    static bool& CompellingPause();  // while set, all of them ignore drags

    Ref<SceneObject> target;  // none: nothing moves
    Vec3 share{1, 1, 0};      // of the movement on each axis
    Ref<engine::Panel> inside;
    FIELDS_AFTER(engine::Control, target, share, inside)

    void Set(const DragObject& other);  // its settings, not what it moves
    void TouchDrag(Vec2 way) override;
};
