#include "Script/UI/Notices/PopupGetBetterAds.h"

#include "Script/UI/Framework/ScreenSample.h"

DESCRIBE(PopupGetBetterAds)
SCREEN(PopupGetBetterAds)
