#pragma once
// A layer of a screen: all that hangs below its object, down to the next panel, is drawn with it.
#include "Script/Game.h"

class UIPanel : public Component {
public:
    int depth = 0;  // lowest first
    FIELDS(depth)
};
