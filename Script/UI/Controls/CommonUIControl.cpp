#include "Script/UI/Controls/CommonUIControl.h"

DESCRIBE(CommonUIControl)
