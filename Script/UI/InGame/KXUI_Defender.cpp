#include "Script/UI/InGame/KXUI_Defender.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/UI/InGame/KXUIDefenderControllerManager.h"

// In a pick-off it shows only once a runner makes for the next base.
bool KXUI_Defender::IsWanted() const {
    if (!Port().IsOpen(eCtrlOrder::Throw) || Port().IsOpen(eCtrlOrder::ThrowGauge)) return false;
    if (!IsStep({eGameStep::CheckPlay}) || Object().ActiveSelf()) return true;
    bool bRunsOn = false;
    KXUtil::ForEachToRunner(
        [&](const KXActionHitter* pRunner) { bRunsOn |= pRunner->IsStateToRunning() && pRunner->IsFrontRun(); });
    return bRunsOn;
}

INGAME_UI(KXUI_Defender)
