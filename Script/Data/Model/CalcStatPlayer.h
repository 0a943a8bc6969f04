#pragma once
// A player's ten stats: the card's values at the card's level, with the bonus of the account's level (0: none).
#include "Script/Network/Data/Cards.h"

namespace StaticData {
struct sd_PlayerCard;
}

PacketData::pd_PlayerStatData CalcStatPlayer(const StaticData::sd_PlayerCard& playerCard, int cardLevel, int userLevel);
// With isBoost a card that the account boosts just now plays at its boost level.
PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData, int userLevel, bool isBoost);

int GetBoostLevel(int iCardID);  // of the account's highest card; 0 for a card that isn't boosted
