#pragma once
#include "Script/Game.h"

namespace Server {

// Refuses a message, at any depth, with an overlong text or list, or with a list that has a gap.
void CheckRequestLimits(const Record& message);

}  // namespace Server
