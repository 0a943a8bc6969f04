#pragma once
// Base of the displays whose number counts up as a flock lands on their icon. When the latest flock has ended,
// Refresh_Immediate shows the true amount.
#include "Script/UI/Money/MoneyPlayerInfoControl.h"

enum class eSoundID : int32_t;
namespace engine {
class Label;
}

class CountingDisplay : public MoneyPlayerInfoControl {
public:
    Ref<Label> label_value;
    Ref<SceneObject> go_animTarget;  // the icon: flocks aim at it, and it pulses as they land
    FIELDS_AFTER(MoneyPlayerInfoControl, label_value, go_animTarget)

    bool IsPlaying() const;

    void OnDisable() override { Targets_Scale_Amend(); }

protected:
    struct CountSounds {
        eSoundID start, count;
    };
    // The flock starts at the display's start position. `onFinish` replaces that of a count-up that still runs.
    void PlayCountUp(int64_t cur, int64_t next, SO_MoveEffect flight, CountSounds sounds, Callback<> onFinish);
    // For Refresh_Immediate: stops all flocks, shows the text and runs the finish action.
    void Settle(const std::string& text);
    virtual int64_t RunningLimit() const { return INT64_MAX; }  // the most that shows before the count-up's end

private:
    void MoneyTextUp(float add);
    void MoneyTextUpEnd(MoneyController& ended);
    void Targets_Scale_Amend() const;  // back to 1, in case a pulse was cut short

    Callback<> OnFinish;
    double mAnimCurGoods = 0, m_countsTo = 0;  // the amount passing by, and the most that it may show
    eSoundID m_countSound{};
};
