#pragma once
#include "Script/Match/Control/KXCtrlPort.h"

// The control of the match's panels that gives this order, for a tutorial to point at; for a throw, that of the base.
// None when its panel isn't open.
const SceneObject* TaughtControl(eCtrlOrder order, eBASE base = eBASE::BASE_1);
