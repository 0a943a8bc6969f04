#pragma once
// Moves the eye on the match, a tick at a time, in the way of the shot that it was started with. Another shot is a cut;
// within one it follows softly. It reads the match and changes nothing in it.
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Presentation/CameraShots.h"

class KXBall;

struct KXCameraInfo {
    Vec3 pos;
    Quat rotate;
    float FOV = 60;  // vertical, degrees
};

struct FlyCatch {
    Vec3 vPos;  // on the ground
    float fSeconds = 0;
};

class CameraController {
public:
    void StartDirection(const CameraShot& shot, bool bLeftHanded, SceneObject* pTarget);
    void FrameMove();
    void SetPosition(Vec3 vPos) { m_cNow.pos = vPos; }

    eMatchShot Shot() const { return m_cShot.eShot; }
    bool IsLeftHanded() const { return m_bLeftHanded; }
    const KXCameraInfo& Pose() const { return m_cNow; }
    // Where a fly to the outfield will be caught; none when nobody gets there.
    static std::optional<FlyCatch> GetFlyCatch();

private:
    using Move = void (CameraController::*)();
    static const Move Moves[];

    void Stand();
    void FollowTarget();
    void FollowBall();
    void WaitForCatch();
    void WatchHomeRun();
    void LookUpToBall();
    void WatchBase();
    void OrbitBase();

    float Since() const;  // seconds of the shot
    Vec3 Sided(Vec3 v) const { return {m_cShot.bMirrors && m_bLeftHanded ? -v.x : v.x, v.y, v.z}; }
    Vec3 TargetPos() const;
    // So that so many metres fill the picture's height at the point.
    void Follow(Vec3 vPoint, float fMetres);
    void LeaveTo(eCameraStep eStep) const;
    static eCameraStep GetBaseViewToChange();
    static bool IsCloseRace(eBASE eBase, eBASE eBefore, KXBall& ball);

    CameraShot m_cShot;
    KXCameraInfo m_cNow;
    Ref<SceneObject> m_pTarget;
    int m_iTics = 0;      // of the shot
    int m_iHeldTics = 0;  // that somebody has held the ball
    bool m_bLeftHanded = false, m_bCaught = false;
    Vec3 m_vPoint, m_vSpeed;  // what it looks at, and how that moves
    float m_fMetres = 0;      // 0: it hasn't looked at anything
    float m_fAccAngle = 0;    // degrees round the base
    int m_iEndTics = 0;       // since it went round
    Vec3 m_vCatchPos;
};
