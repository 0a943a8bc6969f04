#pragma once
// Makes its object survive scene loads.
#include "engine/ui/Control.h"

class DontDestroyController : public Control {
public:
    FIELDS_AFTER(Control)

    void OnCreate() override;
};
