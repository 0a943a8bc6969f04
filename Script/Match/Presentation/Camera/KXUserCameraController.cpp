#include "Script/Match/Presentation/Camera/KXUserCameraController.h"

#include "Script/Match/Engine/KXPhysicsKXT.h"

namespace {

constexpr float PerPixel = 0.2f;                                    // degrees of a turn, metres of a dolly
constexpr float PanPerPixel = 0.06f, Lowest = 1, Clearance = 0.1f;  // metres
constexpr float LeastPitch = -10.5f, MostPitch = 30.5f;
constexpr double DoubleTap = 0.25;  // seconds

}  // namespace

void KXUserCameraController::Update(std::span<const Vec2> fingers, double now) {
    if (fingers.size() == 1) OneFinger(fingers[0], now);
    if (fingers.size() > 1) TwoFingers(fingers[0], fingers[1]);
    m_before.assign(fingers.begin(), fingers.end());
}

void KXUserCameraController::OneFinger(Vec2 finger, double now) {
    if (m_before.size() == 1) {
        const Vec2 pan = (m_before[0] - finger) * PanPerPixel;
        MoveTo(m_now.pos + Quat::Around(Axis::Up, m_zRotate) * Vec3{pan.x, 0, pan.y});
    }
    if (!m_before.empty()) return;
    const std::optional<double> tapBefore = std::exchange(m_lastTap, now);
    if (tapBefore && now - *tapBefore < DoubleTap) GoHome();
}

void KXUserCameraController::GoHome() {
    const Vec3 angles = m_home.rotate.ToEuler();
    m_now = m_home;
    m_zRotate = angles.y;
    m_xRotate = std::remainder(angles.x, 360.0f);
}

void KXUserCameraController::TwoFingers(Vec2 first, Vec2 second) {
    m_lastTap.reset();
    if (m_before.size() < 2) return;
    const Vec2 one = m_before[0] - first, other = m_before[1] - second;
    if (one.x * other.x > 0 && one.y * other.y > 0) {
        m_zRotate += one.x * PerPixel;
        m_xRotate = Clamp(m_xRotate - one.y * PerPixel, LeastPitch, MostPitch);
        m_now.rotate = Turn();
        return;
    }
    const float pinch = (Distance(m_before[0], m_before[1]) - Distance(first, second)) * PerPixel;
    const Vec3 goal = m_now.pos - Turn() * Axis::Forward * pinch;
    if (goal.y > Lowest && goal.y < m_home.pos.y) MoveTo(goal);
}

void KXUserCameraController::MoveTo(Vec3 goal) {
    Hit hit;
    if (goal == m_now.pos) return;
    const bool meetsWall = KXPhysicsKXT::CameraCheckGroundCollision(m_now.pos, goal, Clearance, hit);
    if (meetsWall && Dot(hit.normal, hit.point) < 0) return;  // from the stands it may come in
    m_now.pos = goal;
}
