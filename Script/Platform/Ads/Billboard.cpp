#include "Script/Platform/Ads/Billboard.h"

DESCRIBE(Platform::Billboard)

namespace Platform {

float Billboard::Degrees() const {
    const Vec3 way = Place().Forward();
    return std::atan2(way.x, way.z) * RadToDeg;
}

}  // namespace Platform
