#include "Script/UI/InGame/Hud/KXUI_Skip.h"

#include "Script/Match/Peer/PanelFacts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"

bool KXUI_Skip::IsWanted() const { return Port().IsOpen(eCtrlOrder::Skip) && !Facts().pEndGame; }
void KXUI_Skip::OnUIEventSkip() { Port().Skip(); }

INGAME_UI(KXUI_Skip)
