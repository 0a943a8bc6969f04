#pragma once
// The forms of the stat formula that know the account: its level boosts and its user level.
#include "Script/Data/Rules/CalcStatPlayer.h"

struct ObscuredPlayerInfo;

// With isBoost, a card for which a boost runs plays at the boost level. All 0 for a card that the table lacks.
PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData, int userLevel,
                                             bool isBoost = true);
PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData);  // at the account's level
void CalcStatPlayer(ObscuredPlayerInfo& playerInfo, int userLevel);                         // into its Stats

int GetBoostLevel(int cardID);  // the level of the account's highest card; 0 for a card that isn't boosted
