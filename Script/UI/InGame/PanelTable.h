#pragma once
// When each panel of a match is shown: in which modes, in which steps, and on which side of play. What a panel needs
// beyond that is its IsWanted. Of the panels in one depth group, each lies above those in the rows before it.
#include "Script/Framework/Enums/StepSet.h"

// The game modes by the panels that they need, as bits.
namespace MatchKinds {

constexpr unsigned Local = 1;  // against the computer, without the relay
constexpr unsigned Practice = 2, Tutorial = 4;
constexpr unsigned Relayed = 8;  // ranked, friendly, club and event matches
constexpr unsigned League = 16;  // the league with betting
constexpr unsigned Watched = 32;

constexpr unsigned Played = Local | Practice | Tutorial | Relayed | League;
constexpr unsigned Every = Played | Watched;

unsigned Current();

}  // namespace MatchKinds

struct PanelRule {
    enum class Side { Either, Batting, Fielding };  // of the user

    std::string_view panel;        // its class
    unsigned kinds = 0;            // in other matches it is not made
    std::optional<StepSet> steps;  // none: whoever needs it shows and hides it
    Side side = Side::Either;
    bool inWinningRun = false;  // stays while the run that ends the match is filmed

    static const PanelRule* Of(std::string_view panel);
    bool IsDue() const;  // by step and side
};
