#pragma once
// Vectors, rotations and single-precision functions that give the same bits on every processor.
// Axes are left-handed: x to the right, y up, z forward. Lengths are in metres, angles in degrees unless said
// otherwise.
#include <cmath>
#include <cstdint>

namespace engine {

constexpr float Pi = 3.14159265358979f;
constexpr float DegToRad = Pi / 180.0f;
constexpr float RadToDeg = 180.0f / Pi;

// Own arithmetic: the C library picks other code for other processors.
float Sin(float radians);
float Cos(float radians);
float Tan(float radians);
float Asin(float value);  // clamped to [-1, 1]
float Acos(float value);  // clamped to [-1, 1]
float Atan(float value);
float Atan2(float y, float x);
float Exp(float value);
float Pow(float base, float exponent);
inline float Sqrt(float value) { return std::sqrt(value); }
inline float Abs(float value) { return std::fabs(value); }

float RoundEven(float value, int decimals = 0);  // halves to even, on the single-precision product
int ToInt(double value);                         // cuts toward zero; out of range and NaN give the smallest int
template<class T> constexpr T Clamp(T value, T low, T high) { return value < low ? low : value > high ? high : value; }
inline float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
inline float Mix(float from, float to, float part) { return from + (to - from) * part; }

struct Vec2 {
    float x = 0, y = 0;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    Vec2& operator*=(float f) { return *this = *this * f; }
    float Length() const { return Sqrt(x * x + y * y); }
    constexpr float LengthSquared() const { return x * x + y * y; }
    Vec2 Normalized() const;  // zero for a length up to 1e-5
    bool operator==(Vec2 o) const { return (*this - o).LengthSquared() < 9.9999994e-11f; }  // within 1e-5
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    Vec3& operator*=(float f) { return *this = *this * f; }
    float Length() const { return Sqrt(LengthSquared()); }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    Vec3 Normalized() const;  // zero for a length up to 1e-5
    constexpr Vec3 Flat() const { return {x, 0, z}; }
    bool operator==(Vec3 o) const { return (*this - o).LengthSquared() < 9.9999994e-11f; }  // within 1e-5
};
constexpr Vec3 operator*(float f, Vec3 v) { return v * f; }
constexpr Vec2 operator*(float f, Vec2 v) { return v * f; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
constexpr Vec3 Mix(Vec3 from, Vec3 to, float part) { return from + (to - from) * part; }
constexpr Vec2 Mix(Vec2 from, Vec2 to, float part) { return from + (to - from) * part; }
float Angle(Vec3 a, Vec3 b);  // degrees, 0 to 180
Vec3 MoveTowards(Vec3 from, Vec3 to, float most);
inline bool IsFinite(Vec3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }

namespace Axis {
constexpr Vec3 Up{0, 1, 0}, Forward{0, 0, 1}, Right{1, 0, 0}, None{};
}

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vec4&) const = default;
};

// A rotation, kept normalised. Euler degrees apply z, then x, then y, and read back as 0 to 360.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    static Quat Euler(Vec3 degrees);
    static Quat Euler(float x, float y, float z) { return Euler(Vec3{x, y, z}); }
    static Quat Around(Vec3 axis, float degrees);  // a positive turn about y moves +z towards +x
    static Quat Look(Vec3 forward, Vec3 up = Axis::Up);
    static Quat Between(Vec3 from, Vec3 to);
    Vec3 ToEuler() const;
    Quat Inverse() const { return {-x, -y, -z, w}; }
    Quat Normalized() const;
    Quat operator*(Quat o) const;
    Vec3 operator*(Vec3 v) const;
    bool operator==(const Quat&) const = default;
};
Quat Slerp(Quat from, Quat to, float part);

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    static Color Hex(uint32_t rgb, float alpha = 1);  // 0xf9b934
    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    bool operator==(const Color&) const = default;
};
Color Mix(Color from, Color to, float part);

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    bool operator==(const Rect&) const = default;
};

struct Bounds {
    Vec3 center, extents;  // extents: half the size
    Vec3 Min() const { return center - extents; }
    Vec3 Max() const { return center + extents; }
    Vec3 Size() const { return extents * 2; }
    bool Contains(Vec3 p) const;
    void Include(Vec3 p);
};

}  // namespace engine
