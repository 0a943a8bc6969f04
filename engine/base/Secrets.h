#pragma once
// Random values that nobody can foretell, for tokens and ids, and files that nobody else can read. The game's dice are
// seeded and must not serve for these.
#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// So many random bytes as lower-case hexadecimal text, two digits each. Throws when the system has no randomness.
std::string RandomHex(size_t bytes);
bool IsHex(std::string_view text, size_t digits);  // so many hexadecimal digits of either case, and nothing else

// As WriteFile, but at no moment may anybody but the file's owner read it.
bool WriteSecretFile(const std::filesystem::path& file, std::string_view text);

}  // namespace engine
