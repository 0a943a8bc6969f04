#pragma once
// The kinds of match that run over the relay, a row for each.
#include "server/Basics.h"

namespace Server {

struct MatchMode {
    enum class Kind { Trophies, Friendly, Challenge, Ranked, ClubLeague };
    enum class Levels { Own, Equal, RaisedToMinimum };  // of the cards; only equal levels leave out the level boost

    static const MatchMode* Find(eGameMode mode);  // none for a mode that needs no relay

    bool IsFriendly() const { return kind == Kind::Friendly; }
    bool IsChallenge() const { return kind == Kind::Challenge; }
    bool IsRanked() const { return kind == Kind::Ranked; }
    // False: the computer plays on for a player who is away.
    bool WaitsForAbsentPlayer() const { return IsFriendly() || IsRanked(); }

    eGameMode id;
    Kind kind;
    Levels levels;
    int innings;
};

// The entry in a club's feed that stands for a friendly room and its match.
struct SharedMatch {
    int64_t club, seq;
};

// A team's place in a match, and the index of whatever a match keeps for both.
enum Side : size_t { Visitors, Home };
constexpr Side BothSides[] = {Visitors, Home};
constexpr Side Other(Side side) { return side == Home ? Visitors : Home; }
template<class T> using BySide = std::array<T, 2>;

}  // namespace Server
