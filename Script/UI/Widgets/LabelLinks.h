#pragma once
// Opens the links of the label on its object. A path such as "/refunds" is a page of the game's own. Of the others only
// https addresses open, all of them outside: the game has no browser.
#include "engine/ui/Control.h"

class LabelLinks : public Control {
public:
    FIELDS_AFTER(Control)

    static bool Open(std::string_view target);  // false: it is no address that may be opened
    void OnCreate() override;
};
