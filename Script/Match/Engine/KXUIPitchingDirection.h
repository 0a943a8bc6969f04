#pragma once
// The catcher's sign, as the strike zone shows it: a speech balloon with a mark for each of the pitcher's types, of
// which the signed one is lit.

struct KXUIPitchingDirection {
    static constexpr int TalkBallonHeightmin = 54, TalkBallonHeightMaxvalue = 98;  // screen units: one row, two rows
    static constexpr int MarksInRow = 3;

    void SetPitchTypeCount(int types) { count = types; }
    void ActiveDirection(int index) {
        lit = index;
        isOff = false;
    }
    void DisablePitchDirection() { isOff = true; }
    int GetBalloonHeight() const { return count > MarksInRow ? TalkBallonHeightMaxvalue : TalkBallonHeightmin; }

    int count = 0;
    int lit = -1;  // -1: none
    bool isOff = true;
};
