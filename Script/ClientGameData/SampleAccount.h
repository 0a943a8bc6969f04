#pragma once
// An account some weeks into the game, for pictures of screens and for tests.
#include "Script/ClientGameData/BaseData.h"

namespace ClientGameData {

std::shared_ptr<ConnectAck> SampleAnswer();  // needs the design tables

// Sets the server's clock to the answer's time, stores the answer and fills the models, as a login does.
void FillModels(std::shared_ptr<ConnectAck> answer = SampleAnswer());

}  // namespace ClientGameData
