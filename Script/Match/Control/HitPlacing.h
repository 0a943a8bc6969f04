#pragma once
// What the present and the earlier hit formulas share. For the coach's sources alone.
#include "Script/Game.h"

namespace HitPlacing {

struct Fielder {
    Vec3 vPos;
    float fSpeed = 0;  // metres a second
};
Fielder FielderAt(eDefensePosition position);
eDefensePosition InfielderAt(float directionX);
eDefensePosition OutfielderAt(float directionX);

float EitherSign(float value);
Vec3 Towards(float angle);                          // over the ground, from z to x
Vec3 Raised(Vec3 from, Vec3 to, float angle);       // the way to a target, raised by an angle
float RunUpToWall(Vec3 from, Vec3 way, float run);  // metres of a run that the fence leaves

size_t GetPowerBand(float statRatio, float hitRatio);  // 0 for the best contact, up to 5
float GetMssSafeChance();

}  // namespace HitPlacing
