#pragma once
// What the first match teaches while it is played. Outside the tutorial it takes no part.
#include "Script/Framework/KXEvent.h"

class KXInGameTutorialKXT {
public:
    void PlayToThrowBase1(const KXEventHandler&) {}
    void PlayToThrowBase2(const KXEventHandler&) {}
    bool m_bIsCtrlState6 = false;  // pitches go down the middle
    bool m_bIsCtrlState3 = false;  // runners run at this speed
    float m_fCtrlState3_RunSpeed = 0;
};
