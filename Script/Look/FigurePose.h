#pragma once

// How a toy player holds himself. The named movements are rows of the content's Look/Motions.tsv, made of the key poses
// of Look/Poses.tsv.

#include <optional>
#include <string_view>

#include "Script/Game.h"

NAMED_ENUM(ePoseKind, Stand = 0, Idle, Ready, Walk, Run, Sprint, SideStep, BackWalk,
           // Pitcher
           Set, SetWide, Windup, Release, AfterPitch, LookBack, WarmUp,
           // Batter
           BatWait, BatLoad, Swing, SwingEnd, Watch, Bunt, BuntWait, HitByPitch, PracticeSwing, BatPoint, BatRaise,
           BatTrance, BatTap, BatPush, BatSway, BatBounce, ShakeCoin, BatWalk,
           // Runner
           Lead, SlideFeet, SlideHead, Lying, GetUp,
           // Fielder; the glove reaches for FigurePose::hand when it is given
           CatchHigh, CatchMid, CatchLow, CatchLeft, CatchRight, CatchFly, JumpCatch, Dive, Stretch, Throw, ThrowSide,
           KeepBall, Tag, TagLow,
           // Catcher
           Crouch, CrouchCatch, Block,
           // Mood
           Cheer, Jump, Fist, Limber, Clap, Arms, Sad, SadWalk, Hero, Toss, Wave,
           // Umpire
           UmpireReady, UmpireStrike, UmpireOut, UmpireSafe, UmpireTime)

struct FigurePose {
    ePoseKind kind = ePoseKind::Stand;
    float phase = 0;               // 0 to 1 through the movement; loops run on over 1
    Vec2 lean{};                   // degrees on top: to his right, forward
    std::optional<Vec3> hand{};    // in the world: what the glove, or the catching hand, reaches for
    std::optional<Vec3> lookAt{};  // in the world
    std::optional<Vec3> barrel{};  // in the world: where a swing or a bunt takes the bat
    bool sudden = false;           // he is in this pose at once, without flowing into it

    static constexpr float Contact = 0.195f;  // the phase of a swing at which the bat crosses the plate
    static constexpr float BuntShown = 0.3f;  // the phase of a bunt at which the bat is held out
};

// The pose for a clip of Clips.tsv that has played for this part of its length.
FigurePose PoseOfClip(std::string_view clip, float normalizedTime);
