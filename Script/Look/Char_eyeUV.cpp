#include "Script/Look/Char_eyeUV.h"

bool Char_eyeUV::AreShut(float seconds) {
    constexpr int MostBlinks = 2;
    constexpr float HalfABlink = 0.1f, ShortestRest = 1, LongestRest = 3;  // seconds
    m_next -= seconds;
    if (m_next > 0) return m_shut;
    if (m_blinksLeft == 0) {
        m_blinksLeft = Dice().Between(1, MostBlinks);
        m_next = Dice().Between(ShortestRest, LongestRest);
        return false;
    }
    m_shut = !m_shut;
    m_next = HalfABlink;
    m_blinksLeft -= m_shut ? 0 : 1;
    return m_shut;
}
