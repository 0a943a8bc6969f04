#include "Script/UI/InGame/Entrance/KXUI_StartGameClubInfo.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Step/KXStep_Opening.h"

bool KXUI_StartGameClubInfo::IsWanted() const { return KXStep_StartGameClubInfo::ShowsClubs(); }

INGAME_UI(KXUI_StartGameClubInfo)
SAMPLE(
    "KXUI_StartGameClubInfo.accounts",
    [] {
        auto* pIntro = KXUIManager::Instance()->GetUI<KXUI_StartGameClubInfo>();
        pIntro->OpenSample();
        pIntro->Present(false);  // it fills its cards when it is shown again
        Single::GameInfo()->m_eGameMode = PacketData::eGameMode::PvP;
    },
    ScreenSample::Stage::Match)
