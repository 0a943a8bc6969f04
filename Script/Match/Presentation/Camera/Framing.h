#pragma once
// Finds the aim and the lens with which a camera shows given points, clear of the panels at the screen's sides.
#include "Script/Game.h"

class Framing {
public:
    struct View {
        Vec3 direction;
        float degrees = 0;  // vertical field of view
    };

    // How far the middle reaches to each side, in heights of the picture.
    static constexpr float Narrow = 0.19f;         // clear of the keys on the narrowest screen, 4:3
    static constexpr float BetweenRunners = 0.4f;  // clear of the runners' keys on a screen of 16:9

    // `subject` is the first point of the middle.
    Framing(Vec3 eye, Vec3 subject, float middleReach = Narrow);
    void KeepInMiddle(Vec3 point);  // of the screen's width, which no panel covers
    void KeepInView(Vec3 point);
    void KeepBeforeAll(Vec3 point);
    // When even the widest lens can't show all, the point kept before all comes first, then those of the middle.
    View Solve(float narrowest, float widest) const;

private:
    struct Box {  // degrees, to the right of the subject and above the horizon
        Vec2 low, high;
        void Include(Vec2 angles);
    };
    Vec2 AnglesOf(Vec3 point) const;

    Vec3 m_eye;
    float m_middleReach;
    float m_yaw = 0;  // of the subject
    Box m_middle, m_all;
    std::optional<Vec2> m_first;
};
