#include "Script/Data/FileMgr/Spare/KXKeyValueFile.h"

#include "Script/Data/FileMgr/Spare/KXFileUtil.h"
#include "Script/Framework/KXUtil.h"
#include "engine/base/Hash.h"

Bytes KXObfuscation::EncBytes(std::span<const std::byte> input) const {
    Bytes output(input.begin(), input.end());
    if (m_EncEnable)
        for (size_t i = 1; i < output.size(); ++i) output[i] ^= m_Key[i % m_Key.size()];
    return output;
}

std::string KXKeyValueFile::ToFilePath(const KeyPath& inputs) {
    std::vector<std::string> names;  // in base 64; a "/" in one leads a folder deeper
    for (const std::string& input : inputs)
        for (const std::string& part : KXFileUtil::SplitePath(input)) {
            if (part == "*") return Join(names, "/");
            names.push_back(Base64(AsBytes(part)));
            if (names.back().ends_with('/')) names.back().pop_back();  // no file has an empty name
        }
    return Join(names, "/");
}
std::string KXKeyValueFile::ToAbsolutePath(std::string_view path) {
    return KXFileUtil::ToAbsolutePath("runtime_keyvalue") + "/" + std::string(path);
}

namespace {
bool Worked(bool done, std::string_view warning) {
    if (!done) KXUtil::LogWarning(warning);
    return done;
}
}  // namespace

bool KXKeyValueFile::WriteBytes(std::span<const std::byte> value, const KeyPath& keyPath) {
    const std::string file = ToFilePath(keyPath);
    return Worked(!file.empty() && KXFileUtil::WriteFile(ToAbsolutePath(file), value),
                  "WriteBytes Fail. WriteBytesFile Failed");
}
std::optional<bool> KXKeyValueFile::WriteBytesSafe(std::span<const std::byte> value, const KeyPath& keyPath) {
    if (!UsableKey(keyPath)) return {};
    return WriteBytes(value, keyPath);
}
std::optional<Bytes> KXKeyValueFile::ReadBytes(const KeyPath& keyPath) {
    auto value = KXFileUtil::ReadFile(ToAbsolutePath(ToFilePath(keyPath)));
    Worked(value.has_value(), "ReadBytes Fail. ReadBytesFile Failed");
    return value;
}
bool KXKeyValueFile::AppendBytes(std::span<const std::byte> value, const KeyPath& keyPath) {
    auto all = ReadBytes(keyPath);
    if (!Worked(all.has_value(), "AppendBytes Faile. ReadBytes Failed")) return false;
    all->insert(all->end(), value.begin(), value.end());
    return Worked(WriteBytes(*all, keyPath), "AppendBytes Fail. WriteBytes Failed");
}
bool KXKeyValueFile::WriteString(std::string_view value, const KeyPath& keyPath) {
    return Worked(WriteBytes(AsBytes(value), keyPath), "WriteStringFile Fail!! WriteBytes failed");
}
std::optional<std::string> KXKeyValueFile::ReadString(const KeyPath& keyPath) {
    const auto value = ReadBytes(keyPath);
    if (!Worked(value.has_value(), "ReadString Fail!! ReadBytes Failed")) return {};
    return std::string(AsText(*value));
}
bool KXKeyValueFile::AppendString(std::string_view value, const KeyPath& keyPath) {
    const auto all = ReadString(keyPath);
    return Worked(all.has_value(), "AppendString Fail. ReadString Failed") &&
           Worked(WriteString(*all + std::string(value), keyPath), "AppendString Fail. WriteString Failed");
}
bool KXKeyValueFile::Delete(const KeyPath& keyPath) {
    // Only "*" may stand for the whole store; an empty key has the same path.
    const std::string path = ToFilePath(keyPath);
    const bool named = !path.empty() || std::find(keyPath.begin(), keyPath.end(), "*") != keyPath.end();
    return Worked(named && KXFileUtil::DeletePath(ToAbsolutePath(path)), "Delete Fail. EncPath Failed");
}
bool KXKeyValueFile::ExistsKey(const KeyPath& keyPath) {
    return KXFileUtil::ExistsFile(ToAbsolutePath(ToFilePath(keyPath)));
}
bool KXKeyValueFile::UsableKey(const KeyPath& keyPath) {
    std::error_code error;
    return !std::filesystem::exists(ToAbsolutePath(ToFilePath(keyPath)), error);
}
