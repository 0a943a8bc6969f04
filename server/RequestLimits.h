#pragma once
#include "Script/Game.h"

namespace Server {

// Refuses a message, at any depth, with an overlong text or list.
void CheckRequestLimits(const Record& message);

}  // namespace Server
