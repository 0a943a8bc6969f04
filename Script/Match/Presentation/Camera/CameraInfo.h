#pragma once
// How a camera travels and zooms by itself: a row of Look/CameraMoves.tsv.
#include "Script/Game.h"

struct CameraInfo {
    float fTraceSpeed = 0;                  // metres a second; 0: the ball's speed
    float fTraceDistance = 0;               // metres from its target at which it stops
    float fRotationDamping = 10;            // part of the way to its aim that it turns in a second
    bool m_bTraceRotate = false;            // the manager's trace value is the lower limit of x
    Vec3 vMinLimitMove, vMaxLimitMove;      // of its position; a component of 0 leaves that side free
    float fFOVSpeed = 0, fFOVAccSpeed = 0;  // degrees a tick, and what that gains each tick; negative zooms in

    Vec3 Limit(Vec3 position, float traceValue) const;
    // Each of these is one tick. `acceleration` is the zoom's own state, 0 at its start.
    Vec3 MoveToTarget(Vec3 position, Vec3 target, float speed, float traceValue) const;
    Quat LookTarget(Quat rotation, Vec3 way) const;
    float ZoomInAndOut(float degrees, float goal, float& acceleration) const;
};
