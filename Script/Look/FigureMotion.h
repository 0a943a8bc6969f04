#pragma once

// How a toy player moves from pose to pose over time, and turns to what he looks at.

#include "Script/Look/Poses.h"
#include "Script/Look/StadiumView.h"

class FigureMotion {
public:
    int32_t id = 0;
    bool seen = false;  // in this frame's picture
    Skeleton skeleton;
    Matrix place;  // of the figure in the world

    void Pose(const StadiumPicture::Figure& figure, float seconds);
    void BlendNextOver(float seconds) { m_nextTakes = seconds; }  // in place of the usual time, once
    Vec3 Hand() const { return place.Point(skeleton.ball); }
    Vec3 Glove() const { return place.Point(skeleton.pocket); }
    Vec3 Head() const { return place.Point(skeleton.bones[static_cast<size_t>(eBone::Head)].Position()); }
    Vec3 Skin(float part) const;  // from 0 to 1 through all his limbs

private:
    PoseTargets Wanted(const StadiumPicture::Figure& figure) const;
    void FlowTo(const PoseTargets& wanted, ePoseKind kind, float seconds);
    void Look(const StadiumPicture::Figure& figure, float seconds);

    ePoseKind m_kind = ePoseKind::Stand;
    PoseTargets m_now, m_from;
    float m_since = 0, m_takes = 0;  // seconds of the way from one movement into the next
    float m_turn = 0, m_nod = 0;     // of the head, on top of the pose
    std::optional<float> m_nextTakes;
    bool m_fresh = true;
};
