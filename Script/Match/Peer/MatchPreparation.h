#pragma once
// Turns the relay's answer to a join into the settings and the two teams of the coming match.
#include <cstdint>
#include <string>

namespace Tcp::PVP {
struct JoinAck;
}

namespace MatchPreparation {

void Prepare(Tcp::PVP::JoinAck& answer, int64_t roomIdx);  // throws when the answer lacks a team or the park
// The preference that names the opponent while a friendly match runs, so that the lobby can tell of one broken off.
std::string FriendlyKey();

}  // namespace MatchPreparation
