#include "Script/UI/Widgets/TimerUI.h"

#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/ServerTime.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

void WriteTimeLeft(Label& label, std::string_view time) {
    constexpr float Cell = 0.6f;
    label.digitWidth = time.ends_with('s') ? Cell : 0;
    label.SetText(time);
}

void TimerUI::Show(bool finished) const {
    for (const auto& object : Finish_Active)
        if (object) object->SetActive(finished);
    for (const auto& object : Finish_Hide)
        if (object) object->SetActive(!finished);
}
bool TimerUI::Play(DateTime dateTime, Callback<> onFinish) {
    Show(false);
    OnFinish = std::move(onFinish);
    TargetTime = dateTime;
    SetEnabled(true);
    if (TargetTime > ServerTime()) return true;
    Finish();
    return false;
}
void TimerUI::OnFrame() {
    if (endsUnseen && TargetTime <= ServerTime()) return Finish();
    if (!Label_Time || !Label_Time->Visible()) return;
    if (TargetTime > ServerTime()) {
        const TimeSpan left = TargetTime - ServerTime();
        WriteTimeLeft(*Label_Time, twoUnits ? KXUtil::GetTimeSpanTwo(left) : KXUtil::GetTimeSpanThree(left));
        SetLookIfAny(Object(), left < TimeSpan::Hours(1) ? "LastHour" : "Normal");
    } else {
        Finish();
    }
}
void TimerUI::Finish() {
    SetEnabled(false);
    const Callback<> onFinish = OnFinish;  // it may start the next countdown
    if (Label_Time) Label_Time->SetText("");
    SetLookIfAny(Object(), "Normal");
    Show(true);
    if (onFinish) onFinish();
}

DESCRIBE(TimerUI)
