/*
 * Hands Press to the back key manager while enabled and takes it back by its owner when disabled;
 * the object must carry a Button.
 */
#include "Script/UI/Kit/PressedByBackKey.h"

#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Button.h"

void PressedByBackKey::OnEnable() {
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&PressedByBackKey::Press>(this));
}
void PressedByBackKey::OnDisable() { BackKeyManager::Del_BackKeyActionOf(this); }
void PressedByBackKey::Press() { Object().Get<engine::Button>()->onClick.Run(); }

DESCRIBE(PressedByBackKey)
