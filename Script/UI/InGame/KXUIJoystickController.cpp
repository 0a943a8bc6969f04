/*
 * Turns drags on the joystick into moves of the pitch through the port, and shows the walk button
 * only while the port takes that order. The touch handler is added once, in OnStart; without a
 * joystick there are simply no drags.
 */
#include "Script/UI/InGame/KXUIJoystickController.h"

#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/scene/Component.h"

DESCRIBE(KXUIJoystickController)

void KXUIJoystickController::OnStart() {
    if (m_cUIJoystick) m_cUIJoystick->eventTouch.Add(::Call<&KXUIJoystickController::OnEventTouch>(this));
}
void KXUIJoystickController::OnFrame() {
    if (m_pButtonIntentionFourBall) m_pButtonIntentionFourBall->SetActive(IngameUI::Port().IsOpen(eCtrlOrder::Walk));
}
void KXUIJoystickController::OnEventTouch(Tracked*, const KXEventArgs* pArgs) {
    IngameUI::Port().DragPitch(KXEventKXT::GetArgs<Vec2>(pArgs));
}
void KXUIJoystickController::OnUIEventToIntentionFourBall() { IngameUI::Port().Walk(); }
