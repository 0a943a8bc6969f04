#include "Script/Match/Presentation/Camera/CameraController.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/Camera/Framing.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

constexpr Vec3 Mound{0, 0, 18};
constexpr float NarrowestFOV = 5;
constexpr float Widening = 11, Narrowing = 4;  // of the way to the wanted lens, a second
constexpr float FastestTurn = 220;             // degrees a second
constexpr float ChaseDamping = 5;              // of the way to its place, a second

Vec3 PlaceOf(const KXActor* actor, Vec3 otherwise) { return actor ? actor->GetPosition(true) : otherwise; }

}  // namespace

void CameraController::StartDirection(const CameraShot& shot, const Start& start) {
    const bool goesOn = shot.kind == eMatchShot::LookUp && Shot() == eMatchShot::Batting;  // without a cut
    m_shot = &shot;
    m_start = start;
    m_ticks = m_endTicks = 0;
    m_caught = false;
    m_aimed = goesOn;
    m_aim = m_now.rotate * Axis::Forward;
    m_aimSpeed = {};
    m_fAccAngle = m_fZoomAcceleration = 0;
    m_user.reset();
    m_drift = {};
    if (!goesOn) m_now = {StartPos(), Quat::Look(Sided(shot.looksAt) - StartPos()), shot.degrees};
    if (shot.kind == eMatchShot::User) m_user.emplace(m_now);
    m_before = m_now;
    Move();
    if (goesOn) return;
    m_before = m_now;
    ++m_cuts;
}

void CameraController::FrameMove() {
    if (!m_shot) return;
    m_before = m_now;
    ++m_ticks;
    if (m_shot->kind == eMatchShot::Path && !m_shot->then.empty() && Since() > m_shot->seconds)
        return StartDirection(*CameraShots::Get()->Named(m_shot->then), {m_start.leftHanded, m_start.target});
    Move();
}

void CameraController::ToggleCamera() {
    if (m_shot && !m_shot->toggle.empty()) StartDirection(*CameraShots::Get()->Named(m_shot->toggle), m_start);
}

void CameraController::SetPose(const KXCameraInfo& pose) {
    m_drift = {};
    m_before = m_now = pose;
    if (m_user) m_user.emplace(pose);
    ++m_cuts;
}

void CameraController::Touch(std::span<const Vec2> fingers) {
    if (!m_user) return;
    m_user->Update(fingers, Time().FrameNow());
    const Vec3 moved = m_user->Pose().pos + m_drift - m_now.pos;
    for (KXCameraInfo* pose : {&m_before, &m_now}) *pose = {pose->pos + moved, m_user->Pose().rotate, pose->FOV};
}

KXCameraInfo CameraController::GetPose(float tickPart) const {
    return {Mix(m_before.pos, m_now.pos, tickPart), Slerp(m_before.rotate, m_now.rotate, tickPart),
            Mix(m_before.FOV, m_now.FOV, tickPart)};
}

void CameraController::Move() {
    switch (m_shot->kind) {
    case eMatchShot::Pitching:
    case eMatchShot::Batting:
    case eMatchShot::WinningRun: return;
    case eMatchShot::User: return DriftWithBall();
    case eMatchShot::Path: return TravelPath();
    case eMatchShot::Person:
    case eMatchShot::End:
    case eMatchShot::Trot: return FollowPerson();
    case eMatchShot::Chase: return Chase();
    case eMatchShot::LookUp: return LookUpToBall();
    case eMatchShot::Field: return FollowBall();
    case eMatchShot::Outfield: return FollowFielder();
    case eMatchShot::Foul: return FollowFoul();
    case eMatchShot::HomeRun: return WatchHomeRun();
    case eMatchShot::Steal: return WatchBase();
    case eMatchShot::Base: return OrbitBase();
    case eMatchShot::OnBase: return ShowBatter();
    case eMatchShot::Follow: return FollowFlight();
    case eMatchShot::HitterView: return LookAsBatter();
    case eMatchShot::Player: return StandBehindBatter();
    case eMatchShot::Simulation: return SurveyPlay();
    }
}

// ---- aiming

// A critically damped spring pulls the aim. The lens opens faster than it closes, so that nothing leaves the picture.
void CameraController::Aim(Vec3 direction, float degrees) {
    if (!std::exchange(m_aimed, true) || m_shot->lag <= 0) {
        m_aim = direction;
        m_now.FOV = degrees;
    } else {
        const float pull = 2 / m_shot->lag, fade = Exp(-pull * Clock::TickLength);
        const Vec3 off = m_aim - direction, push = (m_aimSpeed + off * pull) * Clock::TickLength;
        m_aimSpeed = (m_aimSpeed - push * pull) * fade;
        m_aim = MoveTowards(m_aim, direction + (off + push) * fade, FastestTurn * DegToRad * Clock::TickLength)
                    .Normalized();
        m_now.FOV = Mix(m_now.FOV, degrees, (degrees > m_now.FOV ? Widening : Narrowing) * Clock::TickLength);
    }
    m_now.rotate = Quat::Look(m_aim);
}

