#pragma once
// Placements and projections as the graphics card reads them: four columns.
#include "engine/base/Math.h"

namespace engine {

struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix Of(Vec3 position, Quat rotation = {}, Vec3 scale = {1, 1, 1});
    static Matrix Axes(Vec3 x, Vec3 y, Vec3 z, Vec3 position);
    // Lays the y axis along from -> to; `side` fixes the turn around it.
    static Matrix Along(Vec3 from, Vec3 to, Vec3 side = Axis::Forward);
    static Matrix View(Vec3 eye, Quat rotation);  // from the world into an eye that looks along +z
    static Matrix Perspective(float fovDegrees, float aspect, float nearest, float farthest);
    static Matrix Parallel(float halfHeight, float aspect, float nearest, float farthest);

    Matrix operator*(const Matrix& o) const;
    Vec4 operator*(Vec4 v) const;
    Vec3 Point(Vec3 p) const;
    Vec3 Way(Vec3 v) const;  // without the position
    Vec3 Position() const { return {m[12], m[13], m[14]}; }
};

}  // namespace engine
