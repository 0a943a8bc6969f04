#pragma once
// The power that pitcher and batter may each put into one pitch: KXActionPitcher::m_iPitchingPower and
// KXActionHitter::m_iHitterPower.
namespace Power {

enum : int { Kept, Chosen, Spent };

inline void Toggle(int& power) {
    if (power != Spent) power = power == Chosen ? Kept : Chosen;
}
inline void Spend(int& power) {
    if (power == Chosen) power = Spent;
}

}  // namespace Power
