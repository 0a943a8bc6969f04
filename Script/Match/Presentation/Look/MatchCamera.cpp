#include "Script/Match/Presentation/Look/MatchCamera.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

void MatchCamera::Film() {
    const KXCameraManagerKXT& camera = *Single::Camera();
    const KXCameraInfo pose = camera.GetPose(Time().TickPart());
    m_eye = {pose.pos, pose.rotate, pose.FOV, camera.CutCount()};
    m_shot = camera.Shot();
}

float MatchCamera::BallRadius() const {
    switch (m_shot) {
    case eMatchShot::Field:
    case eMatchShot::Steal:
    case eMatchShot::Runner: return 10;
    case eMatchShot::Base: return 14;
    default: return 0;
    }
}
float MatchCamera::Clear() const {
    constexpr float BehindPitcher = 21;  // metres from home: nobody between the lens and him
    return m_shot == eMatchShot::Pitching ? m_eye.at.z - BehindPitcher : 3;
}
bool MatchCamera::LooksPastCatcher() const {
    return m_shot == eMatchShot::HomeRun || m_shot == eMatchShot::Batting || m_shot == eMatchShot::LookUp;
}
