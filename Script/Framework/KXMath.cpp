#include "Script/Framework/KXMath.h"

float KXMath::Floor(float fValue, int iOmit) {
    float fScale = 1;
    while (iOmit-- > 0) fScale *= 10;
    return std::floor(fValue * fScale) / fScale;
}
float KXMath::Percent(float fMax, float fCurrent, int iOmit, bool bRound) {
    float fRatio = Divide(fCurrent, fMax);
    return bRound ? Round(fRatio, iOmit) : Floor(fRatio, iOmit);
}
float KXMath::Percent(float fMin, float fMax, float fCurrent, int iOmit, bool bRound) {
    float fRange = Clamp(fMax - fMin, 0.0f, fMax);
    return Percent(fRange, Clamp(fCurrent - fMin, 0.0f, fRange), iOmit, bRound);
}
int KXMath::Percent(int iMax, int iCurrent, int iOmit, bool bRound) {
    return ToInt(Percent(static_cast<float>(iMax), static_cast<float>(iCurrent), iOmit, bRound) * 100);
}
Vec3 KXMath::GetReflect(Vec3 vFrom, Vec3 vTo, Vec3 vNormal) {
    Vec3 vDir = GetDirection(vFrom, vTo);
    return (vDir - vNormal * (2 * Dot(vDir, vNormal))).Normalized();
}
