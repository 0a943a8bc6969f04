#pragma once
// Digests of bytes and files.
#include "Script/Game.h"

// In upper-case hexadecimal digits; empty for a file that doesn't exist.
struct KXHash {
    static std::string GetMD5ToBuff(std::span<const std::byte> bytes);
    static std::string GetSHA1ToBuff(std::span<const std::byte> bytes);
    static std::string GetMD5ToFile(const std::string& filePath);
    static std::string GetSHA1ToFile(const std::string& filePath);
};
