#pragma once

// The match's ball in the picture: noted after every tick and shown between the last two. Hands, gloves and the bat are
// brought to it.

#include "Script/Look/StadiumView.h"
#include "Script/Match/Ball/BallEvents.h"

class MatchBall : public Tracked {
public:
    MatchBall();
    void Note();                                  // after a tick of the match
    void Show(StadiumView& view, float seconds);  // in this frame's picture, whose figures stand already
    Vec3 Place() const { return m_shownAt; }

private:
    struct Stand {
        Vec3 at;
        eBallState state = eBallState::None;
        eBallTrail trail = eBallTrail::None;
        bool shown = false;
        bool frozen = false;  // on the bat, before a home run flies
        int32_t holder = 0;
        float spin = 0;      // degrees a second
        int pitchFrame = 0;  // of its path, the next one
    };

    void OnBall(const OnBallMomentEvent& event);
    Vec3 PlaceInHand(StadiumView& view, Vec3 otherwise);
    void MeetIt(StadiumPicture::Figure& figure) const;
    void SwingAtIt(StadiumPicture::Figure& batter) const;
    void BuntAtIt(StadiumPicture::Figure& batter) const;
    void ShowTrailLine(StadiumPicture& picture);

    Stand m_before, m_now;
    Vec3 m_shownAt, m_off;  // m_off: from the match's ball, just after it has left a hand
    int32_t m_holder = 0;
    std::optional<Vec3> m_contact;  // where the bat met it
    int m_sinceContact = 0;         // ticks
    int m_flew = 0;                 // of those, not frozen
    int m_pastPlate = 0;            // ticks since the pitch has passed the batter
    bool m_inStands = false;
    std::vector<StadiumPicture::Mark> m_trailLine;
    bool m_holderRinged = false;  // a ring on the ground marks the fielder who has the ball
};
