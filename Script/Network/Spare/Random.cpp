/*
 * Draws numbers by feeding Value through the cipher's key step, so equal seeds give equal
 * sequences.
 */
#include "Script/Network/Spare/Random.h"

#include "Script/Network/Encryptor.h"

namespace Network {

Random::Random() : Value(DateTime::Now().ticks) {}

int64_t Random::Next() { return Value = Encryptor(0, 0, 0).NextValue(Value) / 10; }

int32_t Random::Next32() { return static_cast<int32_t>(Next() & INT32_MAX); }

int64_t Random::NextRange(int64_t lower, int64_t upper) {
    // Bounds of 3 and 5 take the remainder by 3; equal or reversed bounds return upper without
    // advancing Value.
    return lower >= upper ? upper : lower + Next() % (upper - lower + 1);
}

double Random::NextRange(double lower, double upper) {
    return lower == upper ? lower : lower + (upper - lower) * NextDouble();
}

}  // namespace Network
