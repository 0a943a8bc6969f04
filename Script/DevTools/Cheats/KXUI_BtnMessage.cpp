#include "Script/DevTools/Cheats/KXUI_BtnMessage.h"

#include "engine/ui/Button.h"
#include "engine/ui/Widget.h"

void KXUI_BtnMessage::TouchPress(bool begins) {
    IsPress = begins;
    EventPress.CallBack({begins, &Object()});
}

void KXUI_BtnMessage::TouchClick() { EventClick.CallBack(&Object()); }

bool KXUI_BtnMessage::HasColor(Color color) const {
    const Button* button = Object().Get<Button>();
    return button && button->normal.color == color;
}

void KXUI_BtnMessage::ToggleButton(bool isOn, Color on, Color off) {
    Button* button = Object().Get<Button>();
    if (!button) return;
    button->normal.color = isOn ? on : off;
    if (auto* widget = button->target->Get<Widget>()) widget->color = *button->normal.color;
}

bool KXUI_BtnMessage::ToggleButton(Color on, Color off) {
    ToggleButton(!HasColor(on), on, off);
    return HasColor(on);
}

DESCRIBE(KXUI_BtnMessage)
