#include "Script/UI/Controls/BoxCommomUIControl.h"

DESCRIBE(BoxCommomUIControl)
