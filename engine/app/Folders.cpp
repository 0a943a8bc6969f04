#include "engine/app/Folders.h"

#include <cstdlib>

namespace engine {

std::filesystem::path ProgramFolder() { return std::filesystem::canonical("/proc/self/exe").parent_path(); }

std::filesystem::path UserDataFolder(std::string_view name) {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / name;
    const char* home = std::getenv("HOME");
    return home && *home ? std::filesystem::path(home) / ".local/share" / name : std::filesystem::path();
}

}  // namespace engine
