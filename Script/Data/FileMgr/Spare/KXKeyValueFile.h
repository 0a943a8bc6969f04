#pragma once
// Values kept one a file, by paths of keys: {"Lineup", "Slot1"} and {"Lineup/Slot1"} name the same. A part "*" ends the
// path, which then names the folder of all that begin so.
#include "Script/Game.h"

// Covers bytes with a key, over and over; the same again uncovers them. The first byte stays as it is.
class KXObfuscation {
public:
    KXObfuscation(bool encEnable, Bytes key) : m_EncEnable(encEnable && !key.empty()), m_Key(std::move(key)) {}
    Bytes EncBytes(std::span<const std::byte> input) const;

private:
    bool m_EncEnable;
    Bytes m_Key;

public:
    // Not called by the game itself.
    Bytes DecBytes(std::span<const std::byte> input) const { return EncBytes(input); }
};

struct KXKeyValueFile {
    using KeyPath = std::vector<std::string>;
    static bool WriteBytes(std::span<const std::byte> value, const KeyPath& keyPath);
    static std::optional<Bytes> ReadBytes(const KeyPath& keyPath);
    static bool AppendBytes(std::span<const std::byte> value, const KeyPath& keyPath);  // only to what is there
    static bool WriteString(std::string_view value, const KeyPath& keyPath);
    static std::optional<std::string> ReadString(const KeyPath& keyPath);
    static bool AppendString(std::string_view value, const KeyPath& keyPath);
    static bool Delete(const KeyPath& keyPath);
    static bool ExistsKey(const KeyPath& keyPath);
    static bool UsableKey(const KeyPath& keyPath);  // nothing stands there

    static std::string ToFilePath(const KeyPath& inputs);
    static std::string ToAbsolutePath(std::string_view path);

    // Not called by the game itself.
    // None if the key is taken.
    static std::optional<bool> WriteBytesSafe(std::span<const std::byte> value, const KeyPath& keyPath);
};
