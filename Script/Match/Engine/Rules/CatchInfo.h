#pragma once
// Short-lived notes of a play: who steals together, and who can catch the ball where.
#include "Script/Game.h"

struct HitFlyHistory;

struct StealRunInfo {
    eBASE m_eMainBase = eBASE::BASE_NONE;  // that he steals from
    eBASE m_eSafeBase = eBASE::BASE_NONE;  // that he has reached; none while he runs

    bool IsStealSuccess() const;
};

struct CatchBallInfo {
    int m_iTicToStatOfWait = 0;  // ticks of reaction
    int m_iTicToDefender = 0;    // ticks to the point; of a fake candidate its rank, smaller is better
    float m_fLen = 0;            // ticks from the first bounce to his catch
    eDefensePosition m_eDefPos = eDefensePosition::NONE;
    std::shared_ptr<const HitFlyHistory> m_pBallHistory;  // the point of the flight where he catches; always there
    bool m_bStop = false;                                 // a fake candidate stops at the point
};
