#include "Script/Data/FileMgr/KXKeyValueFile.h"

#include "Script/Data/FileMgr/KXFileUtil.h"
#include "Script/Framework/KXUtil.h"
#include "engine/base/Hash.h"

Bytes KXObfuscation::EncBytes(std::span<const std::byte> input) const {
    Bytes output(input.begin(), input.end());
    if (m_EncEnable)
        for (size_t i = 1; i < output.size(); ++i) output[i] ^= m_Key[i % m_Key.size()];
    return output;
}

std::string KXKeyValueFile::ToFilePath(const KeyPath& inputs) {
    std::vector<std::string> listName;  // in base 64; a "/" in one leads a folder deeper
    for (const std::string& strInput : inputs)
        for (const std::string& strPart : KXFileUtil::SplitePath(strInput)) {
            if (strPart == "*") return Join(listName, "/");
            listName.push_back(Base64(AsBytes(strPart)));
        }
    return Join(listName, "/");
}
std::string KXKeyValueFile::ToAbsolutePath(std::string_view rPath) {
    return KXFileUtil::ToAbsolutePath("runtime_keyvalue") + "/" + std::string(rPath);
}

bool KXKeyValueFile::WriteBytes(std::span<const std::byte> value, const KeyPath& keyPath) {
    const std::string strFile = ToFilePath(keyPath);
    const bool bDone = !strFile.empty() && KXFileUtil::WriteFile(ToAbsolutePath(strFile), value);
    if (!bDone) KXUtil::LogWarning("WriteBytes Fail. WriteBytesFile Failed");
    return bDone;
}
std::optional<bool> KXKeyValueFile::WriteBytesSafe(std::span<const std::byte> value, const KeyPath& keyPath) {
    if (!UsableKey(keyPath)) return {};
    return WriteBytes(value, keyPath);
}
std::optional<Bytes> KXKeyValueFile::ReadBytes(const KeyPath& keyPath) {
    auto value = KXFileUtil::ReadFile(ToAbsolutePath(ToFilePath(keyPath)));
    if (!value) KXUtil::LogWarning("WriteBytes Fail. ReadBytesFile Failed");
    return value;
}
bool KXKeyValueFile::AppendBytes(std::span<const std::byte> value, const KeyPath& keyPath) {
    auto all = ReadBytes(keyPath);
    if (!all) {
        KXUtil::LogWarning("AppendBytes Faile. ReadBytes Failed");
        return false;
    }
    all->insert(all->end(), value.begin(), value.end());
    return WriteBytes(*all, keyPath);
}
std::optional<std::string> KXKeyValueFile::ReadString(const KeyPath& keyPath) {
    const auto value = ReadBytes(keyPath);
    return value ? std::optional(std::string(AsText(*value))) : std::nullopt;
}
bool KXKeyValueFile::Delete(const KeyPath& keyPath) {
    // Only "*" may stand for the whole store; an empty key has the same path.
    const std::string path = ToFilePath(keyPath);
    const bool named = !path.empty() || std::find(keyPath.begin(), keyPath.end(), "*") != keyPath.end();
    const bool bDone = named && KXFileUtil::DeletePath(ToAbsolutePath(path));
    if (!bDone) KXUtil::LogWarning("Delete Fail. EncPath Failed");
    return bDone;
}
bool KXKeyValueFile::ExistsKey(const KeyPath& keyPath) {
    return KXFileUtil::ExistsFile(ToAbsolutePath(ToFilePath(keyPath)));
}
bool KXKeyValueFile::UsableKey(const KeyPath& keyPath) {
    std::error_code error;
    return !std::filesystem::exists(ToAbsolutePath(ToFilePath(keyPath)), error);
}
