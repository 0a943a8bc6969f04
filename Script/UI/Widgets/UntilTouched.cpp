#include "Script/UI/Widgets/UntilTouched.h"

#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Touches.h"

bool UntilTouched::Open() {
    if (std::exchange(m_closedByOpener, false)) return false;
    const Touch* touch = TheTouches().Current();
    m_opener = touch ? touch->pressed : nullptr;
    Object().SetActive(true);
    return true;
}
void UntilTouched::Close() { Object().SetActive(false); }

// It also listens while it is hidden, since the click that would open it again comes after the press that closed it.
void UntilTouched::OnCreate() {
    TheTouches().onPress.Add(Call<&UntilTouched::OnPress>(this));
    TheTouches().onKey.Add(Call<&UntilTouched::Close>(this));
}
void UntilTouched::OnPress(SceneObject* pressed, bool begins) {
    if (!begins) return;
    m_closedByOpener = Object().ActiveInTree() && pressed && m_opener == pressed;
    Close();
}

// Without this the back key would leave the screen behind it too.
void UntilTouched::OnEnable() { BackKeyManager::Instance()->Add_BackKeyAction(Call<&UntilTouched::Close>(this)); }
void UntilTouched::OnDisable() { BackKeyManager::Del_BackKeyActionOf(this); }

DESCRIBE(UntilTouched)
