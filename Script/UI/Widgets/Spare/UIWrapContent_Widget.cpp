#include "Script/UI/Widgets/Spare/UIWrapContent_Widget.h"

DESCRIBE(UIWrapContent_Widget)
