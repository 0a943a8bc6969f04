#pragma once
// Raises events for the presses and clicks of its button, and lets the button's colour show a switch.
#include "Script/Framework/KXEvent.h"
#include "engine/ui/Control.h"
#include "engine/ui/Touches.h"

struct EventBtnParam {
    bool bIsOn = false;  // pressed
    SceneObject* pObject = nullptr;
};

class KXUI_BtnMessage : public Control, public Touchable {
public:
    KXEvent<EventBtnParam> EventPress;
    KXEvent<SceneObject*> EventClick;  // with the button's object
    bool IsPress = false;
    FIELDS_AFTER(Control)

    void TouchPress(bool begins) override;
    void TouchClick() override;

    bool HasColor(Color color) const;
    void ToggleButton(bool isOn, Color on, Color off);
    bool ToggleButton(Color on, Color off);  // answers whether it is on now
};
