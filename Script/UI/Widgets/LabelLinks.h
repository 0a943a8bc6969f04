#pragma once
// Opens the links of the label on its object. The game has no browser of its own, so the links that are meant for
// one open outside it too. Only https addresses open.
#include "engine/ui/Control.h"

class LabelLinks : public Control {
public:
    FIELDS_AFTER(Control)

    static bool Open(std::string_view target);  // false: it is no address that may be opened
    void OnCreate() override;
};
