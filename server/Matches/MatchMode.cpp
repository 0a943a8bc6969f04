#include "server/Matches/MatchMode.h"

namespace Server {

const MatchMode* MatchMode::Find(eGameMode mode) {
    static constexpr MatchMode Modes[] = {
        {eGameMode::PvP, Kind::Trophies, Levels::Own, 1},
        {eGameMode::ClubLeague, Kind::ClubLeague, Levels::Own, 1},
        {eGameMode::Friendly, Kind::Friendly, Levels::Equal, 1},
        {eGameMode::ClubFriendly, Kind::Friendly, Levels::Equal, 1},
        {eGameMode::FriendlyWithMyDeck, Kind::Friendly, Levels::Own, 1},
        {eGameMode::ClubFriendlyWithMyDeck, Kind::Friendly, Levels::Own, 1},
        {eGameMode::FullCount, Kind::Challenge, Levels::Equal, 1},
        {eGameMode::VexorLeague, Kind::Ranked, Levels::RaisedToMinimum, 3},
    };
    const auto found = std::ranges::find(Modes, mode, &MatchMode::id);
    return found == std::end(Modes) ? nullptr : found;
}

}  // namespace Server
