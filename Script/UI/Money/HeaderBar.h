#pragma once
// Base of the bars that stand in the header of other screens. A bar lies above the main screen and below the modeless
// ones, except those that keep room for it: their template holds a BarRoom.
#include "Script/UI/Framework/BaseUI.h"
#include "engine/ui/Control.h"

class BarRoom : public Control {
public:
    bool isHeader = true;  // false: the bar keeps the height that it has on the main screen
    FIELDS_AFTER(Control, isHeader)
};

class HeaderBar : public BaseUI {
public:
    FIELDS_AFTER(BaseUI)

    virtual void OnChangeMainUI() = 0;  // adapts the bar to the main screen that shows now

    void OnCreate() override;
    void Focus(bool isNew) override;

protected:
    static std::string MainScreenName();  // its class; empty without one
    static bool IsLocked();               // the main screen forbids the bars to open other screens
    static bool IsInHeader();             // of the main screen, or of a page that lies over it

private:
    void RiseAboveHost();
};
