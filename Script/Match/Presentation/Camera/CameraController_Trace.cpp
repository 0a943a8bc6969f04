// The shots that travel and turn after the ball by their CameraInfo.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/Camera/CameraController.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

// The ball, or the ground under its holder; none while no ball is in the game.
std::optional<Vec3> BallPoint() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !ball->IsActive()) return {};
    return ball->IsAttach() ? ball->GetPositionToWorld().Flat() : ball->GetPositionToWorld();
}

}  // namespace

const CameraInfo& CameraController::Info() const {
    static constexpr CameraInfo Plain;
    return m_shot->info ? *m_shot->info : Plain;
}

void CameraController::MoveToTarget(Vec3 target, float speed) {
    const CameraInfo& info = Info();
    m_now.pos = info.MoveToTarget(m_now.pos, target, info.fTraceSpeed > 0 ? info.fTraceSpeed : speed,
                                  Single::Camera()->TraceValue());
}

// A camera that has gone out after the hit retreats before the throw that comes back.
void CameraController::BackOffFromThrow(KXBall& ball) {
    const float tooNear = Info().fTraceDistance - Abs(ball.GetPosition().z - m_now.pos.z);
    const float most = ball.GetSpeed() * Clock::TickLength;
    if (tooNear <= 0 || Distance(m_now.pos, StartPos()) < most) return;
    m_now.pos = Info().Limit(m_now.pos - Axis::Forward * std::min(tooNear, most), Single::Camera()->TraceValue());
}

// A home run that nobody doubts: the camera goes after the ball, and zooms as long as it is seen.
void CameraController::FollowFlight() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return;
    const Vec3 at = ball->GetPositionToWorld();
    if (ball->IsActive() && ball->IsRender()) {
        m_now.FOV = Info().ZoomInAndOut(m_now.FOV, m_shot->zoomTo, m_fZoomAcceleration);
        MoveToTarget(at, ball->GetSpeed());
    }
    m_now.rotate = m_ticks == 0 ? Quat::Look(at - m_now.pos) : Info().LookTarget(m_now.rotate, at - m_now.pos);
}

void CameraController::LookAsBatter() {
    const KXGameEngineKXT& match = *Single::Engine();
    if (const KXActor* batter = match.GetActorToNowHitter(false)) m_now.pos = batter->GetPosition(true) + m_shot->at;
    const KXBall* ball = match.GetCurrentBall();
    if (ball && ball->IsPitching()) {
        m_now.rotate = Quat::Look(ball->GetPositionToWorld() - m_now.pos);
    } else if (const KXActor* pitcher = match.GetActorToPitcher()) {
        const Vec3 chest = pitcher->GetPosition(true) + Axis::Up * m_shot->looksAt.y;
        m_now.rotate = Info().LookTarget(m_now.rotate, chest - m_now.pos);
    }
}

// Keeps the batter between itself and the ball. The shot's place gives its height and its distance from him.
void CameraController::StandBehindBatter() {
    constexpr float OnTheBall = 0.5f;  // metres: nearer than this, the two give no direction
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    const auto ball = BallPoint();
    if (!batter || !ball) return;
    const Vec3 feet = batter->GetPosition(true).Flat(), fromBall = feet - ball->Flat();
    if (fromBall.Length() < OnTheBall) return;
    m_now.pos = feet + fromBall.Normalized() * Abs(m_shot->at.z) + Axis::Up * m_shot->at.y;
    m_now.rotate = Quat::Look(ball->Flat() + Axis::Up * m_shot->looksAt.y - m_now.pos);
}

// Slides within its limits as the ball crosses the field, without turning, and drifts home between plays.
void CameraController::SurveyPlay() {
    constexpr float FieldWidth = 140, FieldDepth = 100, HomeDepth = 10;  // metres
    constexpr float Comeback = 0.05f;                                    // of the way home, and least metres, a tick
    const auto ball = BallPoint();
    if (!ball || !Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay)) {
        m_now.pos = MoveTowards(m_now.pos, StartPos(), Comeback * std::max(Distance(m_now.pos, StartPos()), 1.0f));
        return;
    }
    const Vec3 low = Info().vMinLimitMove, high = Info().vMaxLimitMove;
    MoveToTarget({Mix(low.x, high.x, Clamp01(ball->x / FieldWidth + 0.5f)),
                  Mix(low.y, high.y, Clamp01(ball->z / FieldDepth)), Mix(low.z, high.z, Clamp01(ball->z / HomeDepth))},
                 0);
}
