#pragma once
// Finds the aim and the lens with which a camera shows given points, clear of the panels at the screen's sides.
#include "Script/Game.h"

class Framing {
public:
    struct View {
        Vec3 direction;
        float degrees = 0;  // vertical field of view
    };

    // `subject` is the first point of the middle.
    Framing(Vec3 eye, Vec3 subject);
    void KeepInMiddle(Vec3 point);  // of the screen's width, which no panel covers
    void KeepInView(Vec3 point);
    // When even the widest lens can't show all, the points of the middle come first.
    View Solve(float narrowest, float widest) const;

private:
    struct Box {  // degrees, to the right of the subject and above the horizon
        Vec2 low, high;
        void Include(Vec2 angles);
    };
    Vec2 AnglesOf(Vec3 point) const;

    Vec3 m_eye;
    float m_yaw = 0;  // of the subject
    Box m_middle, m_all;
};
