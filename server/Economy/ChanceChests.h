#pragma once
// Chests whose cards are shown first, may be swapped a few times, and are granted only when the player confirms them.
#include "server/Call.h"

namespace Server {

// Draws the chest and stores it with the account.
pd_ChanceRewardInfo DrawChanceChest(Call& call, const StaticData::sd_RewardChest& chest, eChanceBuyType source);
pd_ChanceRewardInfo DrawChanceContent(const StaticData::sd_RewardChest& chest, int league, int swaps);
Loot LootOf(const pd_ChanceRewardInfo& content, const StaticData::sd_RewardChest& chest);
// Puts another card of the same grade into the slot, one that the chest has not shown before, and uses up a swap. When
// there is no such card, nothing changes. Returns the slot's card.
int32_t SwapChanceCard(pd_ChanceRewardInfo& content, int32_t slotIdn, int league);

}  // namespace Server
