#include "Script/UI/InGame/Entrance/KXUI_StartGameClubInfo.h"

#include "Script/Match/Step/KXStep_Opening.h"

bool KXUI_StartGameClubInfo::IsWanted() const { return KXStep_StartGameClubInfo::ShowsClubs(); }

INGAME_UI(KXUI_StartGameClubInfo)
SAMPLE(
    "KXUI_StartGameClubInfo.accounts", [] { KXUIManager::Instance()->GetUI<KXUI_StartGameClubInfo>()->OpenSample(); },
    ScreenSample::Stage::Relay)
