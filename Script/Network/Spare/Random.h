#pragma once
#include "Script/Game.h"

namespace Network {

// A seeded generator on the cipher's key step, which gives the same numbers on every machine.
class Random {
public:
    Random();  // seeded by the time
    explicit Random(int64_t seed) : Value(seed) {}

    int64_t Next();
    bool NextBool() { return Next() % 2 == 0; }
    int64_t NextRange(int64_t lower, int64_t upper);  // both ends included
    double NextRange(double lower, double upper);
    int32_t Next32();
    double NextDouble() { return Next32() / double{INT32_MAX}; }

    int64_t Value;
};

}  // namespace Network
