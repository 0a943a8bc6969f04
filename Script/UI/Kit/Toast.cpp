/*
 * Fits the pill to its message and times how long a toast stays.
 */
#include "Script/UI/Kit/Toast.h"

#include "engine/render/Theme.h"
#include "engine/ui/Label.h"

void Toast::Set(std::string_view message, std::optional<Color> ground) {
    constexpr int PaddingAcross = 64, PaddingDown = 36;
    // Comes first, since the pill's size is read from the label: a text of 200 by 40 gives 264 by
    // 76.
    text->SetText(message);
    auto& pill = *Object().Get<Widget>();
    pill.color = ground.value_or(ColorOf("Ink"));
    pill.SetSize(text->Width() + PaddingAcross, text->Height() + PaddingDown);
}

Routine<> Toast::WaitOut(Callback<> done) {
    for (float passed = 0; passed < TimeOf("Toast"); passed += Time().UnscaledDelta()) co_await NextFrame();
    done();
}

DESCRIBE(Toast)
