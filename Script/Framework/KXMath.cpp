#include "Script/Framework/KXMath.h"

float KXMath::Floor(float value, int decimals) {
    float scale = 1;
    while (decimals-- > 0) scale *= 10;
    return std::floor(value * scale) / scale;
}
float KXMath::Percent(float max, float current, int decimals, bool isRounded) {
    float ratio = Divide(current, max);
    return isRounded ? Round(ratio, decimals) : Floor(ratio, decimals);
}
float KXMath::Percent(float min, float max, float current, int decimals, bool isRounded) {
    float range = Clamp(max - min, 0.0f, max);
    return Percent(range, Clamp(current - min, 0.0f, range), decimals, isRounded);
}
int KXMath::Percent(int max, int current, int decimals, bool isRounded) {
    return ToInt(Percent(static_cast<float>(max), static_cast<float>(current), decimals, isRounded) * 100);
}
Vec3 KXMath::GetReflect(Vec3 from, Vec3 to, Vec3 normal) {
    Vec3 direction = GetDirection(from, to);
    return (direction - normal * (2 * Dot(direction, normal))).Normalized();
}
