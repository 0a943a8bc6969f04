/*
 * Wraps OpenSSL for digests, AES, base64 and random bytes, and turns identifiers into text and
 * back. The digests share Digest, which ends in the same Hex that Guid::Text uses, and both AES
 * directions share Aes. Guid::Text and Guid::Parse go through one order table, so each undoes the
 * other. Malformed input gives an empty optional, while a digest or random source that fails
 * throws.
 */
#include "engine/base/Hash.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace engine {

namespace {

const unsigned char* Raw(std::span<const std::byte> bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

// Two digits a byte, high half first, with zeros kept: 0x0a gives "0a".
std::string Hex(const unsigned char* bytes, size_t count) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (size_t i = 0; i < count; ++i) {
        text += digits[bytes[i] >> 4];
        text += digits[bytes[i] & 15];
    }
    return text;
}
std::string Digest(std::span<const std::byte> bytes, const EVP_MD* kind) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, &length, kind, nullptr))
        throw std::runtime_error("No digest of this kind");
    return Hex(digest, length);
}

std::optional<Bytes> Aes(std::span<const std::byte> bytes, std::span<const std::byte> key, bool encrypt) {
    // The key length alone picks the cipher, and any other length ends in an empty result.
    const EVP_CIPHER* cipher = key.size() == 16   ? EVP_aes_128_ecb()
                               : key.size() == 24 ? EVP_aes_192_ecb()
                               : key.size() == 32 ? EVP_aes_256_ecb()
                                                  : nullptr;
    if (!cipher) return std::nullopt;
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes when encrypting: 5 bytes become 16, and 16 become 32. One spare
    // block is therefore enough.
    Bytes out(bytes.size() + 16);
    auto* to = reinterpret_cast<unsigned char*>(out.data());
    int length = 0, rest = 0;
    // Update writes the blocks it can complete and Final puts the last one behind them. When
    // decrypting, Final fails if the input isn't whole blocks or the padding doesn't fit. A result
    // shows only that the padding fitted, not that the key was the right one.
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, Raw(key), nullptr, encrypt ? 1 : 0) ||
        !EVP_CipherUpdate(context.get(), to, &length, Raw(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + length, &rest)) {
        return std::nullopt;
    }
    out.resize(static_cast<size_t>(length + rest));
    return out;
}

}  // namespace

std::string Md5(std::span<const std::byte> bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha1(std::span<const std::byte> bytes) { return Digest(bytes, EVP_sha1()); }
std::string Sha256(std::span<const std::byte> bytes) { return Digest(bytes, EVP_sha256()); }

std::string Base64(std::span<const std::byte> bytes) {
    // Four characters for each started group of three bytes, and one for the zero that
    // EVP_EncodeBlock appends: 4 bytes need 8 + 1. The resize below drops that zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Raw(bytes), static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}
std::optional<Bytes> FromBase64(std::string_view text) {
    if (text.empty()) return Bytes{};
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    // Checked here because EVP_DecodeBlock itself skips white space around the text. An equals
    // sign anywhere but in the last two places is refused too, as it isn't in the alphabet.
    if (text.size() % 4 ||
        text.substr(0, text.size() - padding)
                .find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/") !=
            std::string_view::npos) {
        return std::nullopt;
    }
    Bytes bytes(text.size() / 4 * 3);
    int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                 reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (length < 0) return std::nullopt;
    // The decoder counts padding as zero bytes: "QQ==" decodes to 3 bytes, of which 3 - 2 = 1 is
    // real.
    bytes.resize(static_cast<size_t>(length) - padding);
    return bytes;
}

std::optional<Bytes> AesEncrypt(std::span<const std::byte> bytes, std::span<const std::byte> key) {
    return Aes(bytes, key, true);
}
std::optional<Bytes> AesDecrypt(std::span<const std::byte> bytes, std::span<const std::byte> key) {
    return Aes(bytes, key, false);
}

// Where the bytes stand in the text: its first three groups are numbers, kept lowest byte first.
static constexpr size_t GuidOrder[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};

std::string Guid::Text() const {
    unsigned char ordered[16];
    // Bytes 00 01 02 up to 0f thus read "03020100-0504-0706-0809-0a0b0c0d0e0f".
    for (size_t i = 0; i < 16; ++i) ordered[i] = bytes[GuidOrder[i]];
    std::string text = Hex(ordered, 16);
    // From the back, so that a dash doesn't shift the places still to come.
    for (size_t at : {20, 16, 12, 8}) text.insert(at, "-");
    return text;
}
std::optional<Guid> Guid::Parse(std::string_view text) {
    Guid guid;
    size_t digits = 0;
    for (char c : text) {
        // Dashes and braces are skipped wherever they stand; only the 32 digits count.
        if (c == '-' || c == '{' || c == '}') continue;
        int value = c >= '0' && c <= '9'   ? c - '0'
                    : c >= 'a' && c <= 'f' ? c - 'a' + 10
                    : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                           : -1;
        // A 33rd digit must be refused before it indexes past the end of GuidOrder.
        if (value < 0 || digits >= 32) return std::nullopt;
        // Two digits in turn go to one byte, the first moved up by the second: "a7" makes 0x0a,
        // then 0xa7. Digits 0 and 1 land in bytes[3].
        uint8_t& byte = guid.bytes[GuidOrder[digits++ / 2]];
        byte = static_cast<uint8_t>(byte << 4 | value);
    }
    return digits == 32 ? std::optional(guid) : std::nullopt;
}
Guid NewGuid() {
    Guid guid;
    if (RAND_bytes(guid.bytes.data(), static_cast<int>(guid.bytes.size())) != 1)
        throw std::runtime_error("No random bytes");
    // bytes[7] is the high byte of the third group, so that group begins with 4 in the text.
    guid.bytes[7] = static_cast<uint8_t>((guid.bytes[7] & 0x0f) | 0x40);  // marked as random
    // The top two bits become 10, so the fourth group begins with 8, 9, a or b.
    guid.bytes[8] = static_cast<uint8_t>((guid.bytes[8] & 0x3f) | 0x80);
    return guid;
}

}  // namespace engine
