#pragma once
// Where a program finds its own files and keeps its user's.
#include <filesystem>
#include <string_view>

namespace engine {

std::filesystem::path ProgramFolder();  // that of the running executable
// The folder of that name in the user's data home (XDG_DATA_HOME, else ~/.local/share); empty for a user without one.
std::filesystem::path UserDataFolder(std::string_view name);

}  // namespace engine
