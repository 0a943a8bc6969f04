/*
 * Turns presses on the pitch buttons into orders to the port: a press starts a pitch, letting go
 * releases it. The port may refuse a release for the moment; m_bReleased then remembers it, and
 * OnFrame offers it again until it is taken. The buttons get their handlers each time the panel is
 * enabled.
 */
#include "Script/UI/InGame/KXUIPitcherControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/KXUICheckBaseManager.h"
#include "Script/UI/InGame/KXUIJoystickController.h"
#include "Script/UI/InGame/KXUIPitchGaugeCircleSpeedManager.h"
#include "Script/UI/InGame/KXUISelectPitchTypeManager.h"
#include "engine/scene/Component.h"

using enum eGameStep;

// From the choice until the ball is at the plate; the aim stays to be seen that long.
std::optional<bool> KXUIPitcherControllerManager::IsWanted() const {
    return !Single::Engine()->IsAttackToUser() && IsStep(GameSteps::Pitch);
}
void KXUIPitcherControllerManager::OnEnable() {
    // A release still waiting from the last time the panel was shown must not throw the next
    // pitch.
    m_bReleased = false;
    if (m_pSelPitchType)
        m_pSelPitchType->SetPitchButtons(::Call<&KXUIPitcherControllerManager::OnEventToPressPitch>(this),
                                         ::Call<&KXUIPitcherControllerManager::OnEventReleasePitch>(this));
}
void KXUIPitcherControllerManager::OnFrame() {
    if (m_pThumbs) m_pThumbs->SetActive(!IsStep({Pitching}));
    constexpr int Learned = 4;  // pitches
    // m_iPitches counts only pitches the port took, so refused presses don't use up the hints.
    // They go after the fourth.
    for (const auto& pHint : m_arrHint)
        if (pHint) pHint->SetActive(m_iPitches < Learned && Port().IsOpen(eCtrlOrder::PitchType));
    // The port is asked again only while a release waits; once it accepts, the asking stops.
    if (m_bReleased && Port().Release()) m_bReleased = false;
}

void KXUIPitcherControllerManager::OnEventToPressPitch(ePitchType eType) {
    // A refused pitch changes nothing here: m_bHeld isn't set, so letting go of that button
    // releases nothing.
    if (!Port().Pitch(eType)) return;
    m_pSelPitchType->SelectPitchType(eType);
    m_bReleased = false;
    m_bHeld = true;
    ++m_iPitches;
}
void KXUIPitcherControllerManager::OnEventReleasePitch() {
    // The exchange lets one press give one release at most. If the port refuses it, it is left for
    // OnFrame.
    if (std::exchange(m_bHeld, false)) m_bReleased = !Port().Release();
}

INGAME_UI(KXUIPitcherControllerManager)
