#pragma once
// The seeded random generator. The same seed gives the same match, so adding or reordering draws changes matches.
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

// The dice of what runs just now: the match's in ticks, touches and orders, the show's elsewhere. The loop chooses.
Random& Dice();

// What a tick or a touch calls and only shows draws from the show's dice while one of these lives.
struct ShowDice {
    ShowDice();
    ~ShowDice();
    ShowDice(const ShowDice&) = delete;

private:
    Random* m_before;
};

// A subtractive generator that two clients seed alike.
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
