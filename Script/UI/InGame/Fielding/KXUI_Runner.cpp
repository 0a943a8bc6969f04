#include "Script/UI/InGame/Fielding/KXUI_Runner.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerControllerManager.h"

bool KXUI_Runner::IsWanted() const {
    return Port().IsOpen(eCtrlOrder::Advance) && Single::GameState()->IsRunner() && !Single::Judge()->m_bIsHomeRun;
}

INGAME_UI(KXUI_Runner)
