#include "Script/Data/FileMgr/Spare/KXHash.h"

#include "engine/base/Hash.h"

std::string KXHash::GetMD5ToBuff(std::span<const std::byte> bytes) { return Upper(Md5(bytes)); }
std::string KXHash::GetSHA1ToBuff(std::span<const std::byte> bytes) { return Upper(Sha1(bytes)); }
std::string KXHash::GetMD5ToFile(const std::string& filePath) {
    const auto bytes = ReadFile(filePath);
    return bytes ? GetMD5ToBuff(*bytes) : "";
}
std::string KXHash::GetSHA1ToFile(const std::string& filePath) {
    const auto bytes = ReadFile(filePath);
    return bytes ? GetSHA1ToBuff(*bytes) : "";
}
