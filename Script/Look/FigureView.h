#pragma once

// A widget that shows a moving toy player, drawn anew in every frame. Without headroom, a square one is 2.3 m high, and
// his soles stand at 0.935 of its height.

#include "engine/render/Pictures.h"
#include "engine/ui/Widget.h"

#include "Script/Look/FigureMotion.h"

class FigureView : public Widget {
public:
    std::string shot = "Toy";  // the camera: a row of Look/Shots.tsv
    float turn = 0;            // degrees; a positive one turns his face to the viewer's right
    float headroom = 0;        // above those 2.3 m, in parts of them: for what he raises over his head
    FIELDS_AFTER(Widget, shot, turn, headroom)

    std::optional<FigureLook> look;  // none draws nothing
    FigurePose pose;
    Vec3 offset;  // metres from the middle of the picture, before he is turned
    float bodyScale = 1;
    bool holdsBall = false;

    void BlendNextPoseOver(float seconds) { m_motion.BlendNextOver(seconds); }

    void Draw(Canvas& canvas, Rect r) override;
    void OnDisable() override;

private:
    FigureMotion m_motion;
    Offscreen m_picture;
};
