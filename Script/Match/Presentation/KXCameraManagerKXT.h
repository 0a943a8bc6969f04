#pragma once
// Films the match: one camera at a time, as the steps of play choose it. It moves with the match's ticks and is drawn
// between the last two. Nothing in the match waits for it.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MonoSingleton.h"
#include "Script/Match/Presentation/Camera/CameraController.h"

// A skill lets the batter read the pitch: the picture blurs for a moment.
struct OnRadialBlurEvent : GameEvent {};

// Trembles around a pose that itself stays as it is.
struct CameraShake {
    float shake = 0;  // seconds left
    float shakeAmount = 0.05f, decreaseFactor = 2;
    Vec3 vOffset;
    void Update(float seconds);
};

class KXCameraManagerKXT : public MonoSingleton<KXCameraManagerKXT> {
public:
    int Order() const override { return -8; }  // after the match, before its picture
    void OnInitialize() override;
    void OnTick() override;
    void OnFrame() override;

    void Initialize();
    void InActiveCurrentCamera();  // when the match is left: nothing films, and the listener goes back
    void ShiftListenerToCurrentCamera();
    // A position other than zero is where the shot starts, in place of its own.
    void SetCamera(eCameraStep step, SceneObject* target = nullptr, Vec3 pos = {});
    void ToggleCamera() { m_cCameraController.ToggleCamera(); }

    eCameraStep eCurrentCameraStep() const { return m_eCurrentCameraStep; }
    eCameraStep OldCameraStep() const { return m_eOldCameraStep; }

    // ---- the view of a simulated match. Poses are set, saved and loaded only while SimulationView is the step.
    void ChangeCamera(int id);  // a row of the table of view points; it also holds for the next time
    void SaveCameraInfo() const;
    void LoadCameraInfo();  // a stored text that is damaged changes nothing
    void SetStopTrace(bool stops) { m_cCameraController.SetStopTrace(stops); }

    // ---- what is drawn
    KXCameraInfo GetPose(float tickPart) const;
    eMatchShot Shot() const { return m_cCameraController.Shot(); }
    int CutCount() const { return m_cCameraController.CutCount(); }
    static constexpr float LastSteps = 3;  // metres from home: there the film of the winning run begins
    bool FilmsWinningRun() const { return Shot() == eMatchShot::WinningRun; }
    bool WaitsAtBase() const { return m_cCameraController.WaitsAtBase(); }  // a close play is about to be decided
    void SetBlur(bool blurred) { m_blurred = blurred; }                     // behind a panel, until the next switch
    bool IsBlurred() const { return m_blurred; }

    // ---- the cross-fade: the view of another camera lies over the picture and fades away
    struct Fade {
        KXCameraInfo pose;
        float left = 0, seconds = 0;
    };
    void FadeCamera(const KXCameraInfo& before, float seconds);  // nothing while another fade runs
    void ForceSkipFade() { m_fade.left = 0; }
    const Fade* RunningFade() const { return m_fade.left > 0 ? &m_fade : nullptr; }

    // ---- mini views: a second camera in a small picture, one at a time
    void SetOnOffMiniCamera(bool on, eSmallCameraStep step);
    void ChangeMiniCamera(eSmallCameraStep step, bool on);  // nothing while mini views are disabled
    void ResetCamera(eSmallCameraStep step);                // starts its shot anew
    void AllCloseMiniViewCamera() { m_miniStep.reset(); }
    std::optional<KXCameraInfo> GetMiniPose(float tickPart) const;  // none while no mini view is open

    // ---- the view that is on, or the one that waits
    bool IsStep(eCameraStep step) const { return View() == step; }
    bool IsHitterView() const;
    bool IsInplayReady() const { return IsInplayReadyForHitter() || IsInplayReadyForPitcher(); }
    bool IsInplayReadyForHitter() const;
    bool IsInplayReadyForPitcher() const;

    float ZoomTime() const { return m_fZoomTime; }
    void SetZoomTime(float seconds) { m_fZoomTime = Clamp(seconds, 1.0f, 5.0f); }
    eDefensePosition CatchDefender() const { return m_CatchDefender; }  // who will have the ball first
    void SetCatchDefender(eDefensePosition position) { m_CatchDefender = position; }
    void SetTraceRotate(float angle) { m_fTraceValue = angle >= 35 && angle <= 45 ? 2.0f : 0.0f; }
    float TraceValue() const { return m_fTraceValue; }  // metres that the eye on a hit stands aside
    int RestTics() const { return m_iRestTics; }        // since a hit was played out; 0 while it is on

    void ShakeCurrentCamera(float seconds);
    KXEvent<float> CameraEventShake;  // with the seconds

    eCameraStep m_eChangeWaitStep = eCameraStep::None;
    bool PassCameraChange = false;  // switches are ignored

private:
    eCameraStep View() const {
        return m_eChangeWaitStep != eCameraStep::None ? m_eChangeWaitStep : m_eCurrentCameraStep;
    }
    eCameraStep GetStepToFilm() const;
    bool IsWinningRunOn() const;
    bool IsPlayAtRest() const;
    bool IsBatterOnBase() const;
    void FilmStep();
    void OnPress(SceneObject* object, bool isPressed);
    void SetSimulationPose(const KXCameraInfo& pose);

    std::shared_ptr<const CameraShots> m_pShots;
    eCameraStep m_eOldCameraStep = eCameraStep::None, m_eCurrentCameraStep = eCameraStep::None;
    eCameraStep m_eFilmedStep = eCameraStep::None;  // what GetStepToFilm has made of the current one
    bool m_bWinningRun = false;                     // is filmed in place of the step
    bool m_bResetCamera = true;                     // the next switch counts, whatever it is
    CameraController::Start m_start;                // of the current step's shot
    CameraController m_cCameraController, m_miniController;
    std::optional<eSmallCameraStep> m_miniStep;  // that is open
    bool m_bMiniVIewCamear = false;              // mini views may open
    bool m_bSimulHitPlay = true;                 // this camera films a simulated hit, and no mini view does
    bool m_blurred = false, m_carriesListener = false;
    CameraShake m_cShake;
    Fade m_fade;
    int m_iSimulViewIndex = 1;
    int m_iHitTics = 0;  // since the ball was hit, until the play is over
    float m_fZoomTime = 0, m_fTraceValue = 0;
    eDefensePosition m_CatchDefender = eDefensePosition::NONE;
    int m_iRestTics = 0;

public:
    // Not called by the game itself.
    void ToggleBlur() { m_blurred = !m_blurred; }
    void SetSimulHitsPlay(bool on) { m_bSimulHitPlay = on; }
    bool IsPitcherView() const;
};

extern template class MonoSingleton<KXCameraManagerKXT>;
