#pragma once

// The eyes on a match: from centre field for the pitch, from high behind home for what is hit, close to who catches a
// fly, low at home for a home run. Changes are cuts; within a shot the eye follows softly.

#include "Script/Match/Enums.h"
#include "Script/Match/Presentation/Look/StadiumView.h"

NAMED_ENUM(eMatchShot, Wide = 0, Pitching, Pitcher, Batter, Field, Fly, HomeRun, Trot, End)

// What a shot depends on, as this frame shows it.
struct MatchSight {
    eGameStep step = eGameStep::None;
    Vec3 ball;
    bool ballFlies = false, ballHit = false, ballHeld = false, homeRun = false;
    Vec3 batter, pitcher, side;  // side: the middle of those in the field
    bool leftHanded = false;  // the batter
    bool fly = false;         // somebody will catch it in the air, far out
    Vec3 catchAt;
    float catchIn = 0;        // seconds
};

class MatchCamera {
public:
    void Film(const MatchSight& sight, float seconds);
    const StadiumPicture::Eye& Eye() const { return m_eye; }
    eMatchShot Shot() const { return m_shot; }

private:
    eMatchShot Wanted(const MatchSight& sight) const;
    void Cut(const MatchSight& sight, eMatchShot shot);
    void Aim(const MatchSight& sight, float seconds);
    // So that so many metres fill the picture's height there; ease: seconds that it lies behind what starts to move.
    void Follow(Vec3 target, float tall, float seconds, float ease = 0.16f);

    StadiumPicture::Eye m_eye;
    eMatchShot m_shot = eMatchShot::Wide;
    float m_since = 0;         // seconds of the shot
    float m_hitSince = 0, m_heldSince = 0;
    bool m_left = false, m_caught = false;
    Vec3 m_catchAt;
    Vec3 m_target, m_speed;    // what it looks at, and how that moves
    float m_tall = 0;
    bool m_fresh = true;
};
