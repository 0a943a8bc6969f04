#include "Script/UI/Notices/NoticePopup.h"

#include "Script/UI/Framework/ScreenSample.h"

DESCRIBE(NoticePopup)
SCREEN(NoticePopup)
