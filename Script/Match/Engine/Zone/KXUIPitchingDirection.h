#pragma once
// The catcher's sign, as the strike zone shows it: a speech balloon with a mark for each of the pitcher's types, of
// which the signed one is lit.
#include "Script/Game.h"

struct KXUIPitchingDirection {
    static constexpr int TalkBallonHeightmin = 54, TalkBallonHeightMaxvalue = 98;  // screen units: one row, two rows
    static constexpr int MarksInRow = 3;

    void SetPitchTypeCount(int types) { count = types; }
    void ActiveDirection(int index) {
        lit = index;
        SetOff(false);
    }
    void DisablePitchDirection() { SetOff(true); }
    float GetOpenness() const {         // 0 to 1: it pops open and shut
        constexpr double Takes = 0.18;  // seconds
        const float part = Clamp01(static_cast<float>((Time().Now() - m_changedAt) / Takes));
        return isOff ? 1 - part : part;
    }
    int GetBalloonHeight() const { return count > MarksInRow ? TalkBallonHeightMaxvalue : TalkBallonHeightmin; }

    int count = 0;
    int lit = -1;  // -1: none
    bool isOff = true;

private:
    void SetOff(bool off) {
        if (std::exchange(isOff, off) != off) m_changedAt = Time().Now();
    }
    double m_changedAt = -1;
};
