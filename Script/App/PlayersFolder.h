#pragma once
// The folder of one player: his preferences, his device token and the local server's accounts. One game at a time
// holds it.
#include <filesystem>

class PlayersFolder {
public:
    // Without a path: the one in the user's data folder. Throws, with a message for the user, when the folder can't be
    // made or another game holds it.
    explicit PlayersFolder(std::filesystem::path path);
    ~PlayersFolder();
    PlayersFolder(const PlayersFolder&) = delete;

    const std::filesystem::path& Path() const { return m_path; }

private:
    std::filesystem::path m_path;
    int m_lock = -1;  // an open file; the system releases it when the program ends in any way
};
