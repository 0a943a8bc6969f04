#pragma once
// What the players of one team have done: in one play, or in the match so far. Counts follow the clients' reports, in
// which `Hits` and `pHits` leave out home runs, `Hits` also doubles and triples, and `AtBats` means runs batted in.
#include "Script/Records/Cards.h"
#include "server/Basics.h"

namespace Server {

class TeamStatistics {
public:
    using Count = int32_t pd_PlayerRecordData::*;

    // For the statistics of one play. False, and nothing is added, when no single play can give that much.
    bool AddToPlay(int64_t player, eWriteRecordToBatter kind, int amount);
    bool AddToPlay(int64_t player, eWriteRecordToPitcher kind, int amount);
    void Add(const TeamStatistics& more);

    int Total(Count count) const;
    int Hits() const;  // of all lengths
    int HitsAllowed() const;
    pd_PlayerRecordData Of(int64_t player) const { return m_players.Get(player); }

private:
    OrderedMap<int64_t, pd_PlayerRecordData> m_players;
};

void AddCounts(pd_PlayerRecordData& sum, const pd_PlayerRecordData& more);

}  // namespace Server
