#pragma once
// Numbers and vectors with the match's fixed rules of rounding, guarding and order.
#include "Script/Game.h"

struct KXMath {
    static float Round(float fValue, int iOmit = 0) { return RoundEven(fValue, iOmit); }
    static float Divide(float fNumerator, float fDenominator) {  // 0 when either is 0
        return fNumerator == 0 || fDenominator == 0 ? 0 : fNumerator / fDenominator;
    }
    static void Swap(float& fA, float& fB) { std::swap(fA, fB); }
    static Vec3 GetDirection(Vec3 vFrom, Vec3 vTo) { return (vTo - vFrom).Normalized(); }
    static Vec3 GetDirectionZeroY(Vec3 vFrom, Vec3 vTo) { return (vTo - vFrom).Flat().Normalized(); }
    static float GetVectorToVectroLen(Vec3 a, Vec3 b, bool bYZero) {
        return bYZero ? (a - b).Flat().Length() : (a - b).Length();
    }
    static Vec3 GetReflect(Vec3 vFrom, Vec3 vTo, Vec3 vNormal);
    static float Lerp(float fMin, float fMax, float fRatio) {  // from the smaller to the larger, not clamped
        return fMin < fMax ? fMin + (fMax - fMin) * fRatio : fMax + (fMin - fMax) * fRatio;
    }
    static float NotSwapLerp(float fMin, float fMax, float fRatio) { return (fMax - fMin) * fRatio + fMin; }
    static Vec3 Lerp(Vec3 vMin, Vec3 vMax, float fRatio) { return vMin + (vMax - vMin) * fRatio; }
    static float Sign(float fValue) { return fValue >= 0 ? 1.0f : -1.0f; }
    static Vec3 Sign(Vec3 v) { return {Sign(v.x), Sign(v.y), Sign(v.z)}; }
    static bool IsNan(float fValue) { return std::isnan(fValue); }
    static bool IsNan(Quat q) { return IsNan(q.x) || IsNan(q.y) || IsNan(q.z) || IsNan(q.w); }

    // Not called by the game itself.
    static float Percent(float fMax, float fCurrent, int iOmit, bool bRound);  // a ratio, not times 100
    static float Percent(float fMin, float fMax, float fCurrent, int iOmit, bool bRound);
    static int Percent(int iMax, int iCurrent, int iOmit, bool bRound);
    static Vec3 Vector3ToMul(Vec3 a, Vec3 b) { return a * b; }
    static float GetRangeToConvert(float fValue) { return fValue < -1 ? 0 : std::min(fValue, 1.0f) * 0.5f + 0.5f; }
    static bool IsInToRange(float fMin, float fMax, float fValue) { return fMin <= fValue && fValue < fMax; }
    static int Modulus(int iNum, int iDiv) { return iDiv == 0 ? iNum : iDiv == -1 ? 0 : iNum % iDiv; }
    static float Floor(float fValue, int iOmit = 0);
};
