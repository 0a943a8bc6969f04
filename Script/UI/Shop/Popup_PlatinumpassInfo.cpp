#include "Script/UI/Shop/Popup_PlatinumpassInfo.h"

#include "Script/UI/Framework/ScreenSample.h"

void Popup_PlatinumpassInfo::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GoldenPassIcon_Icon->Set();
}

DESCRIBE(Popup_PlatinumpassInfo)
SCREEN(Popup_PlatinumpassInfo)
