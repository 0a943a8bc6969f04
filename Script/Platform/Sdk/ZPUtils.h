#pragma once
// Helpers of the bridge to the platform SDK.
#include "Script/Game.h"

namespace ZormaPlus::Corex::ZPUtils {

// Lays JSON out for a log: a line break at every bracket and comma, three blanks for each level.
std::string ArrangeJSON(std::string_view json);

}  // namespace ZormaPlus::Corex::ZPUtils
