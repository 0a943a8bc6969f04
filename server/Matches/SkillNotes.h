#pragma once
// What players' skills gather in the course of a match. Each client counts for itself; one that starts anew learns it
// from the record.
#include "server/Matches/MatchTeam.h"

namespace Server {

class SkillNotes {
public:
    struct Pitch {
        int64_t batter = 0, pitcher = 0;
        int inning = 1;  // the match's first is 1
        ePitchType type = ePitchType::None;
        bool swung = false, armed = false;  // armed: with a swing of OneTimeSwing
        int strikes = 0, balls = 0;         // that it has added to the count, without fouls and third strikes
        bool runsHome = false;              // the batter, on a ball that stays in the park
        bool endsTurn = false;              // at bat
    };
    void Add(const Pitch& pitch);

    // None for a skill that gathers nothing, or that the book draws or counts itself.
    std::optional<pd_PlayerGlobalSkill> Of(const MatchPlayer& player, const pd_PlayerRecordData& thisMatch) const;

private:
    struct Turn {  // at bat, so far
        int64_t batter = 0, pitcher = 0;
        std::vector<ePitchType> pitches;
        int looks = 0, armed = 0;  // pitches taken since the last swing; armed swings
    };

    Turn m_turn;
    OrderedMap<int64_t, int> m_strikes, m_firstInnings;  // by pitcher
    OrderedMap<int64_t, int> m_balls, m_runsHome;        // by batter
};

}  // namespace Server
