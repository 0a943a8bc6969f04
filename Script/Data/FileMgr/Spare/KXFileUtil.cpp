#include "Script/Data/FileMgr/Spare/KXFileUtil.h"

#include "Script/Framework/KXUtil.h"

namespace fs = std::filesystem;

namespace {
bool Worked(const std::error_code& error, std::string_view what) {
    if (error) KXUtil::LogWarning("{0}{1}", what, error.message());
    return !error;
}
}  // namespace

bool KXFileUtil::CreateDirectory(const Path& absolutePath) {
    const fs::path folder = fs::path(absolutePath).parent_path();
    std::error_code error;
    if (fs::is_directory(folder, error)) return true;
    fs::create_directories(folder, error);
    if (!Worked(error, "Crate Directory Failed. folder: [" + folder.string() + "]exception : ")) return false;
    KXUtil::Log("The directory [{0}] was created successfully at {1}", folder.string(), DateTime::Now());
    return true;
}
bool KXFileUtil::ExistsFile(const Path& absolutePath) {
    std::error_code error;
    return fs::is_regular_file(absolutePath, error);
}
bool KXFileUtil::DeletePath(const Path& absolutePath) {
    return ExistsFile(absolutePath) ? DeleteFile(absolutePath) : DeleteDirectory(absolutePath);
}
bool KXFileUtil::DeleteFile(const Path& absolutePath) {
    std::error_code error;
    fs::remove(absolutePath, error);
    return Worked(error, "DeleteFile Error : ");
}
bool KXFileUtil::DeleteDirectoryRecursive(const Path& absolutePath) {
    std::error_code error;
    if (!fs::is_directory(absolutePath, error)) return false;
    for (fs::directory_iterator at(absolutePath, error), end; !error && at != end; at.increment(error)) {
        fs::remove_all(at->path(), error);
        if (error) break;
    }
    return Worked(error, "DeleteDirectoryRecursive Error : ");
}
bool KXFileUtil::DeleteDirectory(const Path& absolutePath) {
    if (!DeleteDirectoryRecursive(absolutePath)) {
        KXUtil::LogWarning("DeleteDirectory Fail. DeleteFolderRecursive Failed");
        return false;
    }
    std::error_code error;
    return fs::remove(absolutePath, error) && Worked(error, "DeleteDirectory Error : ");
}
bool KXFileUtil::WriteFile(const Path& absolutePath, std::span<const std::byte> contents) {
    if (!CreateDirectory(absolutePath)) {
        KXUtil::LogWarning("WriteFile Error!!. CrateDirectory failed");
        return false;
    }
    return ::engine::WriteFile(absolutePath, contents);
}
void KXFileUtil::Rename(const Path& oldName, const Path& newName) { fs::rename(oldName, newName); }
std::optional<Bytes> KXFileUtil::ReadFile(const Path& absolutePath) {
    auto contents = ::engine::ReadFile(absolutePath);
    if (!contents) KXUtil::LogWarning("ReadFile Error : {0}", absolutePath);
    return contents;
}
KXFileUtil::Path KXFileUtil::ToAbsolutePath(std::string_view subPath) {
    return Folder(eFolder::Persistent).string() + "/" + std::string(subPath);
}

std::vector<std::string> KXFileUtil::SplitePath(std::string_view path) {
    std::vector<std::string> parts;
    const std::string plainPath = Replace(path, "\\", "/");
    for (std::string_view part : Split(plainPath, '/'))
        if (!part.empty()) parts.emplace_back(part);
    return parts;
}
