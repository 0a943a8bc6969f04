#include "Script/Match/Presentation/ShowdowPlane.h"

void ShowdowPlane::OnLate() {
    constexpr float Height = 0.016f;  // metres above the ground
    if (!m_trParent) return;
    const Vec3 vAt = Place().Position();
    Place().SetEuler(vRotate);
    Place().SetPosition({vAt.x, Height, vAt.z});
}

DESCRIBE(ShowdowPlane)
