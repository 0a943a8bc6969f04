#include "engine/render/Matrix.h"

namespace engine {

Matrix Matrix::Axes(Vec3 x, Vec3 y, Vec3 z, Vec3 p) {
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.x, p.y, p.z, 1}};
}

Matrix Matrix::Of(Vec3 position, Quat rotation, Vec3 scale) {
    return Axes(rotation * Axis::Right * scale.x, rotation * Axis::Up * scale.y, rotation * Axis::Forward * scale.z,
                position);
}

Matrix Matrix::Along(Vec3 from, Vec3 to, Vec3 side) {
    const Vec3 y = (to - from).Normalized();
    Vec3 x = Cross(y, side);
    x = x.LengthSquared() < 1e-6f ? Axis::Right : x.Normalized();
    return Axes(x, y, Cross(x, y), from);
}

Matrix Matrix::View(Vec3 eye, Quat rotation) {
    const Vec3 x = rotation * Axis::Right, y = rotation * Axis::Up, z = rotation * Axis::Forward;
    return {{x.x, y.x, z.x, 0, x.y, y.y, z.y, 0, x.z, y.z, z.z, 0, -Dot(x, eye), -Dot(y, eye), -Dot(z, eye), 1}};
}

Matrix Matrix::Perspective(float fov, float aspect, float n, float f) {
    const float s = 1 / Tan(fov * DegToRad / 2);
    return {{s / aspect, 0, 0, 0, 0, s, 0, 0, 0, 0, (f + n) / (f - n), 1, 0, 0, -2 * f * n / (f - n), 0}};
}

Matrix Matrix::Parallel(float half, float aspect, float n, float f) {
    return {{1 / (half * aspect), 0, 0, 0, 0, 1 / half, 0, 0, 0, 0, 2 / (f - n), 0, 0, 0, -(f + n) / (f - n), 1}};
}

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix r;
    for (int c = 0; c < 4; ++c)
        for (int k = 0; k < 4; ++k)
            r.m[c * 4 + k] =
                m[k] * o.m[c * 4] + m[4 + k] * o.m[c * 4 + 1] + m[8 + k] * o.m[c * 4 + 2] + m[12 + k] * o.m[c * 4 + 3];
    return r;
}

Vec4 Matrix::operator*(Vec4 v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w, m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w, m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

Vec3 Matrix::Way(Vec3 v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
            m[2] * v.x + m[6] * v.y + m[10] * v.z};
}

Vec3 Matrix::Point(Vec3 p) const { return Way(p) + Position(); }

}  // namespace engine
