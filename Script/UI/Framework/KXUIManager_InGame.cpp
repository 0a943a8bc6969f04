#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Framework/SceneAwning.h"

// Its screens end with the scene.
void KXUIManager::OnUIEventGoToOutGame() { SceneAwning::Instance()->GoTo(eSceneType::Lobby); }
