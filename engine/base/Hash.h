#pragma once
// Digests, ciphers and identifiers.
#include <array>
#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Files.h"

namespace engine {

std::string Md5(std::span<const std::byte> bytes);  // digests as lower-case hexadecimal text
std::string Sha1(std::span<const std::byte> bytes);
std::string Sha256(std::span<const std::byte> bytes);
inline std::string Md5(std::string_view text) { return Md5(std::as_bytes(std::span(text.data(), text.size()))); }
inline std::string Sha1(std::string_view text) { return Sha1(std::as_bytes(std::span(text.data(), text.size()))); }
inline std::string Sha256(std::string_view text) { return Sha256(std::as_bytes(std::span(text.data(), text.size()))); }

std::string Base64(std::span<const std::byte> bytes);
std::optional<Bytes> FromBase64(std::string_view text);

// AES, block by block (ECB) with the usual padding; the key has 16, 24 or 32 bytes.
std::optional<Bytes> AesEncrypt(std::span<const std::byte> bytes, std::span<const std::byte> key);
std::optional<Bytes> AesDecrypt(std::span<const std::byte> bytes, std::span<const std::byte> key);

struct Guid {
    std::array<uint8_t, 16> bytes{};
    std::string Text() const;  // 8-4-4-4-12 digits
    static std::optional<Guid> Parse(std::string_view text);
    auto operator<=>(const Guid&) const = default;
};
Guid NewGuid();

}  // namespace engine
