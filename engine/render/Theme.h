#pragma once
// The game's colours, sizes and times, named by role. They stand once, in the content's Theme.tsv.
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

Color ColorOf(std::string_view role);  // white for an unknown one, with a log line
bool HasColor(std::string_view role);
float SizeOf(std::string_view role);  // units of a screen 720 high, metres, or plain numbers; 0 for an unknown one
float TimeOf(std::string_view role);  // seconds; 0 for an unknown one
Vec3 AsVec(Color color);

}  // namespace engine
