#pragma once
// A player's ten stats: the card's values at the card's level, with the bonus of the account's level (0: none).
#include "Script/Records/Cards.h"

namespace StaticData {
struct sd_PlayerCard;
}

PacketData::pd_PlayerStatData CalcStatPlayer(const StaticData::sd_PlayerCard& playerCard, int cardLevel, int userLevel);

int BaseCradeLv(eCardGrade grade);  // the level at which a card of the grade is obtained
constexpr int TopCardLevel = 14;
constexpr int ShardLevel = 13;  // a card leaves this level with saved shards, not with copies
