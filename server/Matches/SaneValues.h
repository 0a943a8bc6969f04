#pragma once
#include "Script/Game.h"

namespace Server {

// Whether a match message could do no harm to the client that gets it: at any depth, its numbers are finite, its
// enumeration values known, its positions inside a stadium, and its texts and lists short.
bool HasSaneValues(const Record& message);

}  // namespace Server
