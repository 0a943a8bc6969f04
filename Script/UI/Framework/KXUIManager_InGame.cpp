#include "Script/App/SceneAwning.h"
#include "Script/UI/Framework/KXUIManager.h"

// Its screens end with the scene.
void KXUIManager::OnUIEventGoToOutGame() { SceneAwning::Instance()->GoTo(eSceneType::Lobby); }
