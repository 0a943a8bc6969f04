#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/KXUIManager.h"

// The relay's manager resumes the game session first, and fetches the ranked lobby where that is needed.
void KXUIManager::OnUIEventGoToOutGame() {
    if (KXHardKXT::IsPvPMode()) return KXPvPMgr::Instance()->GoOutGame();
    Single::Scene()->GoTo(eSceneType::Lobby);
}
