#include "Script/UI/Platform/TestAdvertSheet.h"

#include "Script/Platform/StandIns/TestAdvertSdk.h"
#include "Script/UI/Framework/ScreenSample.h"

Routine<> TestAdvertSheet::CountDown(float seconds) {
    for (float left = seconds; left > 0; left -= static_cast<float>(Time().UnscaledDelta())) {
        secondsLeft->SetText(Format("{0:F0}", std::ceil(left)));
        progress->SetValue(1 - left / seconds);
        co_await NextFrame();
    }
    OnClick_Yes();
}

DESCRIBE(TestAdvertSheet)
SCREEN(TestAdvertSheet, [](TestAdvertSheet& sheet) { sheet.Play(Platform::TestAdvertSdk::AdvertSeconds); })
