#pragma once
// The trap marker on a pitch button. It has one look while the batter may be waiting for this pitch, and another once
// it is certain.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class Fx_SuviPitchButton : public engine::Control {
public:
    void SetUndefined(bool undefined);

    Ref<SceneObject> on, off;  // undefined, certain
    FIELDS_AFTER(engine::Control, on, off)
};
