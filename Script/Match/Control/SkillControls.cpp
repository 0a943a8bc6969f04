#include "Script/Match/Control/SkillControls.h"

#include "Script/Match/Control/KXCtrlPort.h"

SkillControls::SkillControls(KXCtrlPort& port) : m_port(port) {
    EventManager::Instance().AddHandler<OnChangeStepEvent>(Call<&SkillControls::OnChangeStep>(this));
}

void SkillControls::OnChangeStep(const OnChangeStepEvent& event) {
    using enum eGameStep;
    if (event.NextStep == EnterHitter || event.NextStep == ChangeHitter || event.NextStep == EndInning) {
        ActiveSkillButton(false);
        ManualJoystickActive(false);
    }
    if (event.NextStep == InPlayReady || event.NextStep == SelectBallType) return;
    m_port.Unbind({eCtrlOrder::GuessPitch});
    m_pitchGuessOpen = m_shiftOpen = false;
    m_balloon.reset();
    m_bouncing = ePitchType::None;
}

// ---- the skill button

void SkillControls::ActiveSkillButton(bool active) {
    m_bCanActivateSkillButton = active;
    m_bFixSkillButton = m_buttonEffect = false;
    m_port.Bind(eCtrlOrder::SkillButton, active ? Call<&SkillControls::OnSkillActive>(this) : KXCtrlPort::Handler());
}
void SkillControls::FixSkillActive() {
    m_bFixSkillButton = true;
    m_port.Unbind({eCtrlOrder::SkillButton});
}
void SkillControls::OnSkillActive(const CtrlOrder& order) { m_bSkillActive = order.IsOn(); }

// ---- the guess of the pitch

void SkillControls::OpenPitchGuess(Callback<> onGuess) {
    m_pitchGuessOpen = true;
    m_onGuess = std::move(onGuess);
    m_port.Bind(eCtrlOrder::GuessPitch, Call<&SkillControls::OnGuessPitch>(this));
}
void SkillControls::OnGuessPitch(const CtrlOrder& order) {
    ePitchType_Selected = order.As<ePitchType>();
    m_onGuess();
}

// ---- the shift

void SkillControls::OpenShift(Callback<> onChoice) {
    m_shiftOpen = true;
    m_onShift = std::move(onChoice);
}
void SkillControls::OnShiftChosen() const {
    if (m_shiftOpen) m_onShift();
}
