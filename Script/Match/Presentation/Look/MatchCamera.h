#pragma once

// The eye of the stadium's picture: the match's camera, drawn between the last two ticks, and who would block its view.

#include "Script/Look/StadiumView.h"
#include "Script/Match/Presentation/Camera/CameraShots.h"
#include "Script/Match/Presentation/Camera/KXCameraInfo.h"

class MatchCamera {
public:
    void Film();  // for this frame
    const StadiumPicture::Eye& Eye() const { return m_eye; }
    StadiumPicture::Eye EyeOf(const KXCameraInfo& pose) const { return {pose.pos, pose.rotate, pose.FOV, m_eye.shot}; }
    eMatchShot Shot() const { return m_shot; }

    float BallRadius(Vec3 ball) const;  // of a ball in play, on a screen 720 high
    bool IsInTheWay(const StadiumPicture::Figure& figure) const;
    bool IsCloseUp(const StadiumPicture::Figure& figure) const;  // large enough for his eyes and name to be seen

private:
    float DepthOf(Vec3 feet) const;  // metres before the lens
    bool ShowsHeadAlone(const StadiumPicture::Figure& figure) const;

    StadiumPicture::Eye m_eye;
    eMatchShot m_shot = eMatchShot::Path;
};
