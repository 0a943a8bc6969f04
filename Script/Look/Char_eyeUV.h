#pragma once
// Makes a toy on a screen blink: once or twice in a row, every few seconds.
#include "Script/Game.h"

class Char_eyeUV {
public:
    bool AreShut(float seconds);  // after so many more

private:
    float m_next = 0;  // seconds until they shut or open
    int m_blinksLeft = 0;
    bool m_shut = false;
};
