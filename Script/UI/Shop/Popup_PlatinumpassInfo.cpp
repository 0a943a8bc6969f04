#include "Script/UI/Shop/Popup_PlatinumpassInfo.h"

#include "Script/UI/Framework/ScreenSample.h"

DESCRIBE(Popup_PlatinumpassInfo)

void Popup_PlatinumpassInfo::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GoldenPassIcon_Icon->Set();
}

SCREEN(Popup_PlatinumpassInfo)
