#pragma once
// What a base runner carries: his order, how far he has run it, and his bases.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

struct RunParam {  // an order to run: to a base, or to a point
    eRunnerAimToRun eAimRun = eRunnerAimToRun::None;
    eRunnerTypeToRun eRunType = eRunnerTypeToRun::None;     // follows the speed once the order is taken
    eRunnerTypeToStop eStopType = eRunnerTypeToStop::None;  // None: chosen on arrival
    eBASE eDest = eBASE::BASE_NONE;
    eBASE eAddDest = eBASE::BASE_NONE;  // one base more, taken up at the end of this run
    eDirectionToDepth eDir = eDirectionToDepth::None;
    Vec3 vDest, vDir;                        // zero: the next base; towards the target
    float fFadeValue = 0, fStaticSpeed = 0;  // seconds; a speed of 0 is that of the run type
    float fDealyTime = 0;                    // seconds until a thief starts
    bool bSendEventToLeave = true;
    bool bAddAdvance = false;  // adds a base to a run that is on

    void Initialize() { *this = {}; }
};

struct RunningInfo {
    RunParam m_pRunParam;
    eBASE m_eDest = eBASE::BASE_NONE, m_eNext = eBASE::BASE_NONE;
    eBASE m_eTurn = eBASE::BASE_NONE;  // where a turn leads
    eBASE m_eSteal = eBASE::BASE_NONE;
    eBASE m_eSafe = eBASE::BASE_NONE;  // of a forced advance
    float m_fSpeed = 0;                // metres a second
    Vec3 m_vTarget, m_vDirection;

    void Initialize() { *this = {}; }

    // Not called by the game itself.
    bool IsRunAim(eRunnerAimToRun aimRun) const { return m_pRunParam.eAimRun == aimRun; }
    bool IsRunType(eRunnerTypeToRun runType) const { return m_pRunParam.eRunType == runType; }
    void SetChangeDestBase(eBASE goalBase) { m_pRunParam.eDest = goalBase; }
};

struct BaseInfo {
    eBASE m_eSafeBase = eBASE::BASE_NONE;  // last recorded safe there
    eBASE m_eMainSafe = eBASE::BASE_HOME;  // held by right; home: the batter on his way to first
    int64_t m_lSafeOfEngineTic = 0;        // the match tick of the last safe
    int m_iDeviationTic = 0;               // by which the runner misjudges the ball

    void Initialize();  // the tick stays
    eBASE m_eSafe() const { return m_eSafeBase; }
    void m_eSafe(eBASE base);  // notes the tick
};

struct SendReNewTargetDestInfo {  // how far a renewal of the target has come
    bool bReturnValue = false;    // on to the next base
    int iPass = 0;                // one of RunnerPass.h
    eBASE eBaseOfNext = eBASE::BASE_NONE;
};

struct EventRunnerParam {  // with the four events of a runner
    eBASE eBase = eBASE::BASE_NONE, eMainBase = eBASE::BASE_NONE;
    eEnterOrder eRunnerID = eEnterOrder::NONE;
    bool bIsAdvance = false;
};
