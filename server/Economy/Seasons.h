#pragma once
// What lasts for one season: the season pass and the trophy road. An account moves to a new season only when it logs
// in.
#include "server/Call.h"

namespace Server {

const pd_SeasonPassInfo* FindSeason(DateTime time);  // none when none runs then
const pd_SeasonPassInfo& SeasonAt(DateTime time);    // throws, with a message for the user, when none runs then
const pd_SeasonPassInfo& SeasonOf(const Account& account);
bool HasSeasonEnded(const Call& call);

void StartSeason(Call& call);  // a fresh pass and empty hot zones for the running season
// Pays what is unclaimed in the old pass, resets trophies, pass and upper trophy rewards, and gives the season's gold
// and boosted wins. OpenSeasonChest completes the change.
std::shared_ptr<pd_SeasonChangeInfo> ChangeSeason(Call& call);
void OpenSeasonChest(Call& call, pd_SeasonChangeInfo& change);

// A pass is named by its ticket: GoldPassTicket or PlatinumPassTicket.
bool CanGetPass(const Call& call, pe_ItemType ticket);
void GrantPass(Call& call, pe_ItemType ticket);  // refuses the request when it can't be had

}  // namespace Server
