#include "Script/Network/Encryptor.h"

namespace Network {

namespace {
// Client and server must agree on these.
constexpr int32_t DefaultConstant = 0x5B1D7A63;
constexpr uint64_t Multiplier = 0x2545F4914F6CDD1D;
constexpr uint64_t Addend = 24593;

uint64_t Magnitude(uint64_t value) { return static_cast<int64_t>(value) < 0 ? 0 - value : value; }

int64_t KeyStep(int64_t value, int32_t extraAddend) {  // wraps around
    const uint64_t product = Magnitude(static_cast<uint64_t>(value) * Multiplier);
    return static_cast<int64_t>(Magnitude(product + static_cast<uint64_t>(extraAddend) + Addend));
}

void NeedHeader(size_t size) {
    if (size < Encryptor::HeaderSize) throw std::invalid_argument("An enciphered body is shorter than its header");
}
}  // namespace

Encryptor::Encryptor() : Encryptor(DefaultConstant, DefaultConstant, DefaultConstant) {}

Encryptor::Encryptor(int64_t key, int64_t keyIndex, int32_t keyAddend)
    : Key(key), KeyIndex(keyIndex), enc_key(keyAddend) {}

uint8_t Encryptor::KeyByte(size_t position) const { return static_cast<uint8_t>(Key >> (position % 8 * 8)); }

Bytes Encryptor::Encrypt(std::span<const std::byte> plain) const {
    Bytes out(plain.size() + HeaderSize);
    const auto offset = static_cast<uint8_t>(out.size());
    for (size_t i = 0; i < HeaderSize; ++i) out[i] = static_cast<std::byte>((KeyIndex >> (i * 8)) ^ KeyByte(i));
    for (size_t i = 0; i < plain.size(); ++i)
        out[i + HeaderSize] = static_cast<std::byte>((static_cast<uint8_t>(plain[i]) ^ KeyByte(i)) + offset);
    return out;
}

Bytes Encryptor::Decrypt(std::span<const std::byte> enciphered) const {
    NeedHeader(enciphered.size());
    Bytes plain(enciphered.size() - HeaderSize);
    const auto offset = static_cast<uint8_t>(enciphered.size());
    for (size_t i = 0; i < plain.size(); ++i)
        plain[i] = static_cast<std::byte>((static_cast<uint8_t>(enciphered[i + HeaderSize]) - offset) ^ KeyByte(i));
    return plain;
}

bool Encryptor::DecryptHeader(std::span<std::byte> enciphered) const {
    NeedHeader(enciphered.size());
    for (size_t i = 0; i < HeaderSize; ++i) enciphered[i] ^= std::byte{KeyByte(i)};
    return enciphered[0] == static_cast<std::byte>(KeyIndex) && enciphered[1] == static_cast<std::byte>(KeyIndex >> 8);
}

void Encryptor::NextKey() {
    ++KeyIndex;
    Key = NextValue(Key);
}

int64_t Encryptor::NextValue(int64_t value) const { return KeyStep(value, enc_key); }

}  // namespace Network
