#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/KXUIManager.h"

// Its screens end with the scene.
void KXUIManager::OnUIEventGoToOutGame() { Single::Scene()->GoTo(eSceneType::Lobby); }
