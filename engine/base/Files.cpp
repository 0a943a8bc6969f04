/*
 * Indexes whole folder trees into a map from normalised path to real file, answers lookups from
 * that map, and writes files by way of a draft. The constructor fills the map and nothing changes
 * it later, so lookups take no lock; Read fetches the bytes from disk anew at each call. m_lock
 * guards just the cache of shared objects. Both kinds of write run through WriteWhole, and
 * RemoveDrafts relies on the names that it gives its drafts.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/base/Secrets.h"
#include "engine/base/Text.h"

namespace engine {

namespace {
// Backslashes are turned first, so that ".\Maps\A.txt" also loses its leading dot and becomes
// "maps/a.txt". Indexed and requested paths both pass through here; otherwise they would not meet.
std::string KeyOf(std::string_view path) {
    std::string key = Lower(path);
    std::replace(key.begin(), key.end(), '\\', '/');
    while (key.starts_with("./")) key.erase(0, 2);
    while (!key.empty() && key.front() == '/') key.erase(0, 1);
    return key;
}
}  // namespace

Content::Content(std::vector<std::filesystem::path> folders) : m_folders(std::move(folders)) {
    for (const auto& folder : m_folders) {
        std::error_code error;
        // A step that fails ends the walk of this folder, and the next folder is still indexed.
        // emplace keeps an existing entry, so a file in an earlier folder hides one with the same
        // key in a later folder.
        for (std::filesystem::recursive_directory_iterator at(folder, error), end; !error && at != end;
             at.increment(error))
            if (at->is_regular_file())
                m_files.emplace(KeyOf(at->path().lexically_relative(folder).generic_string()), at->path());
        if (error) LogWarning("The content folder " + folder.string() + " can't be read: " + error.message());
    }
}
std::shared_ptr<const Content> Content::None() {
    static const auto none = std::make_shared<const Content>(std::vector<std::filesystem::path>{});
    return none;
}

std::filesystem::path Content::Find(std::string_view path) const {
    if (path.empty()) return m_folders.empty() ? std::filesystem::path() : m_folders.front();
    auto found = m_files.find(KeyOf(path));
    return found == m_files.end() ? std::filesystem::path() : found->second;
}
bool Content::Has(std::string_view path) const { return m_files.contains(KeyOf(path)); }
std::optional<Bytes> Content::Read(std::string_view path) const {
    auto found = m_files.find(KeyOf(path));
    // Empty both for an unknown path and for an indexed file that can no longer be read.
    return found == m_files.end() ? std::nullopt : ReadFile(found->second);
}
std::vector<std::string> Content::List(std::string_view folder) const {
    std::string start = KeyOf(folder);
    // Without the slash, "maps" would also list "maps2/a.txt". An empty folder matches every key.
    if (!start.empty() && start.back() != '/') start += '/';
    std::vector<std::string> paths;
    for (const auto& [key, file] : m_files)
        if (key.starts_with(start)) {  // as the disk spells it
            // The key is the lower-case tail of this path: "/data/Maps/A.txt" with the
            // ten-character key "maps/a.txt" gives "Maps/A.txt". This needs Lower to keep the
            // length of the text.
            std::string whole = file.generic_string();
            paths.push_back(whole.substr(whole.size() - key.size()));
        }
    std::sort(paths.begin(), paths.end());
    return paths;
}

std::shared_ptr<const void> Content::ShareAny(std::type_index type, const std::string& name,
                                              const std::function<std::shared_ptr<const void>()>& make) const {
    // Held while make runs, so other threads wait instead of making the object twice. The mutex is
    // recursive, so make may itself call Share. If make throws, nothing is stored and the next
    // call tries again.
    std::lock_guard lock(m_lock);
    // The type is part of the key, so one name can serve several types, and the cast in Share gets
    // back the type that was stored.
    std::string key = std::string(type.name()) + "/" + name;
    if (auto found = m_shared.find(key); found != m_shared.end()) return found->second;
    std::shared_ptr<const void> made = make();
    m_shared.emplace(std::move(key), made);
    return made;
}

std::optional<Bytes> ReadFile(const std::filesystem::path& file) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error)) return std::nullopt;
    // Opened at its end, so that tellg gives the size.
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    if (!in) return std::nullopt;
    Bytes bytes(static_cast<size_t>(in.tellg()));
    in.seekg(0);
    in.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    // A file that shrank after it was measured fails here rather than giving a partly filled
    // buffer. An empty file passes and gives empty bytes.
    if (!in) return std::nullopt;
    return bytes;
}

void RemoveDrafts(const std::filesystem::path& file) {
    const std::string start = file.filename().string() + ".";
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), error)) {
        const std::string name = entry.path().filename().string();
        if (!name.starts_with(start) || !name.ends_with(".new")) continue;
        // atoi stops at the dash: "save.dat.4711-3.new" gives 4711. getpgid fails for a process
        // that doesn't exist, so drafts of running writers stay.
        const int writer = std::atoi(name.c_str() + start.size());
        if (writer > 0 && getpgid(writer) < 0) std::filesystem::remove(entry.path(), error);
    }
}

namespace {
constexpr mode_t ForAll = 0644, ForOwner = 0600;

bool WriteWhole(const std::filesystem::path& file, std::span<const std::byte> bytes, mode_t access) {
    static std::atomic<uint64_t> count = 0;  // two writers of one file never share their draft
    std::error_code error;
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), error);
    std::filesystem::path draft = file;
    // The draft lies in the folder of its target, because a rename can't replace a file across
    // file systems.
    draft += "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".new";

    auto fail = [&](int code) {
        LogError(file.string() + " can't be written: " + std::strerror(code));
        unlink(draft.c_str());
        return false;
    };
    int out = open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, access);
    if (out < 0) return fail(errno);
    // write may take fewer bytes than offered, so the loop goes on from where it stopped.
    for (size_t done = 0; done < bytes.size();) {
        ssize_t wrote = write(out, bytes.data() + done, bytes.size() - done);
        if (wrote < 0 && errno == EINTR) continue;
        if (wrote < 0) {
            // Kept before close, which may change errno.
            int code = errno;
            close(out);
            return fail(code);
        }
        done += static_cast<size_t>(wrote);
    }
    // The data must reach the disk before the rename; otherwise a crash could leave the final name
    // on an incomplete file.
    int code = fsync(out) ? errno : 0;
    if (close(out) && !code) code = errno;
    if (code) return fail(code);
    std::filesystem::rename(draft, file, error);
    if (error) return fail(error.value());
    return true;
}
}  // namespace

bool WriteFile(const std::filesystem::path& file, std::span<const std::byte> bytes) {
    return WriteWhole(file, bytes, ForAll);
}

bool WriteSecretFile(const std::filesystem::path& file, std::string_view text) {
    // The draft is created with the narrow access already, so the text is at no moment readable by
    // other users.
    return WriteWhole(file, std::as_bytes(std::span(text)), ForOwner);
}

}  // namespace engine
