#pragma once
#include "Script/Game.h"

// The pose of a camera.
struct KXCameraInfo {
    Vec3 pos;
    Quat rotate;
    float FOV = 60;  // vertical, degrees
};
