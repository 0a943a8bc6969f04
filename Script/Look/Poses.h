#pragma once

// From a pose to the joints: targets for hips, chest, head, hands and feet; knees and elbows follow.
// Figure space: x to the player's right, y up, z where he looks. Metres and degrees.

#include <array>

#include "engine/render/Matrix.h"

#include "Script/Look/FigurePose.h"

enum class eBone : uint8_t {
    Hips,
    Chest,
    Head,
    ThighL,
    ThighR,
    ShinL,
    ShinR,
    FootL,
    FootR,
    UpperL,
    UpperR,
    ForeL,
    ForeR,
    Glove,
    Bat,
    Count
};
constexpr size_t BoneCount = static_cast<size_t>(eBone::Count);

// All numbers of a key pose, one after the other, so that poses can be mixed.
struct PoseTargets {
    float lift = 0;  // above the ground, in jumps
    Vec3 hips{0, 0.80f, 0};
    float hipTurn = 0, hipNod = 0, hipRoll = 0;
    float lean = 2, leanSide = 0;  // of the chest: forward, to his left
    float chestTurn = 0;           // on top of the hips'
    float headTurn = 0, headNod = 0, headRoll = 0;
    Vec3 footL{-0.13f, 0, 0.02f};  // the heel
    float footTurnL = -12, footTipL = 0;
    Vec3 footR{0.13f, 0, 0};
    float footTurnR = 12, footTipR = 0;
    Vec3 handL{-0.33f, 0.78f, 0.08f}, handR{0.33f, 0.78f, 0.08f};
    Vec3 elbowL{-0.6f, 0, -1}, elbowR{0.6f, 0, -1};  // where elbows and knees point
    Vec3 kneeL{-0.15f, 0, 1}, kneeR{0.15f, 0, 1};
    Vec3 gloveFace{0, 0, 1}, gloveUp{0, 1, 0};
    Vec3 bat{0, 1, 0};
    float batHand = 0;  // 0: both hands hold it; 1: the right one; -1: the left one

    PoseTargets Mirrored() const;
};
PoseTargets Mix(const PoseTargets& from, const PoseTargets& to, float part);

struct Skeleton {
    std::array<Matrix, BoneCount> bones;  // from the part's own space into figure space; no stretching
    Vec3 ball;                            // held in the throwing hand
    Vec3 pocket;                          // of the glove
};

// girth widens the shoulders; leftHanded: the glove is on the right hand.
Skeleton Solve(const PoseTargets& pose, float girth = 1, bool leftHanded = false);

// The movement's pose at a phase, for right-handers.
PoseTargets TargetsOf(ePoseKind kind, float phase);
PoseTargets KeyPose(std::string_view name);
bool IsLoop(ePoseKind kind);
