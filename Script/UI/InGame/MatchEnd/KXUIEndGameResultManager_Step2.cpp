#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultManager_Step2.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

void KXUIEndGameResultManager_Step2::OnUIEventNext() {
    if (Single::Engine()->IsPause) return;
    Single::Camera()->ForceSkipFade();
    m_Event.CallBack();
}

DESCRIBE(KXUIEndGameResultManager_Step2)
