#pragma once

// Where things stand in the ballpark, and the parts of it that have files of their own: what only they share.

#include "Script/Look/Park.h"

namespace ParkPlan {

constexpr float Half = 0.70710678f;    // sine of 45 degrees: along the foul lines
constexpr float Base = 27.43f * Half;  // first base lies at (Base, Base)
constexpr int OutfieldBends = 28;      // of the wall, from pole to pole

// How far the fence is from home, by the angle off the centre line.
inline float FenceAt(float radians) { return 100 + 22 * Cos(radians * 2); }
inline Vec2 Off(float radians, float distance) { return {distance * Sin(radians), distance * Cos(radians)}; }
std::vector<Vec2> WallPath();  // around the field; the first OutfieldBends lie in the outfield

engine::Mesh MakeGround();
engine::Mesh MakePeople(const std::vector<CrowdSpot>& crowd, std::vector<ParkBench>& benches);  // far off: flat ones

constexpr int BoardInnings = 7;
constexpr float BoardWidth = 29.2f, BoardHeight = 10.7f;
constexpr Vec2 BoardGrid{1088, 400};  // the face is laid out on it, from its upper left
Matrix BoardPlace(float degrees);     // it stands behind the fence; its own x runs to the left for who reads it
Vec3 OnBoard(float x, float y, float front);

}  // namespace ParkPlan
