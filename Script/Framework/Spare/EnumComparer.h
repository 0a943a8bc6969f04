#pragma once
// Compares and hashes enumeration values as the numbers that they are, for maps with such keys.
#include "Script/Game.h"

template<class M> struct EnumComparer {
    static constexpr bool Equals(M a, M b) { return a == b; }
    static constexpr int GetHashCode(M value) { return static_cast<int>(value); }
    constexpr bool operator()(M a, M b) const { return Equals(a, b); }
    constexpr size_t operator()(M value) const { return static_cast<size_t>(GetHashCode(value)); }
};