void CameraController::Frame(const Framing& framing, float narrowest, float widest) {
    const Framing::View view = framing.Solve(narrowest, widest);
    Aim(view.direction, view.degrees);
}

float CameraController::ZoomedFOV() const {
    if (m_shot->zoomTo == 0 || m_shot->seconds <= m_shot->zoomDelay) return m_shot->degrees;
    const float part = (Since() - m_shot->zoomDelay) / (m_shot->seconds - m_shot->zoomDelay);
    return Mix(m_shot->degrees, m_shot->zoomTo, Clamp01(part));
}

// ---- people and places

const KXActor* CameraController::GetWinner() {
    const KXGameEngineKXT& match = *Single::Engine();
    const bool hasDefenseWon = match.GetTeamToDefense()->IsHome() == Single::GameState()->IsWinToHome();
    return hasDefenseWon ? match.GetActorToPitcher() : match.GetActorToNowHitter();
}

Vec3 CameraController::TargetPos() const {
    const KXGameEngineKXT& match = *Single::Engine();
    switch (m_shot->follows) {
    case eCameraTarget::None: return {};
    case eCameraTarget::Pitcher: return PlaceOf(match.GetActorToPitcher(), Mound);
    case eCameraTarget::Batter: return PlaceOf(match.GetActorToNowHitter(), {});
    case eCameraTarget::Winner: return PlaceOf(GetWinner(), Mound);
    case eCameraTarget::Target: break;
    }
    return m_start.target ? m_start.target->place.Position().Flat() : Mound;
}

// The camera and the point that it looks at each travel along a line; that point may ride on a player.
void CameraController::TravelPath() {
    const float time = m_shot->seconds > 0 ? Clamp01(Since() / m_shot->seconds) : 0, part = time * (2 - time);
    m_now.pos = Mix(StartPos(), m_shot->to ? Sided(*m_shot->to) : StartPos(), part);
    const Vec3 point = TargetPos() + Sided(Mix(m_shot->looksAt, m_shot->looksTo.value_or(m_shot->looksAt), part));
    Aim((point - m_now.pos).Normalized(), ZoomedFOV());
}

// Who trots home after his home run is seen from there.
void CameraController::FollowPerson() {
    constexpr float ComesHome = 8;  // metres from it
    const KXActor* batter = Single::Engine()->GetActorToNowHitter();
    if (!m_shot->then.empty() && Single::GameStep()->IsCurrentStep(eGameStep::HomeRunAction) && batter &&
        !batter->Info()->IsHomerunCelemony() && TargetPos().Length() < ComesHome)
        return StartDirection(*CameraShots::Get()->Named(m_shot->then), m_start);
    const Vec3 way = TargetPos() + m_shot->looksAt - m_now.pos;
    const float degrees = 2 * Atan(m_shot->metres / 2 / std::max(way.Length(), 1.0f)) * RadToDeg;
    Aim(way.Normalized(), Clamp(degrees, NarrowestFOV, WidestFOV));
}

// Flies in from home plate, and stays at the shot's distance from its target.
void CameraController::Chase() {
    const Vec3 target = TargetPos();
    if (m_ticks == 0) m_now.pos = m_start.position.value_or(Axis::Up * m_shot->at.y);
    m_now.pos = Mix(m_now.pos, target + m_shot->at, ChaseDamping * Clock::TickLength);
    m_now.rotate = Quat::Look(target + m_shot->looksAt - m_now.pos);
}

// While the ball is in play the user's camera moves a little way towards it, and rises as it goes deep.
void CameraController::DriftWithBall() {
    constexpr Vec3 Limits{14, 7, 10};                        // metres to each side, up and forward
    constexpr float HalfWidth = 70, Depth = 100, Near = 10;  // metres of the ball at which the limits are reached
    constexpr float Following = 2, ComingBack = 0.05f;       // of the way: a second; a tick, or as many metres
    constexpr StepSet InPlay =
        StepSet::From(eGameStep::StealPlay, eGameStep::GroundRuleDoublePlay) - StepSet{eGameStep::DeadBallPlay};
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (bIsStopTrace) {
        const float way = std::max(m_drift.Length() * ComingBack * Single::Timer()->GameSpeed(), ComingBack);
        m_drift = MoveTowards(m_drift, Vec3{}, way);
    } else if (ball && Single::GameStep()->IsCurrentStep(InPlay)) {
        const Vec3 at = PlaceOf(ball->GetAttachActor(), ball->GetPosition());
        const Vec3 goal{Clamp(at.x / HalfWidth, -1.0f, 1.0f) * Limits.x, Clamp01(at.z / Depth) * Limits.y,
                        Clamp01(at.z / Near) * Limits.z};
        m_drift = Mix(m_drift, goal, Following * Clock::TickLength);
    } else {
        m_drift = {};
    }
    m_now.pos = m_user->Pose().pos + m_drift;
}
