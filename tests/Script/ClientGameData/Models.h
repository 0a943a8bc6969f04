#pragma once
// A game whose models are filled from a login answer that the test has made, with a clock that the test moves.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SampleAccount.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"

using namespace ClientGameData;
using namespace PacketData;

class Models : public testing::Test {
protected:
    Models() {
        Single::TableData()->LoadTables();
        answer = SampleAnswer();
    }

    template<class T> static T& Model() { return *GameDataManager::GetData<T>(); }
    void LogIn() {
        FillModels(answer);
        game.Steps(2);
    }

    TestGame game;
    std::shared_ptr<ConnectAck> answer;
};
