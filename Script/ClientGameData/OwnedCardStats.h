#pragma once
// The stats of a card that the account owns.
#include "Script/Data/Model/CalcStatPlayer.h"

// With isBoost a card that the account boosts just now plays at its boost level.
PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData, int userLevel, bool isBoost);

int GetBoostLevel(int iCardID);  // of the account's highest card; 0 for a card that isn't boosted
