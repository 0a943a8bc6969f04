#pragma once
// A free camera under the player's fingers: one pans, two turn it or move it along its axis, a double tap resets it.
#include <span>

#include "Script/Match/Presentation/Camera/KXCameraInfo.h"

class KXUserCameraController {
public:
    explicit KXUserCameraController(const KXCameraInfo& home) : m_home(home) { GoHome(); }
    // Once a frame, with the fingers that are down, in pixels, and the time in seconds.
    void Update(std::span<const Vec2> fingers, double now);
    const KXCameraInfo& Pose() const { return m_now; }

private:
    void GoHome();
    void OneFinger(Vec2 finger, double now);
    void TwoFingers(Vec2 first, Vec2 second);
    void MoveTo(Vec3 goal);  // unless that leads off the field
    Quat Turn() const { return Quat::Around(Axis::Up, m_zRotate) * Quat::Around(Axis::Right, m_xRotate); }

    KXCameraInfo m_home, m_now;
    std::vector<Vec2> m_before;  // the fingers of the last frame
    std::optional<double> m_lastTap;
    float m_zRotate = 0, m_xRotate = 0;  // degrees: yaw, pitch
};
