#include "Script/UI/Shop/GrowthFundOpen.h"

#include "Script/UI/Framework/ScreenSample.h"

Routine<> GrowthFundOpen::Set_Coroutine() {
    Start(CloseLater());
    return WaitClose();
}

Routine<> GrowthFundOpen::CloseLater() {
    constexpr double ShownSeconds = 2.5;
    co_await Seconds(ShownSeconds);
    Hide();
}

DESCRIBE(GrowthFundOpen)
SCREEN(GrowthFundOpen)
