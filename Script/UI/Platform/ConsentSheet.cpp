#include "Script/UI/Platform/ConsentSheet.h"

#include "Script/UI/Framework/ScreenSample.h"

DESCRIBE(ConsentSheet)

SCREEN(ConsentSheet)
