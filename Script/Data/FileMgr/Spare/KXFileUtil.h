#pragma once
// Files and folders by absolute path. Failures are answered, with a line in the debug log.
#include "Script/Game.h"

struct KXFileUtil {
    using Path = std::string;
    static bool CreateDirectory(const Path& absolutePath);  // the folder that holds the path, with its parents
    static bool DeletePath(const Path& absolutePath);       // a file, or a folder with all in it
    static bool ExistsFile(const Path& absolutePath);
    static bool DeleteFile(const Path& absolutePath);
    static bool DeleteDirectory(const Path& absolutePath);
    static bool DeleteDirectoryRecursive(const Path& absolutePath);  // keeps the folder itself
    // Replaced whole, or left as it was.
    static bool WriteFile(const Path& absolutePath, std::span<const std::byte> contents);
    static std::optional<Bytes> ReadFile(const Path& absolutePath);
    static Path ToAbsolutePath(std::string_view subPath);  // in the persistent folder

    static std::vector<std::string> SplitePath(std::string_view path);  // at / and backslashes, without empty parts
    static std::string ToString(const std::vector<std::string>& strs) { return ToStringImple(strs, ","); }
    static std::string ToStringImple(const std::vector<std::string>& strs, std::string_view delimeter) {
        return "[" + Join(strs, delimeter) + "]";
    }

    // Not called by the game itself.
    static void Rename(const Path& oldName, const Path& newName);  // takes the place of what stands there; throws
    static std::string ToPathString(const std::vector<std::string>& strs) { return ToStringImple(strs, "/"); }
};
