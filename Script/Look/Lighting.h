#pragma once

// The camera and the light of one view, as the shaders of Shaders.h take them.

#include "engine/render/Matrix.h"

#include "Script/Look/StadiumSetting.h"

struct Lighting {
    Matrix film;  // from the world to the picture
    Vec3 eye;
    Vec3 sun;  // towards the light
    HourLight hour;
    Vec3 hazeReach{0, 1, 0};  // metres at which the haze begins and is full, and how much it covers then

    void Apply(uint32_t shader) const;
};
