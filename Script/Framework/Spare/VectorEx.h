#pragma once
// Vectors, as match and screens turn and compare them. Angles in radians.
#include "Script/Game.h"

struct Vector3Ex {
    static Vec2 To2D(Vec3 var) { return {var.x, var.y}; }
    static Vec3 SetZ(Vec3 var, float z) { return {var.x, var.y, z}; }
    static Vec3 RotateX(Vec3 var, float angle) {
        const float s = Sin(angle), c = Cos(angle);
        return {var.x, var.y * c + var.z * s, var.z * c - var.y * s};
    }
    static Vec3 RotateY(Vec3 var, float angle) {
        const float s = Sin(angle), c = Cos(angle);
        return {var.x * c + var.z * s, var.y, var.z * c - var.x * s};
    }
    static Vec3 RotateZ(Vec3 var, float angle) {
        const float s = Sin(angle), c = Cos(angle);
        return {var.x * c + var.y * s, var.y * c - var.x * s, var.z};
    }
    static bool IsInside(Vec3 var, Vec3 lower, Vec3 upper) {
        return lower.x <= var.x && var.x <= upper.x && lower.y <= var.y && var.y <= upper.y && lower.z <= var.z &&
               var.z <= upper.z;
    }
    static Vec3 AwayFromPoint(Vec3 var, Vec3 point, float distance) {
        return var + (var - point).Normalized() * distance;
    }
};

struct Vector2Ex {
    static Vec3 To3D(Vec2 var, float z) { return {var.x, var.y, z}; }
    static Vec2 AwayFromPoint(Vec2 var, Vec2 point, float distance) {
        return var + (var - point).Normalized() * distance;
    }
    static bool IsCrossBoundBox(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4) {  // of the lines from p1 to p2 and from p3 to p4
        auto Cross = [](float a, float b, float c, float d) {
            return std::max(a, b) >= std::min(c, d) && std::max(c, d) >= std::min(a, b);
        };
        return Cross(p1.x, p2.x, p3.x, p4.x) && Cross(p1.y, p2.y, p3.y, p4.y);
    }
    static bool IsIntersect(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4) {  // touching counts
        auto Side = [](Vec2 from, Vec2 to, Vec2 p) {
            return (to.y - from.y) * (p.x - from.x) - (to.x - from.x) * (p.y - from.y);
        };
        return IsCrossBoundBox(p1, p2, p3, p4) && Side(p1, p2, p3) * Side(p1, p2, p4) <= 0 &&
               Side(p3, p4, p1) * Side(p3, p4, p2) <= 0;
    }
};
