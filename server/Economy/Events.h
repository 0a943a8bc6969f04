#pragma once
// Live events: the event promotion with its missions, tokens and chests, and the event mode with its wins and lives.
#include "Script/Data/Tables/Records/Leagues.h"
#include "server/Call.h"

namespace Server {

const pd_EventPromotion* RunningEvent(const Call& call);  // the one that the account takes part in now, or none
void AdvanceEvent(Call& call);  // joins an event that has begun, and brings taken missions back
void MoveMissions(Call& call, eQuestCondition condition, int amount, int32_t card);  // only for Call::Count

const StaticData::sd_EventMode* RunningEventMode(const Call& call);  // or none
bool IsEntryOpen(const Call& call, const StaticData::sd_EventMode& mode);
pd_EventModeData& EventModeProgress(Account& account, int32_t eventIdn);         // made at its first use
std::vector<std::shared_ptr<pd_EventMode>> EventModeSchedule(const Call& call);  // the running one, or else the next

}  // namespace Server
