#pragma once
// The totals of a run of simulated games, and the balance report on them. In every pair x is the user's team, which
// plays as the visitors, and y the opponent. The report calls the user's team home, except in its list of players.
#include "Script/App/BoxScore.h"
#include "Script/DevTools/Tools/CounterPairs.h"

struct HitSimulRun {
    void Add(const BoxScore& game);
    std::string Report() const;
    // Writes the report below `folder` under a name that no earlier report has. Answers the file, or an empty path.
    std::filesystem::path Save(const std::filesystem::path& folder) const;

    int _iRepeatCount = 0;                                        // games finished
    int i무승부 = 0;                                              // drawn games
    int iExtension_10 = 0, iExtension_11 = 0, iExtension_12 = 0;  // games that ended in that inning
    FIELDS(_iRepeatCount, i무승부, iExtension_10, iExtension_11, iExtension_12)

    CheckBatterRecordInfo m_pTeamToHitter;
    PitcherRecordInfo2 m_pTeamToPitcher;
    std::vector<CheckBatterRecordInfo> 경기당_타격기록;      // batting of each game
    std::vector<PitcherRecordInfo2> 경기당_투구기록;         // pitching of each game
    OrderedMap<int, CheckBatterRecordInfo> 타입별_타격기록;  // batting by power type * 10 + swing type

private:
    void AddSide(const BoxScore::Side& team, float Vec2::*side);
    std::string LineUps() const;

    std::vector<BoxScore::Batter> m_homeBatters, m_awayBatters;
};
