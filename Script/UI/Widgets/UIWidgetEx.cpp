#include "Script/UI/Widgets/UIWidgetEx.h"

DESCRIBE(UIWidgetEx)
