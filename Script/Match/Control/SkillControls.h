#pragma once
// The controls that special skills add for the user: what is offered just now, and what he has chosen. Skills open
// them, his orders come through the port, and panels only draw what stands here. Each control closes by itself when
// the steps are over in which it is of use.
#include "Script/Framework/Enums/Pitch.h"
#include "Script/Match/Step/StepEvents.h"

class KXCtrlPort;
struct CtrlOrder;

class SkillControls : public Tracked {
public:
    struct TextBalloon {  // what the pitcher's next knuckleball would gain
        std::string label, value;
        bool longSequence = false;  // it takes three pitches
    };

    explicit SkillControls(KXCtrlPort& port);

    // ---- the batter's skill button, which arms his next swing
    void ActiveSkillButton(bool active);  // shown and unlocked, or hidden
    void FixSkillActive();                // locks his choice for this pitch
    void OnActiveSkillButton(bool on) { m_bSkillActive = on; }
    void SetActiveSkillButtonEffect(bool active) { m_buttonEffect = active; }
    bool IsSkillButtonShown() const { return m_bCanActivateSkillButton; }
    bool IsSkillButtonFixed() const { return m_bFixSkillButton; }
    bool IsSkillButtonEffectShown() const { return m_buttonEffect; }
    bool IsSkillActivated() const { return m_bCanActivateSkillButton && m_bSkillActive; }

    // ---- the batter's guesses. His stick moves the guess area while it is manual.
    void ManualJoystickActive(bool active) { m_bJoystick = active; }
    bool IsJoystickManual() const { return m_bJoystick; }
    void OpenPitchGuess(Callback<> onGuess);
    void ClearPitchGuess() { ePitchType_Selected = ePitchType::None; }
    bool IsPitchGuessOpen() const { return m_pitchGuessOpen; }
    ePitchType GetPitchGuess() const { return ePitchType_Selected; }  // lasts from pitch to pitch

    // ---- the fielding side
    void OpenShift(Callback<> onChoice);
    bool IsShiftOpen() const { return m_shiftOpen; }
    void OnShiftChosen() const;  // the fielders' controller has taken the order
    void SetTextBalloon(TextBalloon balloon) { m_balloon = std::move(balloon); }
    const std::optional<TextBalloon>& GetTextBalloon() const { return m_balloon; }
    void PlayButtonBounceEffect(ePitchType type) { m_bouncing = type; }  // the catcher signs this pitch
    ePitchType GetBouncingButton() const { return m_bouncing; }

private:
    void OnChangeStep(const OnChangeStepEvent& event);
    void OnSkillActive(const CtrlOrder& order);
    void OnGuessPitch(const CtrlOrder& order);

    KXCtrlPort& m_port;
    bool m_bCanActivateSkillButton = false, m_bFixSkillButton = false, m_bSkillActive = false, m_buttonEffect = false;
    bool m_bJoystick = false, m_pitchGuessOpen = false, m_shiftOpen = false;
    ePitchType ePitchType_Selected = ePitchType::None, m_bouncing = ePitchType::None;
    Callback<> m_onGuess, m_onShift;
    std::optional<TextBalloon> m_balloon;
};
