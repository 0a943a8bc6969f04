#pragma once
// Moves one camera, a tick at a time, in the way of the shot that it was started with. Starting a shot is a cut; within
// a shot the camera follows smoothly. It reads the match and changes nothing in it.
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Presentation/Camera/CameraShots.h"
#include "Script/Match/Presentation/Camera/KXUserCameraController.h"

class Framing;
class KXActor;
class KXBall;

class CameraController {
public:
    struct Start {
        bool leftHanded = false;  // the batter
        Ref<SceneObject> target{};
        std::optional<Vec3> position{};  // in place of the shot's own
    };
    struct FlyCatch {
        Vec3 at;  // on the ground
        float seconds = 0;
    };

    void StartDirection(const CameraShot& shot, const Start& start);
    void FrameMove();
    void ToggleCamera();                                     // to the shot's other pose, when it has one
    void SetPose(const KXCameraInfo& pose);                  // a cut; the user's camera goes on from there
    void Touch(std::span<const Vec2> fingers);               // once a frame; moves the user's camera
    void SetStopTrace(bool stops) { bIsStopTrace = stops; }  // the user's camera comes back from following the ball

    eMatchShot Shot() const { return m_shot ? m_shot->kind : eMatchShot::Path; }
    bool IsLeftHanded() const { return m_start.leftHanded; }
    bool WaitsAtBase() const { return Shot() == eMatchShot::Base && m_fAccAngle == 0; }
    int CutCount() const { return m_cuts; }
    bool HasLasted() const { return Since() > LeastShot; }  // long enough for another cut
    KXCameraInfo GetPose(float tickPart) const;             // between the last two ticks
    // The step to which the shot wants to hand over, once; mostly None.
    eCameraStep TakeRequest() { return std::exchange(m_request, eCameraStep::None); }

    static const KXActor* GetFielder();  // who holds the ball in play, or will have it first
    static const KXActor* GetWinner();   // of a finished match: the last pitcher or the last batter
    // Where a fly to the outfield will be caught; none when nobody gets there.
    static std::optional<FlyCatch> GetFlyCatch();

private:
    static constexpr float WidestFOV = 46;    // degrees
    static constexpr float LeastShot = 0.5f;  // seconds

    void Move();
    float Since() const { return static_cast<float>(m_ticks) * Clock::TickLength; }
    Vec3 Sided(Vec3 v) const { return {m_shot->mirrors && m_start.leftHanded ? -v.x : v.x, v.y, v.z}; }
    Vec3 StartPos() const { return m_start.position.value_or(Sided(m_shot->at)); }
    Vec3 TargetPos() const;
    float ZoomedFOV() const;
    void Aim(Vec3 direction, float degrees);  // with the shot's lag
    void Frame(const Framing& framing, float narrowest, float widest = WidestFOV);

    void TravelPath();
    void FollowPerson();
    void Chase();
    void DriftWithBall();

    // ---- CameraController_Trace.cpp
    const CameraInfo& Info() const;
    void MoveToTarget(Vec3 target, float speed);
    void FollowFlight();
    void LookAsBatter();
    void StandBehindBatter();
    void SurveyPlay();
    void BackOffFromThrow(KXBall& ball);

    // ---- CameraController_Play.cpp
    void LookUpToBall();
    void FollowBall();
    void FrameThrow(KXBall& ball);
    void FrameBattedBall(KXBall& ball);
    // The first of a fielder's two shots: the other one has itself as its next.
    bool IsOverShoulder() const { return m_shot->then != m_shot->name; }
    Vec3 PlaceByFielder(Vec3 man, float side) const;
    float SideOfFielder() const;
    const CameraShot* GetNextFielderShot(Vec3 man, Vec3 place, KXBall& ball) const;
    void FollowFielder();
    bool IsCutNear(KXBall& ball) const;
    void FollowFoul();
    void WatchHomeRun();
    void WatchBase();
    void OrbitBase();
    void ShowBatter();
    float HitZoom() const;
    static bool IsOutfieldShotDue(KXBall& ball);

    const CameraShot* m_shot = nullptr;
    Start m_start;
    KXCameraInfo m_now, m_before;
    std::optional<KXUserCameraController> m_user;
    Vec3 m_drift;  // of the user's camera, from where he has put it
    bool bIsStopTrace = false;
    eCameraStep m_request = eCameraStep::None;
    int m_cuts = 0;
    int m_ticks = 0;         // since the shot began
    int m_endTicks = 0;      // since the shot's event was over
    bool m_caught = false;   // at the base that this shot shows
    bool m_aimed = false;    // false: the next aim is taken at once
    Vec3 m_aim, m_aimSpeed;  // a direction, and its change a second
    Vec3 m_awayFromBall;     // from the man who plays it: a direction over the ground
    float m_side = -1;       // of that direction on which the camera stands: 1 is the right
    Vec3 m_catchPos;         // where the ball comes down
    Vec3 m_arcTop;           // of a home run, as the camera sees it
    float m_fZoomAcceleration = 0;
    float m_fAccAngle = 0;  // degrees round the base
};
