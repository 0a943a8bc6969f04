/*
 * Lists each concrete record of EventRecords.h once for DESCRIBE; the base ICorexAnalyticsParam,
 * which adds no fields, has no entry.
 */
#include "Script/Platform/Analytics/EventRecords.h"

DESCRIBE(Platform::SeasonPointFlow)
DESCRIBE(Platform::SeasonPassPrizes)
DESCRIBE(Platform::VexorLeagueMatching)
DESCRIBE(Platform::VexorLeagueMatchingCancel)
DESCRIBE(Platform::VexorLeagueMatchingFail)
DESCRIBE(Platform::GameBetting)
DESCRIBE(Platform::PlayerChangeEnded)
DESCRIBE(Platform::VexorLeagueGameEnded)
DESCRIBE(Platform::VexorLeagueGameEndResult)
DESCRIBE(Platform::VexorLeaguePurchaseSlot)
