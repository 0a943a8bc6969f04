#include "Script/UI/Widgets/Spare/MoveDirRotation.h"

void MoveDirRotation::OnFrame() {
    constexpr float LeastWay = 0.1f;  // shorter ones add up
    const Vec3 way = Place().Position() - prevPos;
    if (way.Length() <= LeastWay) return;
    Place().SetRotation(Quat::Look(-way));
    prevPos = Place().Position();
}

DESCRIBE(MoveDirRotation)
