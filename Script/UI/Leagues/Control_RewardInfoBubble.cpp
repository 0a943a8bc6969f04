#include "Script/UI/Leagues/Control_RewardInfoBubble.h"

#include "engine/ui/Panel.h"

DESCRIBE(Control_RewardInfoBubble)

void Control_RewardInfoBubble::SetDepth(int depth) { Object().Get<Panel>()->depth = depth; }
