#include "Script/UI/InGame/Pitching/KXUIJoystickController.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/scene/Component.h"
#include "engine/ui/DrawShift.h"

void KXUIJoystickController::OnStart() {
    if (m_cUIJoystick) m_cUIJoystick->eventTouch.Add(::Call<&KXUIJoystickController::OnEventTouch>(this));
    constexpr int LastTierWithStick = 2;  // from then on the stick works unseen
    if (auto* look = m_cUIJoystick ? m_cUIJoystick->Object().Get<DrawShift>() : nullptr)
        look->opacity = Single::StrikeZone()->IsTierUnder(LastTierWithStick) ? 1 : 0.01f;
}
void KXUIJoystickController::OnFrame() {
    if (Single::Engine()->IsPausedByMenu()) return;
    if (m_cUIJoystick) m_cUIJoystick->Object().SetActive(IngameUI::Port().IsOpen(eCtrlOrder::PitchPoint));
    if (m_pButtonIntentionFourBall)
        m_pButtonIntentionFourBall->SetActive(IngameUI::Port().IsOpen(eCtrlOrder::Walk) &&
                                              !Single::GameStep()->IsPvPStep());
}
void KXUIJoystickController::OnEventTouch(Vec2 drag) {
    IngameUI::Port().DragPitch(drag * Single::HardValue()->f_SpeedToPitchingPointUI);
}
void KXUIJoystickController::OnUIEventToIntentionFourBall() { IngameUI::Port().Walk(); }

DESCRIBE(KXUIJoystickController)
