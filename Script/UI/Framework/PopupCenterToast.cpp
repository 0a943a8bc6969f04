#include "Script/UI/Framework/PopupCenterToast.h"

#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/Toast.h"

void PopupCenterToast::Set(std::string_view text) {
    toast->Set(text);
    StopRoutines();
    Start(Toast::WaitOut(Call<&PopupCenterToast::Hide>(this)));
}

DESCRIBE(PopupCenterToast)
SCREEN(PopupCenterToast, [](PopupCenterToast& screen) { screen.Set("The link has been copied."); })
