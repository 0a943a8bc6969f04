#pragma once
// Words and bytes: put together, taken apart, read from a buffer.
#include <cstring>

#include "Script/Game.h"

struct Macro {
    static constexpr int32_t MAKELONG(int16_t a, int16_t b) {
        return static_cast<int32_t>(static_cast<uint32_t>(static_cast<uint16_t>(b)) << 16 | static_cast<uint16_t>(a));
    }
    static constexpr int16_t LOWORD(int32_t a) { return static_cast<int16_t>(a); }
    static constexpr int16_t HIWORD(int32_t a) { return static_cast<int16_t>(a >> 16); }
    static constexpr int16_t MAKEWORD(uint8_t a, uint8_t b) { return static_cast<int16_t>(b << 8 | a); }
    static constexpr uint8_t LOBYTE(int16_t a) { return static_cast<uint8_t>(a); }
    static constexpr uint8_t HIBYTE(int16_t a) { return static_cast<uint8_t>(a >> 8); }
};

struct Util {
    using Data = std::span<const std::byte>;
    static bool ReadBool(std::byte boolValue) { return boolValue != std::byte{0}; }
    static std::byte WriteBool(bool boolValue) { return std::byte{boolValue}; }

    // They move the offset on. Zero past the end.
    static bool ToBoolean(Data rawData, size_t& offset) { return Take<uint8_t>(rawData, offset) != 0; }
    static uint16_t ToInt16(Data rawData, size_t& offset) { return Take<uint16_t>(rawData, offset); }
    static int32_t ToInt32(Data rawData, size_t& offset) { return Take<int32_t>(rawData, offset); }
    static int64_t ToInt64(Data rawData, size_t& offset) { return Take<int64_t>(rawData, offset); }
    static float ToSingle(Data rawData, size_t& offset) { return Take<float>(rawData, offset); }

    static bool ByteArraysEqual(Data b1, Data b2) { return std::equal(b1.begin(), b1.end(), b2.begin(), b2.end()); }
    template<class T>
        requires std::is_trivially_copyable_v<T>
    static Bytes StructToBytes(const T& data) {
        const auto bytes = std::as_bytes(std::span(&data, 1));
        return Bytes(bytes.begin(), bytes.end());
    }
    template<class T>
        requires std::is_trivially_copyable_v<T>
    static T BytesToStruct(Data buffer, size_t offset = 0) {
        return Take<T>(buffer, offset);
    }
    template<class M> static M StringToEnum(std::string_view stringEnum, M defaultValue) {  // exact names
        if (auto value = ValueOf<M>(stringEnum)) return *value;
        LogError("Util.StringToEnum<" + FullName(typeid(M)) + ">( " + std::string(stringEnum) + " )");
        return defaultValue;
    }

private:
    template<class T> static T Take(Data rawData, size_t& offset) {
        T value{};
        if (offset <= rawData.size() && sizeof(T) <= rawData.size() - offset)
            std::memcpy(&value, rawData.data() + offset, sizeof(T));
        offset += sizeof(T);
        return value;
    }
};
