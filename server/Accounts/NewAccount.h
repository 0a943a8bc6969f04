#pragma once
// The two kinds of account that a first login can get.
#include "server/Call.h"

namespace Server {

// Fills an empty account with what every player starts with.
void FillNewAccount(Call& call);

// Fills an empty account with the sample player, who joined some weeks before `call.now` and has played daily since:
// many cards at several levels, a chest in each state, quests, the golden pass, rewards to take and gifts. The server's
// own operations make it, with dice of its own, so that it is the same for the same date.
void FillSampleAccount(Call& call);

}  // namespace Server
