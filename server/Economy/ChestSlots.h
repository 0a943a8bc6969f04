#pragma once
// The five slots in which won chests unlock, one at a time, with a queue for holders of a season pass. Loot.h draws
// what is in a chest.
#include "server/Call.h"

namespace Server {

void StartChestSlots(Call& call);
// Puts a won chest into the first empty slot and returns it; none when all that the account may use are taken.
pd_RewardSlotData* PutChestInSlot(Call& call, int32_t chestIdn);
std::shared_ptr<pd_RewardSlot> ChestSlotsInfo(const Account& account);
pd_ChestBoost ChestBoost(const Call& call);  // the running one, or else the next

}  // namespace Server
