#pragma once
// Counts down to a time of the server's clock. It pauses while its object is hidden, and catches up when it is shown.
#include "engine/base/DateTime.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
}

class TimerUI : public engine::Control {
public:
    Ref<engine::Label> Label_Time;
    std::vector<Ref<SceneObject>> Finish_Active, Finish_Hide;  // shown, hidden at its end
    engine::DateTime TargetTime;
    Callback<> OnFinish;
    bool endsUnseen = false;  // it also ends while its label can't be seen, as when it is scrolled out of view
    bool twoUnits = false;    // "02d 04h" in place of "02d 04h 10m", for a narrow place
    FIELDS_AFTER(engine::Control, Label_Time, Finish_Active, Finish_Hide, endsUnseen, twoUnits)

    bool Play(engine::DateTime dateTime, Callback<> onFinish = {});  // false: it has passed already
    void Stop() { SetEnabled(false); }
    void OnFrame() override;

private:
    void Finish();
    void Show(bool finished) const;
};

// For countdowns of other classes. The digits hold their places while seconds run; elsewhere cells would only part a 1
// from its neighbours.
void WriteTimeLeft(engine::Label& label, std::string_view time);
