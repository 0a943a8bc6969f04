#include "Script/UI/InGame/Fielding/KXUI_Defender.h"

#include "Script/UI/InGame/Fielding/KXUIDefenderControllerManager.h"

// In a pick-off it shows only once a runner makes for the next base.
bool KXUI_Defender::IsWanted() const {
    if (!Port().IsOpen(eCtrlOrder::Throw) || Port().IsOpen(eCtrlOrder::ThrowGauge)) return false;
    return !IsStep({eGameStep::CheckPlay}) || Object().ActiveSelf() ||
           KXUIDefenderControllerManager::IsAnybodyAdvancing();
}

INGAME_UI(KXUI_Defender)
