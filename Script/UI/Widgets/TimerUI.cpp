#include "Script/UI/Widgets/TimerUI.h"

#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/ServerTime.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

void TimerUI::Show(bool bFinished) const {
    for (const auto& pObject : Finish_Active)
        if (pObject) pObject->SetActive(bFinished);
    for (const auto& pObject : Finish_Hide)
        if (pObject) pObject->SetActive(!bFinished);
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
        const std::string text = twoUnits ? KXUtil::GetTimeSpanTwo(left) : KXUtil::GetTimeSpanThree(left);
        // Digits hold their places while seconds run. Elsewhere the cells would only part a 1 from its neighbours.
        constexpr float Cell = 0.6f;
        Label_Time->digitWidth = text.ends_with('s') ? Cell : 0;
        Label_Time->SetText(text);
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
