#include "server/Matches/TeamStatistics.h"

#include "server/Economy/Cards.h"

namespace Server {
namespace {

using Batting = eWriteRecordToBatter;
using Pitching = eWriteRecordToPitcher;
using Counts = pd_PlayerRecordData;

constexpr int GreatestAmount = 4;

// Where a reported kind is counted. Kinds without a row (fouls, for one) are of no use to the server.
template<class Kind> struct Counter {
    Kind kind;
    TeamStatistics::Count count;
    int mostInAPlay;  // for the whole team
};

constexpr Counter<Batting> BattingCounters[] = {
    {Batting::PlateAppearances, &Counts::PlateAppearances, 1},
    {Batting::Hits, &Counts::Hits, 1},
    {Batting::DoubleHits, &Counts::DoubleHits, 1},
    {Batting::TripleHits, &Counts::TripleHits, 1},
    {Batting::HomerunHits, &Counts::HomerunHits, 1},
    {Batting::LongHit, &Counts::iLongHit, 1},
    {Batting::BasesOnBalls, &Counts::BasesOnBalls, 1},
    {Batting::DeadBalls, &Counts::DeadBalls, 1},
    {Batting::StrikeOut, &Counts::StrikeOut, 1},
    {Batting::SacrificeFly, &Counts::SacrificeFly, 1},
    {Batting::SacrificeBunt, &Counts::SacrificeBunt, 1},
    {Batting::FlyOut, &Counts::FlyOut, 1},
    {Batting::BoundOut, &Counts::BoundOut, 1},
    {Batting::DoublePlay, &Counts::DoublePlay, 1},
    {Batting::DoublePlayHit, &Counts::DoublePlayHit, 1},
    {Batting::FielderisChoice, &Counts::FielderisChoice, 1},
    {Batting::AvoidDefenseError, &Counts::AvoidDefenseError, 1},
    {Batting::RunsScored, &Counts::RunsScored, 4},
    {Batting::AtBats, &Counts::AtBats, 4},
    {Batting::StealBases, &Counts::StealBases, 6},
    {Batting::StealOut, &Counts::StealOut, 3},
    {Batting::CheckOut, &Counts::CheckOut, 3},
    {Batting::DefenseError, &Counts::DefenseError, 4},
    {Batting::FlyOutCatch, &Counts::FlyOutCatch, 1},
    {Batting::NiceCatchOut, &Counts::NiceCatchOut, 3},
    {Batting::OutAssist, &Counts::OutAssist, 27},  // of nine fielders at three outs
    {Batting::DoubleOutPlay, &Counts::DoubleOutPlay, 9},
    {Batting::TripleOutPlay, &Counts::TripleOutPlay, 9},
};

constexpr Counter<Pitching> PitchingCounters[] = {
    {Pitching::BattersFaces, &Counts::pBattersFaces, 1},
    {Pitching::OutCount, &Counts::pOutCount, 3},
    {Pitching::Hits, &Counts::pHits, 1},
    {Pitching::HomerunHits, &Counts::pHomerunHits, 1},
    {Pitching::BasesOnBalls, &Counts::pBasesOnBalls, 1},
    {Pitching::Deadballs, &Counts::pDeadballs, 1},
    {Pitching::StrikeOut, &Counts::pStrikeOut, 1},
    {Pitching::DoubleOutPlay, &Counts::pDoubleOutPlay, 2},
    {Pitching::EarnedRuns, &Counts::pEarnedRuns, 4},
    {Pitching::LosePoint, &Counts::pLosePoint, 4},
    {Pitching::CheckOut, &Counts::pCheckOut, 3},
    {Pitching::ErrorPitching, &Counts::pErrorPitching, 1},
};

template<class Kind, size_t Size> bool AddWithinLimit(const Counter<Kind> (&counters)[Size], Kind kind, int amount,
                                                      const TeamStatistics& play, Counts& player) {
    if (amount < 1 || amount > GreatestAmount) return false;
    const auto counter = std::ranges::find(counters, kind, &Counter<Kind>::kind);
    if (counter == std::end(counters)) return true;
    if (play.Total(counter->count) + amount > counter->mostInAPlay) return false;
    player.*counter->count += amount;
    return true;
}

}  // namespace

bool TeamStatistics::AddToPlay(int64_t player, Batting kind, int amount) {
    return AddWithinLimit(BattingCounters, kind, amount, *this, m_players[player]);
}

bool TeamStatistics::AddToPlay(int64_t player, Pitching kind, int amount) {
    return AddWithinLimit(PitchingCounters, kind, amount, *this, m_players[player]);
}

void TeamStatistics::Add(const TeamStatistics& more) {
    for (const auto& [player, counts] : more.m_players) AddCounts(m_players[player], counts);
}

int TeamStatistics::Total(Count count) const {
    int total = 0;
    for (const auto& [player, counts] : m_players) total += counts.*count;
    return total;
}

int TeamStatistics::Hits() const {
    int hits = 0;
    for (const auto& [player, counts] : m_players) hits += AllHits(counts);
    return hits;
}

int TeamStatistics::HitsAllowed() const { return Total(&Counts::pHits) + Total(&Counts::pHomerunHits); }

void AddCounts(Counts& sum, const Counts& more) {
    for (const auto& counter : BattingCounters) sum.*counter.count += more.*counter.count;
    for (const auto& counter : PitchingCounters) sum.*counter.count += more.*counter.count;
}

}  // namespace Server
