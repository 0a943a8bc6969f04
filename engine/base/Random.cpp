#include "engine/base/Random.h"

#include <limits>

#include "engine/base/Runtime.h"

namespace engine {

namespace {
uint64_t Scatter(uint64_t& state) {  // splitmix64
    uint64_t z = state += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return z ^ (z >> 31);
}
uint64_t Turn(uint64_t x, int by) { return (x << by) | (x >> (64 - by)); }
}  // namespace

Random::Random(uint64_t seed) { m_state = {Scatter(seed), Scatter(seed)}; }

uint64_t Random::Bits() {  // xoroshiro128**
    uint64_t a = m_state[0], b = m_state[1], result = Turn(a * 5, 7) * 9;
    b ^= a;
    m_state = {Turn(a, 24) ^ b ^ (b << 16), Turn(b, 37)};
    return result;
}
float Random::Unit() { return static_cast<float>(Bits() >> 40) * 0x1p-24f; }
int Random::Below(int count) {
    if (count <= 1) return 0;
    return static_cast<int>(((Bits() >> 32) * static_cast<uint64_t>(count)) >> 32);
}
int Random::Between(int low, int high) {
    if (low >= high) return low;
    auto span = static_cast<uint64_t>(static_cast<int64_t>(high) - low + 1);
    return static_cast<int>(low + static_cast<int64_t>(((Bits() >> 32) * span) >> 32));
}
float Random::Between(float low, float high) { return low == high ? low : low + (high - low) * Unit(); }

Random& Dice() { return *Runtime::Current().dice; }

ShowDice::ShowDice() {
    Runtime& runtime = Runtime::Current();
    m_before = runtime.dice;
    runtime.dice = &runtime.showDice;
}
ShowDice::~ShowDice() { Runtime::Current().dice = m_before; }

SubtractiveRandom::SubtractiveRandom(int32_t seed) {
    constexpr int32_t Big = std::numeric_limits<int32_t>::max();
    int32_t from = seed == std::numeric_limits<int32_t>::min() ? Big : seed < 0 ? -seed : seed;
    int32_t mj = 161803398 - from, mk = 1;
    m_table[0] = 0;
    m_table[55] = mj;
    for (int i = 1; i < 55; ++i) {
        int at = 21 * i % 55;
        m_table[at] = mk;
        mk = mj - mk;
        if (mk < 0) mk += Big;
        mj = m_table[at];
    }
    for (int round = 1; round < 5; ++round)
        for (int i = 1; i < 56; ++i) {
            m_table[i] = static_cast<int32_t>(static_cast<uint32_t>(m_table[i]) -
                                              static_cast<uint32_t>(m_table[1 + (i + 30) % 55]));
            if (m_table[i] < 0)
                m_table[i] = static_cast<int32_t>(static_cast<uint32_t>(m_table[i]) + static_cast<uint32_t>(Big));
        }
}
int32_t SubtractiveRandom::Next() {
    constexpr int32_t Big = std::numeric_limits<int32_t>::max();
    if (++m_next >= 56) m_next = 1;
    if (++m_nextP >= 56) m_nextP = 1;
    int32_t value =
        static_cast<int32_t>(static_cast<uint32_t>(m_table[m_next]) - static_cast<uint32_t>(m_table[m_nextP]));
    if (value == Big) --value;
    if (value < 0) value = static_cast<int32_t>(static_cast<uint32_t>(value) + static_cast<uint32_t>(Big));
    m_table[m_next] = value;
    return value;
}
double SubtractiveRandom::NextDouble() { return Next() * (1.0 / std::numeric_limits<int32_t>::max()); }
int32_t SubtractiveRandom::Next(int32_t below) { return static_cast<int32_t>(NextDouble() * below); }
int32_t SubtractiveRandom::Next(int32_t low, int32_t below) {
    return low + static_cast<int32_t>(NextDouble() * (static_cast<int64_t>(below) - low));
}

}  // namespace engine
