#pragma once
// Seeded random generators. A simulation with the same seed and inputs repeats itself exactly, as long as it draws the
// same numbers in the same order.
#include <array>
#include <cstdint>

namespace engine {

class Random {
public:
    explicit Random(uint64_t seed = 0);
    uint64_t Bits();
    float Unit();                          // in [0, 1)
    int Below(int count);                  // 0 to count - 1
    int Between(int low, int high);        // both ends included; equal ends come back without a draw
    float Between(float low, float high);  // equal ends come back without a draw
    bool Chance(float part) { return Unit() < part; }

private:
    std::array<uint64_t, 2> m_state;
};

// The generator in use now. The loop sets it: Runtime::matchDice during ticks and input, Runtime::showDice otherwise.
Random& Dice();

// While one of these lives, Dice is Runtime::showDice. For code that runs in a tick or on input, but decides nothing:
// effects, sounds, stored options.
struct ShowDice {
    ShowDice();
    ~ShowDice();
    ShowDice(const ShowDice&) = delete;

private:
    Random* m_before;
};

// A subtractive generator. Its sequence is fixed, since two clients that seed it alike must draw the same numbers.
class SubtractiveRandom {
public:
    explicit SubtractiveRandom(int32_t seed);
    int32_t Next();               // 0 to 2147483646
    int32_t Next(int32_t below);  // 0 to below - 1
    int32_t Next(int32_t low, int32_t below);
    double NextDouble();  // in [0, 1)

private:
    int32_t m_table[56];
    int m_next = 0, m_nextP = 21;
};

}  // namespace engine
