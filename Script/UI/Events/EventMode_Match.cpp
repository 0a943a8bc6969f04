#include "Script/UI/Events/EventMode_Match.h"

#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

DESCRIBE(EventMode_Match)
