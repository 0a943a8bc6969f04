#include "Script/Match/Presentation/Look/MatchCamera.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"

namespace {

// The pitching view is composed for 16:9. On a narrower screen it keeps that width and turns a little to the right, so
// that the players stay between the pick-off board and the wider block of pitch buttons.
void FitToScreen(StadiumPicture::Eye& eye, float aspect) {
    constexpr float Composed = 16.0f / 9, Turn = 0.17f;  // Turn: of the degrees that the lens gains
    if (!(aspect < Composed)) return;
    const float gained = eye.fov * (Composed / aspect - 1);
    eye.fov += gained;
    eye.rotation = Quat::Around(Axis::Up, gained * Turn) * eye.rotation;
}

}  // namespace

void MatchCamera::Film() {
    const KXCameraManagerKXT& camera = *Single::Camera();
    const KXCameraInfo pose = camera.GetPose(Time().TickPart());
    m_eye = {pose.pos, pose.rotate, pose.FOV, camera.CutCount()};
    m_shot = camera.Shot();
    if (m_shot == eMatchShot::Pitching) FitToScreen(m_eye, TheDisplay().Aspect());
}

// A ball among the players is smaller than one in the sky, or it would hide them.
float MatchCamera::BallRadius(Vec3 ball) const {
    constexpr float High = 9;  // metres
    if (m_shot == eMatchShot::HomeRun || m_shot == eMatchShot::Batting || m_shot == eMatchShot::LookUp)
        return SizeOf("Ball.Air");
    return Mix(SizeOf("Ball.Ground"), SizeOf("Ball.Air"), Clamp01(ball.y / High));
}

float MatchCamera::DepthOf(Vec3 feet) const { return Dot(feet + Axis::Up - m_eye.at, m_eye.rotation * Axis::Forward); }

// A head at the lower edge looks as if it lay on the grass.
bool MatchCamera::ShowsHeadAlone(const StadiumPicture::Figure& figure) const {
    constexpr float Shoulders = 1.1f;  // metres
    const Vec3 seen = m_eye.rotation.Inverse() * (figure.at + Axis::Up * Shoulders - m_eye.at);
    return seen.y < -seen.z * Tan(m_eye.fov / 2 * DegToRad);
}

bool MatchCamera::IsInTheWay(const StadiumPicture::Figure& figure) const {
    constexpr float BehindPitcher = 21, BesidePitcher = 5, BeforeLens = 3, BeforeBase = 12.5f;  // metres
    constexpr float BeforeFielder = 0.6f;  // of the way to the man who plays the ball
    const bool isUmpire = figure.look.role == eFigureRole::Umpire;
    const bool behindPlate = figure.look.role == eFigureRole::Catcher || (isUmpire && figure.at.z < 0);
    const float depth = DepthOf(figure.at);
    const KXActor* man = CameraController::GetFielder();
    if (depth > -2 && depth < BeforeLens) return true;
    switch (m_shot) {
    case eMatchShot::Pitching: return figure.at.z > BehindPitcher;
    case eMatchShot::Batting:  // whoever stands behind the pitcher would seem to grow out of him
        return behindPlate || (figure.at.z > BehindPitcher && Abs(figure.at.x) < BesidePitcher);
    case eMatchShot::HitterView:
    case eMatchShot::Player:
    case eMatchShot::LookUp:
    case eMatchShot::HomeRun:
    case eMatchShot::Trot: return behindPlate;
    case eMatchShot::WinningRun: return isUmpire;
    case eMatchShot::Outfield: return isUmpire || (man && depth < DepthOf(man->GetPosition(true)) * BeforeFielder);
    case eMatchShot::OnBase: return isUmpire || ShowsHeadAlone(figure);
    case eMatchShot::Field: return depth > 0 && ShowsHeadAlone(figure);
    case eMatchShot::Base: return isUmpire && depth < BeforeBase;
    default: return false;
    }
}

bool MatchCamera::IsCloseUp(const StadiumPicture::Figure& figure) const {
    constexpr float Shown = 5;  // metres that the picture's height shows where he stands
    const float depth = DepthOf(figure.at);
    return depth > 0 && 2 * depth * Tan(m_eye.fov / 2 * DegToRad) < Shown;
}
