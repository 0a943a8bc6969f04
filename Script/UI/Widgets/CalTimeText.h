#pragma once
// The countdown of a chest, with the gems that opening it at once would cost.
#include "engine/base/DateTime.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
}

class CalTimeText : public Control {
public:
    Ref<Label> label;
    FIELDS_AFTER(Control, label)

    // `onEnd` runs once, and may call Set again. Until then `onPrice` gets the price and the seconds left, each frame.
    void Set(DateTime end, Callback<> onEnd, Callback<int32_t, double> onPrice);
    void OnFrame() override;

private:
    DateTime m_end;
    Callback<> m_onEnd;
    Callback<int32_t, double> m_onPrice;
    bool m_endIsDue = false;
};
