#pragma once
// One slot of the MoveItemController: it carries the copy of a bought item to its destination.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class MoveItemController;

class MoveItem : public Control {
public:
    enum class eMoveState { None = 0, Delay, PlayAnimation, Play, Finish };
    struct Movement {  // a speed is the part of the way that a second covers
        float m_MoveSpeed = 2, m_RotateSpeed = 0;
        Vec3 m_Rotate;  // the angles to turn to
        float m_ScaleSpeed = 0;
        Vec3 m_Scale{1, 1, 1};  // the scale to reach
        float m_Delay = 0;      // seconds before the start
    };
    struct Destination {
        Ref<SceneObject> m_TrsDestTarget;  // followed while it moves
        Vec3 position;                     // in the world; used without a target
    };
    FIELDS_AFTER(Control)

    void Set(SceneObject& copy, Destination destination, const Movement& movement);  // takes the slot
    Routine<> Play(Ref<MoveItemController> controller);                              // frees it at the end
    void Release();
    bool IsInUse() const { return m_SpawnMoveObject.Get() != nullptr; }
    eMoveState State() const { return m_state; }

private:
    Routine<> Hop();
    Routine<> Fly();
    Vec3 DestTargetPosition() const;  // in the space of the slot's parent

    Ref<SceneObject> m_SpawnMoveObject;
    Destination m_destination;
    Movement m_movement;
    eMoveState m_state = eMoveState::None;
};
