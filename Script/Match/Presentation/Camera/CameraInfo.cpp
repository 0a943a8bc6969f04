#include "Script/Match/Presentation/Camera/CameraInfo.h"

namespace {

float LimitAxis(float value, float low, float high) {
    if (low != 0) value = std::max(value, low);
    return high != 0 ? std::min(value, high) : value;
}

}  // namespace

Vec3 CameraInfo::Limit(Vec3 position, float traceValue) const {
    return {LimitAxis(position.x, m_bTraceRotate ? traceValue : vMinLimitMove.x, vMaxLimitMove.x),
            LimitAxis(position.y, vMinLimitMove.y, vMaxLimitMove.y),
            LimitAxis(position.z, vMinLimitMove.z, vMaxLimitMove.z)};
}

Vec3 CameraInfo::MoveToTarget(Vec3 position, Vec3 target, float speed, float traceValue) const {
    constexpr float Pace = 0.4f;  // of the speed
    const float away = Distance(position, target);
    if (away > fTraceDistance)
        position += (target - position).Normalized() * (Pace * std::min(away, speed * Clock::TickLength));
    return Limit(position, traceValue);
}

Quat CameraInfo::LookTarget(Quat rotation, Vec3 way) const {
    return Slerp(rotation, Quat::Look(way), Clamp01(fRotationDamping * Clock::TickLength));
}

float CameraInfo::ZoomInAndOut(float degrees, float goal, float& acceleration) const {
    if (goal == 0 || degrees == goal) return degrees;
    acceleration += fFOVAccSpeed;
    const float step = acceleration + fFOVSpeed;
    return Abs(step) < Abs(degrees - goal) ? degrees + step : goal;
}
