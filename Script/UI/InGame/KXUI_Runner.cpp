/*
 * Wants the runner panel while the port takes the order to advance, somebody is on base and it is
 * no home run.
 */
#include "Script/UI/InGame/KXUI_Runner.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXJudge.h"
#include "Script/UI/InGame/KXUIRunnerControllerManager.h"

bool KXUI_Runner::IsWanted() const {
    return Port().IsOpen(eCtrlOrder::Advance) && Single::GameState()->IsRunner() && !Single::Judge()->m_bIsHomeRun;
}

INGAME_UI(KXUI_Runner)
