#pragma once
// A layer of a screen: all that hangs below its object, down to the next panel, is drawn with it.
#include "Script/Game.h"
#include "engine/ui/Panel.h"

using UIPanel = engine::Panel;
