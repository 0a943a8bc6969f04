#pragma once
// Decides which of the messages that one client sends to the other may pass: each must come from the side whose role
// it is, at a moment when it can happen, and name only players and steps that fit.
#include <typeindex>

#include "server/Matches/Scorebook.h"

namespace Tcp::PVP {
struct C2C_ThrowInfo;
}

namespace Server {

enum class Verdict {
    Taken,
    OutOfTurn,  // of the wrong role or moment; honest clients send such, as when fielders walk off
    Malformed,  // no honest client sends it
};

class PlayReferee {
public:
    // Where the sender stands between two meetings.
    enum class Stage { Between, Choosing, Play };
    struct Sender {
        Side side;
        Stage stage;
        bool alone;  // he plays both sides
    };

    // Whose turn it is to act. The others' clients wait for him.
    enum class Turn {
        Fielder,   // has to throw the pitch
        Batter,    // has to swing at it or call it
        Everyone,  // has to get ready for the next one
        Unknown,   // the ball is hit, thrown to a base or has got away: only the clients know who waits for whom
    };

    // The course of the present play.
    struct Play : Scorebook::PlayFacts {
        Turn turn = Turn::Fielder;
        bool begun = false;  // by a pitch type, a pick-off or a chosen walk
        bool typeChosen = false, gaugeStarted = false, caught = false;
        bool decidedTwice = false;  // its second swing or call was dropped, but the sender's own game follows it
        bool seenByBoth = false;    // both clients were there as the ball was swung at, called or thrown to a base
        bool drawn = false;         // who misses the loose ball
        std::shared_ptr<PVP::C2C_ThrowInfo> thrown;  // told, and passed on with the decision from which it comes
        std::vector<int> scorers;
        bool hasFielderToldOfRun = false;
        BySide<bool> goesOn{};        // on that client, which prepares for the next pitch
        BySide<eGameStep> flights{};  // what each client made of the batted ball: a hit, a foul or a home run
    };

    PlayReferee(const MatchMode& mode, const BySide<MatchTeam>& teams, const Scorebook& book);

    // May correct the message: gauges are brought into their range, and a second pitch with all power becomes a plain
    // one.
    Verdict Judge(const Sender& sender, Network::TcpGroupC2C& message);
    // The message follows from a catch, but nobody has told yet who misses the ball that was hit or got away.
    bool LacksDraws(const Network::TcpGroupC2C& message) const;
    void ChoosePitchType(ePitchType type) {
        m_play.begun = m_play.typeChosen = true;
        m_play.pitch = type;
    }
    // Who goes in the first seconds of a play may have seen no throw to a base, as his link had stalled before it.
    void NoteBatterGone(bool hasJustBegun) {
        m_play.unanswered |= m_play.turn == Turn::Batter;
        m_play.seenByBoth &= m_play.pitched || !hasJustBegun;
    }
    // The batter gives up, or the pitch is thrown again. Of one that he hasn't answered, he alone may know that it is a
    // strike.
    void TakePitch() {
        if (m_play.turn != Turn::Batter && !m_play.unanswered) return;
        NoteMiss(true);
        m_play.called = m_play.seenByBoth = true;
    }
    void ForgetPlay();  // once its end is agreed
    void UndoPlay();
    // Who has put all his power into a pitch of this turn at bat, or nobody.
    std::optional<int64_t> PowerSpentBy() const { return m_spentPitcher; }
    void SpendPower(std::optional<int64_t> pitcher);

    const Play& PresentPlay() const { return m_play; }
    const char* Difference() const;  // by which the two clients can't end this play alike; or none
    int PickOffsLeft(Side side) const;
    // No message tells a client that is started anew how many walks it has chosen: it counts from the beginning.
    void ForgetChosenWalks(Side side) { m_sides[side].walks = 0; }

private:
    enum class Role { Fielding, Batting, Either };
    enum class When {
        Always,
        AtBat,
        InPlay,
        OnceDrawn,  // in play. While the ball is loose, the fielder's client first tells who misses it: LacksDraws
        Never,
    };
    struct Row {
        Role role;
        When when;
        Verdict (*check)(PlayReferee&, const Sender&, Record&);
    };
    struct SideState {
        int pickOffs = 0, walks = 0;
    };

    static const std::unordered_map<std::type_index, Row>& Rows();
    template<class M> static std::pair<const std::type_index, Row> RowFor(Role role, When when);
    template<class M> Verdict Check(const Sender& sender, M& message);  // for most messages: nothing more to check
    Verdict DecideOnce(const Sender& sender, bool& decided, Turn next);
    void PassTurn(const Sender& sender, Turn next);
    void NoteMiss(bool isStrike);

    std::pair<Side, int> PresentTurnAtBat() const;  // by place in the order: a pinch hitter takes it over
    bool IsFielder(int64_t seq) const;
    bool IsBatterOrRunner(std::optional<int> place) const;
    bool IsBatterOrRunner(int64_t seq) const;

    const MatchMode& m_mode;
    const BySide<MatchTeam>& m_teams;
    const Scorebook& m_book;
    Play m_play;
    BySide<SideState> m_sides;
    std::optional<int64_t> m_spentPitcher;  // on this turn at bat:
    std::pair<Side, int> m_spentOn{};
};

}  // namespace Server
