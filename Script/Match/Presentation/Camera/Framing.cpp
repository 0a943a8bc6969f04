#include "Script/Match/Presentation/Camera/Framing.h"

namespace {

// From the centre of the picture, in heights of it. They hold for the narrowest screen, 4:3.
constexpr float SideReach = 0.58f, UpReach = 0.35f, Edge = 0.44f;

// Degrees above the middle of the horizon at which a point is drawn that lies to the side of a view towards `yaw`.
float DrawnHeight(Vec2 angles, float yaw) {
    return Atan(Tan(angles.y * DegToRad) / Cos((angles.x - yaw) * DegToRad)) * RadToDeg;
}

// The centre nearest to `wanted` from which both ends lie within reach; between them when there is none.
float CentreFor(float wanted, float low, float high, float reach) {
    return high - low > 2 * reach ? (low + high) / 2 : Clamp(wanted, high - reach, low + reach);
}

}  // namespace

Framing::Framing(Vec3 eye, Vec3 subject, float middleReach) : m_eye(eye), m_middleReach(middleReach) {
    m_yaw = AnglesOf(subject).x;
    const Vec2 angles = AnglesOf(subject);
    m_middle = m_all = {angles, angles};
}

Vec2 Framing::AnglesOf(Vec3 point) const {
    const Vec3 way = point - m_eye;
    return {std::remainder(Atan2(way.x, way.z) * RadToDeg - m_yaw, 360.0f),
            Atan2(way.y, way.Flat().Length()) * RadToDeg};
}
void Framing::Box::Include(Vec2 angles) {
    low = {std::min(low.x, angles.x), std::min(low.y, angles.y)};
    high = {std::max(high.x, angles.x), std::max(high.y, angles.y)};
}

void Framing::KeepInMiddle(Vec3 point) {
    const Vec2 angles = AnglesOf(point);
    m_middle.Include(angles);
    m_all.Include(angles);
}
void Framing::KeepInView(Vec3 point) { m_all.Include(AnglesOf(point)); }
void Framing::KeepBeforeAll(Vec3 point) {
    KeepInView(point);
    m_first = AnglesOf(point);
}

Framing::View Framing::Solve(float narrowest, float widest) const {
    const Vec2 size = m_all.high - m_all.low, centre = (m_all.low + m_all.high) / 2;
    const float beside = std::max(m_all.high.x - m_middle.low.x, m_middle.high.x - m_all.low.x);
    const float needed =
        std::max({size.y / (2 * UpReach), size.x / (2 * SideReach), beside / (m_middleReach + SideReach),
                  (m_middle.high.x - m_middle.low.x) / (2 * m_middleReach)});
    const float degrees = Clamp(needed, std::min(narrowest, widest), widest);
    float yaw = CentreFor(centre.x, m_middle.low.x, m_middle.high.x, m_middleReach * degrees);
    float pitch = CentreFor(centre.y, m_middle.low.y, m_middle.high.y, UpReach * degrees);
    if (m_first) {
        yaw = CentreFor(yaw, m_first->x, m_first->x, SideReach * degrees);
        const float height = DrawnHeight(*m_first, yaw);
        pitch = CentreFor(pitch, height, height, Edge * degrees);
    }
    return {Quat::Euler(-pitch, m_yaw + yaw, 0) * Axis::Forward, degrees};
}
