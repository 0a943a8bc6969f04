#pragma once
// The quest slots, and the chest that their medals earn.
#include "server/Call.h"

namespace Server {

void StartQuests(Call& call);
void AdvanceQuests(Call& call);  // drops ended event quests and adds the free quests that are due
std::shared_ptr<pd_QuestData> QuestInfo(const Account& account);

}  // namespace Server
