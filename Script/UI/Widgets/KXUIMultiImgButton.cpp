#include "Script/UI/Widgets/KXUIMultiImgButton.h"

#include "engine/scene/Component.h"

void KXUIMultiImgButton::SetState(ButtonState state) {
    const bool takesTouches = state != ButtonState::Disabled;
    if (auto* box = Object().Get<TouchBox>()) box->SetEnabled(takesTouches);
    for (Button* button : Object().AllDown<Button>(true)) {
        if (&button->Object() != &Object()) button->SetEnabled(takesTouches);
        button->SetState(state);
    }
}
ButtonState KXUIMultiImgButton::GetState() const {
    const auto* button = Object().Get<Button>();
    return button ? button->State() : ButtonState::Disabled;
}

DESCRIBE(KXUIMultiImgButton)
