#pragma once
// Content that the game reads, and files that it writes.
#include <cstddef>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace engine {

using Bytes = std::vector<std::byte>;
inline std::string_view AsText(std::span<const std::byte> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}
inline Bytes AsBytes(std::string_view text) {
    auto* data = reinterpret_cast<const std::byte*>(text.data());
    return Bytes(data, data + text.size());
}

// All content of a game: read once, shared by all running games, never written. Any thread.
class Content {
public:
    // Folders are searched in order; paths are found without regard to letter case.
    explicit Content(std::vector<std::filesystem::path> folders);
    static std::shared_ptr<const Content> None();

    std::optional<Bytes> Read(std::string_view path) const;
    bool Has(std::string_view path) const;
    std::filesystem::path Find(std::string_view path) const;       // empty when there is none
    std::vector<std::string> List(std::string_view folder) const;  // relative paths below it, sorted

    // What is made of content once for all running games (parsed clips, tables): made at first use, then shared.
    template<class T> std::shared_ptr<const T> Share(const std::string& name,
                                                     const std::function<std::shared_ptr<const T>()>& make) const {
        return std::static_pointer_cast<const T>(
            ShareAny(typeid(T), name, [&] { return std::shared_ptr<const void>(make()); }));
    }

private:
    std::shared_ptr<const void> ShareAny(std::type_index type, const std::string& name,
                                         const std::function<std::shared_ptr<const void>()>& make) const;
    std::vector<std::filesystem::path> m_folders;
    std::unordered_map<std::string, std::filesystem::path> m_files;  // by lower-case relative path
    mutable std::recursive_mutex m_lock;
    mutable std::unordered_map<std::string, std::shared_ptr<const void>> m_shared;
};

std::optional<Bytes> ReadContent(std::string_view path);  // of the current game; also on its worker threads

std::optional<Bytes> ReadFile(const std::filesystem::path& file);
// Writes beside the file, then replaces it in one step. False, with an error line, leaves it as it was.
bool WriteFile(const std::filesystem::path& file, std::span<const std::byte> bytes);
inline bool WriteFile(const std::filesystem::path& file, std::string_view text) {
    return WriteFile(file, AsBytes(text));
}
void RemoveDrafts(const std::filesystem::path& file);  // temporary files that interrupted writes of it left behind

enum class eFolder { Persistent, Content };
std::filesystem::path Folder(eFolder folder);

}  // namespace engine
