#pragma once
// What the present and the earlier hit formulas share. For the coach's sources alone.
#include "Script/Game.h"

namespace HitPlacing {

struct Fielder {
    Vec3 vPos;
    float fSpeed = 0;  // metres a second
};
Fielder FielderAt(eDefensePosition ePosition);
eDefensePosition InfielderAt(float fDirectionX);
eDefensePosition OutfielderAt(float fDirectionX);

float EitherSign(float fValue);
Vec3 Towards(float fAngle);                            // over the ground, from z to x
Vec3 Raised(Vec3 vFrom, Vec3 vTo, float fAngle);       // the way to a target, raised by an angle
float RunUpToWall(Vec3 vFrom, Vec3 vWay, float fRun);  // metres of a run that the fence leaves

size_t GetPowerBand(float fStatRatio, float fHitRatio);  // 0 for the best contact, up to 5
float GetMssSafeChance();

}  // namespace HitPlacing
