#pragma once
// A throw and a runner who reach first base or home at nearly the same time. Shortly before the throw arrives, the
// match stands still while the camera goes round the base. Never in a match between two players.
#include "Script/Framework/Enums/LineUp.h"

class KXBall;

class ClosePlay {
public:
    static constexpr int TriggerTic = 3;       // ticks before the throw arrives
    static constexpr int StandstillTics = 20;  // ticks for which the match then stands still

    void FrameMove(KXBall& ball);
    static bool IsNear(KXBall& ball);  // the base is about to be shown: a cut before it would be one too many

private:
    static eBASE Find(KXBall& ball, float ahead);  // within so many seconds from now
    static void Film(eBASE base);

    eBASE m_base = eBASE::BASE_NONE;  // at which it is expected
};
