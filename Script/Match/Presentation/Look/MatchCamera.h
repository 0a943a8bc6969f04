#pragma once

// The eye of the stadium's picture: the match's camera, drawn between the last two ticks.

#include "Script/Look/StadiumView.h"
#include "Script/Match/Presentation/CameraShots.h"

class MatchCamera {
public:
    void Film();  // for this frame
    const StadiumPicture::Eye& Eye() const { return m_eye; }
    eMatchShot Shot() const { return m_shot; }
    float BallRadius() const;       // on the screen, 720 high; 0: by its distance
    float Clear() const;            // metres before the lens in which nobody stands
    bool LooksPastCatcher() const;  // he and the umpire behind the plate aren't seen

private:
    StadiumPicture::Eye m_eye;
    eMatchShot m_shot = eMatchShot::Wide;
};
