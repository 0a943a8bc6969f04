#include "Script/App/SampleAccount.h"

#include <thread>

#include "Script/ClientGameData/SampleAccount.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Framework/eSceneType.h"
#include "engine/scene/Loop.h"

void LoadSampleAccount() {
    Single::Data()->Load(eSceneType::Lobby);
    while (!Single::Data()->IsLoadComplate()) {
        std::this_thread::yield();  // a worker reads the tables
        TheLoop().Step();
    }
    ClientGameData::FillModels();
}
