#include "Script/Data/FileMgr/Spare/KXHash.h"

#include "engine/base/Hash.h"

std::string KXHash::GetMD5ToBuff(std::span<const std::byte> pBuff) { return Upper(Md5(pBuff)); }
std::string KXHash::GetSHA1ToBuff(std::span<const std::byte> pBuff) { return Upper(Sha1(pBuff)); }
std::string KXHash::GetMD5ToFile(const std::string& strFilePath) {
    const auto bytes = ReadFile(strFilePath);
    return bytes ? GetMD5ToBuff(*bytes) : "";
}
std::string KXHash::GetSHA1ToFile(const std::string& strFilePath) {
    const auto bytes = ReadFile(strFilePath);
    return bytes ? GetSHA1ToBuff(*bytes) : "";
}
