#pragma once
// Plays a match by real touches on what the panels show, as a hurried player would.
#include <string_view>

class TouchPlayer {
public:
    void Play();  // call it once a frame, in the player's game

private:
    int m_frame = 0;
};
