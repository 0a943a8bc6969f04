// The scene for trying things out: sounds, options and screens, without a login.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/KXUIManager.h"

class KXTestScene : public KXBaseScene {
public:
    void Init() override {
        Single::Sound()->Initialize();
        GameData::Instance().Init();
        KXUIManager::Instance();
    }
};

SCENE(Test, KXTestScene, None)
