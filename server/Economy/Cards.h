#pragma once
// The card collection, the line-ups and the account's level.
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "server/Call.h"

namespace Server {

OwnedCard& OwnCard(Account& account, int64_t seq);            // refuses the request when the account has no such card
void StoreLineup(Account& account, const pd_Lineup& lineup);  // refuses one that can't take the field
void AddExperience(Account& account, int experience);         // raises the account's level by one at most
int AllHits(const pd_PlayerRecordData& counts);               // `Hits` counts only singles
double AverageOf(const pd_PlayerRecordData& counts);          // the batting average; 0 without an at-bat
// A card's counted statistics as the texts that screens show.
OrderedMap<eReadRecordToBatter, std::string> BattingRecord(const pd_PlayerRecordData& counts);
OrderedMap<eReadRecordToPitcher, std::string> PitchingRecord(const pd_PlayerRecordData& counts);

}  // namespace Server
