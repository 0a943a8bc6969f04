#include "Script/UI/Widgets/KXUIMultiImgButton.h"

#include "engine/scene/Component.h"

void KXUIMultiImgButton::SetState(ButtonState eState) {
    const bool bTouched = eState != ButtonState::Disabled;
    if (auto* pBox = Object().Get<TouchBox>()) pBox->SetEnabled(bTouched);
    for (Button* pButton : Object().AllDown<Button>(true)) {
        if (&pButton->Object() != &Object()) pButton->SetEnabled(bTouched);
        pButton->SetState(eState);
    }
}
ButtonState KXUIMultiImgButton::GetState() const {
    const auto* pButton = Object().Get<Button>();
    return pButton ? pButton->State() : ButtonState::Disabled;
}

DESCRIBE(KXUIMultiImgButton)
