#pragma once
// An invisible widget whose `stretch` is measured from the screen's side margins: 24, on a wide screen 64, and clear of
// the device's cut-outs. Its parent must fill the screen's width.
#include "engine/ui/Widget.h"

class SafeArea : public engine::Widget {
public:
    FIELDS_AFTER(engine::Widget)

protected:
    engine::Rect Room() const override;
};
