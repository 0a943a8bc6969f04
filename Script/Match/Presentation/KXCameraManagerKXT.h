#pragma once
// Films the match: one camera at a time, as the steps of play choose it. It moves with the match's ticks and is drawn
// between the last two. Nothing in the match waits for it.
#include "Script/Framework/KXEvent.h"
#include "Script/Match/Presentation/CameraController.h"

// Trembles around a pose that itself stays as it is.
struct CameraShake {
    float shake = 0;  // seconds left
    float shakeAmount = 0.05f, decreaseFactor = 2;
    Vec3 vOffset;
    void Update(float fSeconds);
};

class KXCameraManagerKXT : public MonoSingleton<KXCameraManagerKXT> {
public:
    int Order() const override { return -8; }  // after the match, before its picture
    void OnInitialize() override;
    void OnTick() override;
    void OnFrame() override { m_cShake.Update(Time().Delta()); }

    void Initialize();
    void SetCamera(eCameraStep eStep, SceneObject* pTarget = nullptr, float fDelayTime = 0, Vec3 vPos = {});

    eCameraStep eCurrentCameraStep() const { return m_eCurrentCameraStep; }
    eCameraStep OldCameraStep() const { return m_eOldCameraStep; }

    // ---- what is drawn
    KXCameraInfo GetPose(float fTickPart) const;
    eMatchShot Shot() const { return m_cCameraController.Shot(); }
    int CutCount() const { return m_iCut; }

    // ---- the view that is on, or the one that waits
    bool IsStep(eCameraStep eStep) const { return View() == eStep; }
    bool IsHitterView() const;
    bool IsPitcherView() const;
    bool IsInplayReady() const { return IsInplayReadyForHitter() || IsInplayReadyForPitcher(); }
    bool IsInplayReadyForHitter() const;
    bool IsInplayReadyForPitcher() const;

    float ZoomTime() const { return m_fZoomTime; }
    void SetZoomTime(float fSeconds) { m_fZoomTime = Clamp(fSeconds, 1.0f, 5.0f); }
    eDefensePosition CatchDefender() const { return m_CatchDefender; }  // who will have the ball first
    void SetCatchDefender(eDefensePosition ePosition) { m_CatchDefender = ePosition; }
    void SetTraceRotate(float fAngle) { m_fTraceValue = fAngle >= 35 && fAngle <= 45 ? 2.0f : 0.0f; }
    float TraceValue() const { return m_fTraceValue; }  // metres that the eye on a hit stands aside

    void ShakeCurrentCamera(Tracked* pSender, const KXEventArgs* pArgs);  // for so many seconds
    KXEvent CameraEventShake;

    eCameraStep m_eChangeWaitStep = eCameraStep::None;
    bool PassCameraChange = false;  // switches are ignored

private:
    eCameraStep View() const {
        return m_eChangeWaitStep != eCameraStep::None ? m_eChangeWaitStep : m_eCurrentCameraStep;
    }
    eCameraStep GetStepToFilm() const;

    std::shared_ptr<const CameraShots> m_pShots;
    eCameraStep m_eOldCameraStep = eCameraStep::None, m_eCurrentCameraStep = eCameraStep::None;
    eCameraStep m_eFilmedStep = eCameraStep::None;
    bool m_bResetCamera = true;  // the next switch counts, whatever it is
    Ref<SceneObject> m_pTarget;
    Vec3 m_vPos;  // where the camera is to stand; zero: where its shot has it
    CameraController m_cCameraController;
    KXCameraInfo m_cBefore;  // a tick ago
    CameraShake m_cShake;
    int m_iCut = 0;
    int m_iHitTics = 0;  // since the ball was hit, while it flies
    float m_fZoomTime = 0, m_fTraceValue = 0;
    eDefensePosition m_CatchDefender = eDefensePosition::NONE;
};
