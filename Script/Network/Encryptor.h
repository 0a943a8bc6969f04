#pragma once
// The cipher of message bodies, behind a two-byte header: XOR with a repeating key, then the body's length is added to
// each byte. It is part of the wire format and keeps nothing secret; TLS under the frames does that.
#include "Script/Game.h"

namespace Network {

class Encryptor {
public:
    static constexpr size_t HeaderSize = 2;

    Encryptor();  // the cipher of every message body
    Encryptor(int64_t key, int64_t keyIndex, int32_t keyAddend);

    Bytes Encrypt(std::span<const std::byte> plain) const;
    Bytes Decrypt(std::span<const std::byte> enciphered) const;  // throws std::invalid_argument without a header

    int64_t Key, KeyIndex;

private:
    uint8_t KeyByte(size_t position) const;

    int32_t enc_key;  // added to each next key

public:
    // Not called by the game itself.
    bool DecryptHeader(std::span<std::byte> enciphered) const;  // in place; whether it holds this key's index
    void NextKey();
    int64_t NextValue(int64_t value) const;
};

}  // namespace Network
