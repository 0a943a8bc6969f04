#pragma once
// What a match knows of the match against another player that it may be: the peer's delay and step. In a match against
// the computer all of it stays as it is made.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"
#include "Script/Match/Action/DefenderRecords.h"
#include "Script/Match/Peer/PanelFacts.h"

class KXPvPMgr {
public:
    struct KXCatchedAction {  // what the other client's fielder does with the ball
        int64_t iPlayerSeqID = 0;
        bool bIsNoIdle = false, bIsNoThrowToHold = false;
        CheckAIResultToCatchedAction pCatchedAction;
    };
    static KXPvPMgr* Instance() { return &Runtime::Current().Service<KXPvPMgr>(); }
    float GetPingTime() const { return m_fPingTime; }                               // seconds, one way
    int GetPing() const { return ToInt(static_cast<double>(m_fPingTime) * 1000); }  // milliseconds
    bool IsConnected() const { return m_bIsConnected; }

    PanelFacts Facts;
    eGameStep m_eSyncStep = eGameStep::None;
    bool m_bOtherDelay = false;  // the opponent has dropped out
    bool m_bDelay = false;       // this side's connection is late
    bool m_bReStartWait = false;
    bool IsSkip = false;  // catches up: waits are cut short
    bool m_bIsConnected = false;
    float m_fPingTime = 0;
    std::vector<KXCatchedAction> m_listKxCathedInfo;  // not yet carried out here
};
