#include "Script/UI/Widgets/UIWrapContent_Widget.h"

DESCRIBE(UIWrapContent_Widget)
