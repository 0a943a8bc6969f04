#pragma once
// The power that pitcher and batter may each put into one pitch: KXActionPitcher::m_iPitchingPower and
// KXActionHitter::m_iHitterPower.
namespace Power {

enum : int { Kept, Chosen, Spent };

inline void Toggle(int& iPower) {
    if (iPower != Spent) iPower = iPower == Chosen ? Kept : Chosen;
}
inline void Spend(int& iPower) {
    if (iPower == Chosen) iPower = Spent;
}

}  // namespace Power
