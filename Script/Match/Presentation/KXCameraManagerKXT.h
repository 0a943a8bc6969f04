#pragma once
// Which shot of the match is on. The steps of play choose it; whoever draws follows the shot and its target.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Match/Enums.h"
#include "Script/Match/Presentation/eCameraStep.h"

class KXCameraManagerKXT : public MonoSingleton<KXCameraManagerKXT> {
public:
    void Initialize();
    void SetCamera(eCameraStep eStep, SceneObject* pTarget = nullptr, float fDelayTime = 0, Vec3 vPos = {});

    eCameraStep eCurrentCameraStep() const { return m_eCurrentCameraStep; }
    eCameraStep OldCameraStep() const { return m_eOldCameraStep; }
    SceneObject* Target() const { return m_pTarget.Get(); }
    int GetShot() const { return m_iShot; }                      // counts the cuts

    // The view that is on, or the one that waits.
    bool IsStep(eCameraStep eStep) const { return View() == eStep; }
    bool IsHitterView() const;
    bool IsPitcherView() const;
    bool IsInplayReadyForHitter() const;
    bool IsInplayReadyForPitcher() const;

    float ZoomTime() const { return m_fZoomTime; }
    void SetZoomTime(float fSeconds) { m_fZoomTime = Clamp(fSeconds, 1.0f, 5.0f); }
    eDefensePosition CatchDefender() const { return m_CatchDefender; }  // who will have the ball first
    void SetCatchDefender(eDefensePosition ePosition) { m_CatchDefender = ePosition; }
    void SetTraceRotate(float fAngle) { m_fTraceRotate = fAngle; }      // the shot that follows a hit turns by it

    eCameraStep m_eChangeWaitStep = eCameraStep::None;
    bool PassCameraChange = false;                               // switches are ignored

private:
    eCameraStep View() const { return m_eChangeWaitStep != eCameraStep::None ? m_eChangeWaitStep : m_eCurrentCameraStep; }
    bool IsOneOf(std::initializer_list<eCameraStep> list) const { return std::find(list.begin(), list.end(), View()) != list.end(); }

    eCameraStep m_eOldCameraStep = eCameraStep::None, m_eCurrentCameraStep = eCameraStep::None;
    Ref<SceneObject> m_pTarget;
    int m_iShot = 0;
    float m_fZoomTime = 0, m_fTraceRotate = 0;
    eDefensePosition m_CatchDefender = eDefensePosition::NONE;
};
