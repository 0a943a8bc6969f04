#include "Script/App/PlayersFolder.h"

#include <cstring>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/app/Folders.h"

namespace {
std::filesystem::path UsualFolder() {
    if (std::filesystem::path folder = UserDataFolder("baseball"); !folder.empty()) return folder;
    throw std::runtime_error("There is no home folder. Name a folder for the game's data with --data.");
}
}  // namespace

PlayersFolder::PlayersFolder(std::filesystem::path path) : m_path(path.empty() ? UsualFolder() : std::move(path)) {
    std::error_code ignored;  // opening the lock tells what is wrong
    std::filesystem::create_directories(m_path, ignored);
    m_lock = open((m_path / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (m_lock < 0)
        throw std::runtime_error(Format("The folder {0} can't be written ({1}). Name another with --data.",
                                        m_path.string(), std::strerror(errno)));
    if (flock(m_lock, LOCK_EX | LOCK_NB) == 0) return;
    close(m_lock);
    throw std::runtime_error(
        Format("The game already runs on {0}. Give a second one its own folder with --data.", m_path.string()));
}

PlayersFolder::~PlayersFolder() { close(m_lock); }
