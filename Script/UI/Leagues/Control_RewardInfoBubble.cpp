/*
 * Writes the depth of the object's Panel, which must be there.
 */
#include "Script/UI/Leagues/Control_RewardInfoBubble.h"

#include "engine/ui/Panel.h"

void Control_RewardInfoBubble::SetDepth(int depth) { Object().Get<Panel>()->depth = depth; }

DESCRIBE(Control_RewardInfoBubble)
