#pragma once
// What a room knows of its match: the situation that was agreed before the last pitch, all that led to it, and the
// statistics that the clients have reported since. It simulates nothing; it only tests what a client says against the
// laws of the game and against that client's own statistics.
#include "Script/Network/Messages/Relay.h"
#include "server/Matches/SkillNotes.h"
#include "server/Matches/TeamStatistics.h"

namespace Server {

namespace PVP = Tcp::PVP;

// The state of a match between two plays. Players are named by their place in the batting order.
struct Situation {
    static constexpr eBASE Bases[] = {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3};
    static constexpr int OutsAHalf = 3;
    static constexpr int MostBalls = 3, MostStrikes = 2;  // of a batter who is still up

    Side Fielding() const { return Other(batting); }
    bool IsSameHalf(const Situation& other) const { return inning == other.inning && batting == other.batting; }
    int RunnerCount() const;
    bool IsOnBase(int place) const { return Contains(runners, place); }
    bool operator==(const Situation&) const = default;

    int inning = 0;
    Side batting = Visitors;
    BySide<int> runs{};
    int balls = 0, strikes = 0, outs = 0;
    int batter = 0;
    std::array<std::optional<int>, 3> runners;  // from first base on
};

// A client's snapshot as the book has read it.
struct Claim {
    bool IsLawful() const { return objection.empty(); }

    Side witness{};
    Situation situation;
    std::string objection;  // the law that it breaks
};

class Scorebook {
public:
    struct TeamSheet {
        pd_ScoreInfo score;
        TeamStatistics statistics;
        OrderedMap<eAchievementCondition, int> feats;  // those that show only in a single play
        OrderedMap<int64_t, int> pitches;              // by pitcher
        OrderedMap<int64_t, int> hittingStreaks;       // by player
        OrderedMap<int, int> swings, swingHits;        // by cell of the hot zones
        std::optional<int> nextBatter;                 // none before the team has batted
        bool lastBatterHomered = false;
    };
    // What the relay itself has seen of a play.
    struct PlayFacts {
        bool pitched = false, swung = false;
        bool fouled = false, armed = false;  // armed: the batter's skill for this swing
        bool staysInPark = false;            // the batted ball, by the batter's word
        bool homered = false;                // both clients have shown a home run
        bool unanswered = false;             // the batter dropped out before he had swung or called the pitch
        bool missed = false;                 // the batter has told that he hasn't hit the ball
        bool struck = false;                 // and that it is a strike
        bool called = false;                 // a ball or a strike, once the catcher has it
        bool walked = false;                 // by the fielder's choice
        bool pickedOff = false;              // a runner, in place of the pitch, or the fielder has tried to
        bool stealing = false;               // then a runner stole, and the play went on
        int steals = 0;                      // ordered by the player who bats
        ePitchType pitch = ePitchType::None;
        int swingCell = -1;  // of the hot zones, in which the pitch arrives; -1 if a swing there doesn't count
    };

    Scorebook(const MatchMode& mode, const BySide<MatchTeam>& teams);

    const Situation& Agreed() const { return m_agreed; }
    const TeamSheet& Sheet(Side side) const { return m_sheets[side]; }
    bool IsInLastInning() const;
    bool MayEndInThisHalf() const;

    // The statistics of one team that a client has reported since the last agreement.
    TeamStatistics& Pending(Side reporter, Side team) { return m_pending[reporter][team]; }
    void ForgetPending() { m_pending = {}; }
    pd_ScoreInfo ScoreWithPending(Side team, Side witness) const;

    // The snapshot before a pitch; or, with its end flag, one that must show a finished match.
    Claim Read(const PVP::C2S_PlayDebugInfo& snapshot, Side witness, PlayFacts facts) const;
    const char* ObjectionToMissedPitch(const Situation& next, Side witness, PlayFacts facts) const;
    bool IsPlaySeenAlike() const;  // by the statistics of both clients
    bool AreRunsReportedBy(Side witness, const Situation& next) const;
    bool AreOutsReportedBy(Side witness, const Situation& next) const;  // true for who bats: he counts none
    bool IsBatterDoneFor(Side witness) const;                           // his turn has ended on that client, too
    enum class Confirmed { ByOpponent, No };  // only a confirmed claim counts the opponent's own statistics
    void Agree(const Claim& claim, Confirmed confirmed, PlayFacts facts);
    void SetRuns(Side side, int runs);

    // Draws what the batter's skill leaves to chance, once for a turn at bat. None for most skills.
    const pd_PlayerGlobalSkill* DrawSkill(Side side, const MatchPlayer& batter);
    std::vector<pd_PlayerGlobalSkill> DrawnSkills(Side side) const { return m_drawnSkills[side]; }
    std::vector<pd_PlayerGlobalSkill> HittingStreaks(Side side) const;

    pd_PlayerRecordData CareerOf(Side side, const MatchPlayer& player) const;  // with this match so far
    pd_PitcherInfo PitcherInfo(Side side) const;
    PVP::S2C_GameContinueInfo Record() const;  // without what only the room knows

private:
    // One play in the figures of one witness, whichever side he is on.
    struct Play {
        int plateAppearances, runs, hits, walks, errors;
    };

    Play PlayAsSeenBy(Side witness) const;
    bool IsInPlay(Side side, int64_t player) const;
    int MostOuts(const Play& play) const;
    const char* ReadPlayers(const PVP::C2S_PlayDebugInfo& snapshot, Situation& situation) const;
    const char* ObjectionToScore(const Situation& next, Side witness, PlayFacts facts) const;
    const char* ObjectionToPitch(const Situation& next, Side witness) const;
    const char* ObjectionToEnd(const Situation& last, Side witness) const;
    void NoteBatting(const TeamStatistics& batters, int runs);
    void NoteFielding(const TeamStatistics& fielders, PlayFacts facts);
    void NotePitch(const Play& play, const TeamStatistics& batters, const Situation& next, PlayFacts facts);

    const MatchMode& m_mode;
    const BySide<MatchTeam>& m_teams;
    Situation m_agreed;
    BySide<TeamSheet> m_sheets;
    BySide<BySide<TeamStatistics>> m_pending;  // by reporter, then by team
    BySide<std::vector<pd_PlayerGlobalSkill>> m_drawnSkills;
    SkillNotes m_skillNotes;
};

}  // namespace Server
