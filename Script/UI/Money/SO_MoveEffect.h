#pragma once
// The settings of a flock of flying icons. They are values: a starter copies them, sets `v3_Position` and hands them to
// MoneyController::StartEffect. A template gives the leading fields in their order and leaves the rest as they are:
//
//   arr_SO_MoveEffect = icon_gold 5; icon_gold 12 2 0.06      picture, icons, icons in a batch, seconds between batches
#include "Script/Game.h"
#include "engine/anim/Curve.h"

namespace engine {
struct Atlas;
}

// Lengths are world units (the screen is 2 high), except the start points, which are units of the screens.
struct SO_MoveEffect : Record {
    std::string m_szSpriteName = "coin_spin_";  // the icons' picture
    int32_t m_iCrateCount = 5;                  // icons in the flock
    int32_t m_iOneCrateCount = 1;               // icons in a batch
    float m_fCrateGapTime = 0.1f;               // seconds between batches
    float m_fRotateTime = 16;                   // frames a second of an icon's spin; 0: it does not spin
    float m_fSpeed = 4.2f;
    float m_fHomming = 15;            // degrees that an icon turns towards the target in a tick
    std::shared_ptr<Atlas> m_Atlras;  // where the picture is looked up; none: among the game's own

    Vec3 v3_Position, v3_Rotate, v3_Scale{1, 1, 1};  // of the flock's root; the position is a world position

    bool m_bCopyValue = true;  // false: the icons keep their own direction, start, spread, fading and pulse
    Vec3 m_vDirection{0, 1, 0};
    bool m_bRandomDirection = true;
    Vec3 m_vStartPos;
    bool m_bRandomStartPoint = true;
    Vec4 m_vRandomArea{-40, 40, -30, 30};  // least and most x, least and most y
    bool m_bSpread = false;                // icons drift apart for a second before they turn to the target
    float m_fAlphaLen = 0.1f;              // an icon fades within this distance of the target
    float m_targetScale = 1.2f;            // the target grows by this factor when an icon lands

    Curve m_animCurve = BurstThenRush();  // the factor of the speed over m_fCurveTime
    float m_fCurveTime = 0.8f;
    FIELDS(m_szSpriteName, m_iCrateCount, m_iOneCrateCount, m_fCrateGapTime, m_fRotateTime, m_fSpeed, m_fHomming,
           m_Atlras, v3_Position, v3_Rotate, v3_Scale, m_bCopyValue, m_vDirection, m_bRandomDirection, m_vStartPos,
           m_bRandomStartPoint, m_vRandomArea, m_bSpread, m_fAlphaLen, m_targetScale, m_animCurve, m_fCurveTime)

    static Curve BurstThenRush();
};

// For flocks of any size: the pace follows from the number of icons, along four curves.
struct SO_MoveEffectByCount : SO_MoveEffect {
    SO_MoveEffectByCount() = default;
    explicit SO_MoveEffectByCount(const SO_MoveEffect& common) : SO_MoveEffect(common) {}

    Curve m_speedCurve = Curve::Line(1, 3.6f, 100, 5);
    Curve m_OneCreateCount = Curve::Line(1, 1, 100, 6);    // icons in a batch
    Curve m_CreateGap = Curve::Line(1, 0.1f, 100, 0.04f);  // seconds between batches
    Curve m_Homming = Curve::Line(1, 14, 100, 18);
    FIELDS_AFTER(SO_MoveEffect, m_speedCurve, m_OneCreateCount, m_CreateGap, m_Homming)

    SO_MoveEffect AtCount() const;  // the settings for m_iCrateCount icons
};
