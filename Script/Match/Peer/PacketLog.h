#pragma once
// The lines of the developers' log of a match over the relay, with the colour codes of the label markup.
#include <string>

#include "Script/Game.h"

namespace PacketLog {

std::string Sent(const Record& message);
std::string Received(const Record& message);

}  // namespace PacketLog
