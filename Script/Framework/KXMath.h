#pragma once
// Numbers and vectors with the match's fixed rules of rounding, guarding and order.
#include "Script/Game.h"

struct KXMath {
    static float Round(float value, int decimals = 0) { return RoundEven(value, decimals); }
    static float Divide(float numerator, float denominator) {  // 0 when either is 0
        return numerator == 0 || denominator == 0 ? 0 : numerator / denominator;
    }
    static void Swap(float& a, float& b) { std::swap(a, b); }
    static Vec3 GetDirection(Vec3 from, Vec3 to) { return (to - from).Normalized(); }
    static Vec3 GetDirectionZeroY(Vec3 from, Vec3 to) { return (to - from).Flat().Normalized(); }
    static float GetVectorToVectroLen(Vec3 a, Vec3 b, bool isFlat) {
        return isFlat ? (a - b).Flat().Length() : (a - b).Length();
    }
    static Vec3 GetReflect(Vec3 from, Vec3 to, Vec3 normal);
    static float Lerp(float min, float max, float ratio) {  // from the smaller to the larger, not clamped
        return min < max ? min + (max - min) * ratio : max + (min - max) * ratio;
    }
    static float NotSwapLerp(float min, float max, float ratio) { return (max - min) * ratio + min; }
    static Vec3 Lerp(Vec3 min, Vec3 max, float ratio) { return min + (max - min) * ratio; }
    static float Sign(float value) { return value >= 0 ? 1.0f : -1.0f; }
    static Vec3 Sign(Vec3 v) { return {Sign(v.x), Sign(v.y), Sign(v.z)}; }
    static bool IsNan(float value) { return std::isnan(value); }
    static bool IsNan(Quat q) { return IsNan(q.x) || IsNan(q.y) || IsNan(q.z) || IsNan(q.w); }

    // Not called by the game itself.
    static float Percent(float max, float current, int decimals, bool isRounded);  // a ratio, not times 100
    static float Percent(float min, float max, float current, int decimals, bool isRounded);
    static int Percent(int max, int current, int decimals, bool isRounded);
    static Vec3 Vector3ToMul(Vec3 a, Vec3 b) { return a * b; }
    static float GetRangeToConvert(float value) {  // -1 to 1 becomes 0 to 1
        return value < -1 ? 0 : std::min(value, 1.0f) * 0.5f + 0.5f;
    }
    static bool IsInToRange(float min, float max, float value) { return min <= value && value < max; }
    static int Modulus(int number, int divisor) { return divisor == 0 ? number : divisor == -1 ? 0 : number % divisor; }
    static float Floor(float value, int decimals = 0);
};
