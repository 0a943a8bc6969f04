#include "Script/Look/Lighting.h"

#include "engine/render/Display.h"

void Lighting::Apply(uint32_t shader) const {
    const ShaderValue values[] = {{"eye", film.m, 16},           {"from", &eye.x, 3},         {"sun", &sun.x, 3},
                                  {"light", &hour.light.x, 3},   {"shade", &hour.shade.x, 3}, {"sky", &hour.sky.x, 3},
                                  {"bounce", &hour.bounce.x, 3}, {"rim", &hour.rim.x, 3},     {"haze", &hour.haze.x, 3},
                                  {"hazeReach", &hazeReach.x, 3}};
    TheDevice().Set(shader, values);
}
