#include "Script/UI/Widgets/Spare/UIWidgetEx.h"

DESCRIBE(UIWidgetEx)
