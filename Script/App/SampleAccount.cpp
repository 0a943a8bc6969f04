#include "Script/App/SampleAccount.h"

#include <thread>

#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Framework/eSceneType.h"
#include "Script/Records/ServerTime.h"
#include "engine/scene/Loop.h"

void LoadSampleAccount() {
    ServerClock::Instance().Fix(DateTime::Of(2026, 6, 17, 12));
    Single::Data()->Load(eSceneType::Lobby);
    while (!Single::Data()->IsLoadComplate()) {
        std::this_thread::yield();  // a worker reads the tables
        TheLoop().Step();
    }
}
