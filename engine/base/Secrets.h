#pragma once
// Random values that nobody can foretell, for tokens and ids. The game's dice are seeded and must not serve for these.
#include <string>

namespace engine {

// So many random bytes as lower-case hexadecimal text, two digits each. Throws when the system has no randomness.
std::string RandomHex(size_t bytes);

}  // namespace engine
