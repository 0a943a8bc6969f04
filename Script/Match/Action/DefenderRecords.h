#pragma once
// What a fielder is doing: one small record for each duty, and the decision about a ball that he has caught. The action
// owns them and clears them for every play.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"
#include "Script/Match/Action/States/eStateToDefender.h"

struct KXTransform;

struct CatchActionInfo {                                         // drawn when the ball is hit
    NAMED_ENUM(eNotCatch, None = 0, Error, Mistake, DelayCatch)  // how it fails
    eNotCatch m_eNotCatch = eNotCatch::None;
    bool m_bIsInFieldFly = false;
    bool m_bHardCatchCheck = false;  // he may slide and dive for it

    void Initialize() { *this = {}; }
    bool IsPreProcessingToCatchRun() const {  // marked as fumbling or missing the ball
        return m_eNotCatch == eNotCatch::Error || m_eNotCatch == eNotCatch::Mistake;
    }
};

struct IdleActionInfo {
    eDefenderAimToWait m_eAimWait = eDefenderAimToWait::None;

    void Initialize() { *this = {}; }
    bool IsIdleForCatchBall() const;  // waits for a ball that still moves or that somebody holds
};

struct RunActionInfo {
    float m_fSpeed = 0;  // metres a second; 0: stands
    float m_fHommingAngle = 0;
    eBASE m_eTargetBase = eBASE::BASE_NONE;
    Vec3 m_vTargetPos;                              // zero: no point
    Vec3 m_vDirection;                              // at the start of the run
    Vec3 m_vArrivalLookPos;                         // where to face then; zero: nowhere
    Vec3 m_vTargetDirection;                        // velocity of what he runs at, to lead it
    const KXTransform* m_pRunTarget = nullptr;      // a runner, the ball, a fielder
    const KXTransform* m_pLookingTarget = nullptr;  // what he watches while he runs
    bool m_IsSetTargetToRun = false;
    eDefenderTypeToRun m_eRunType = eDefenderTypeToRun::None;
    eDefenderAimToRun m_eAimRun = eDefenderAimToRun::None;

    void Initialize() { *this = {}; }
    bool IsRunType(eDefenderTypeToRun type) const { return m_eRunType == type; }
    bool IsAimRun(eDefenderAimToRun aim) const { return m_eAimRun == aim; }
    void SetTargetPos(Vec3 pos) { m_vTargetPos = pos; }
    void SetTargetTransformToRun(const KXTransform* target) {
        m_pRunTarget = target;
        m_IsSetTargetToRun = target != nullptr;
    }
};

struct ThrowActionInfo {  // his throw, or the one that he expects: every fielder gets a copy of what is shared
    float m_fThrowSpeed = 0;
    float m_fThrowHigh = 0;  // highest rise of the flight
    eBASE m_eThrowBase = eBASE::BASE_NONE;
    Vec3 m_vThrowPos;             // where the ball really goes
    int m_iDelayTic = 0;          // ticks that the receiver lets pass before he runs after a throw beside him
    bool m_bIsWaitThrow = false;  // the motion is due and has not begun
    bool m_bIsError = false;      // far beside the target
    bool m_bIsRealThrow = false;  // has begun
    eThrowAim m_eAim = eThrowAim::None;
    eStateToDefender m_eThrowMotion = eStateToDefender::Idle_StandOfWithBall;
    int64_t m_SyncTic = 0;                                          // ticks behind the other client
    Vec3 m_vThrowCatchPos;                                          // where it is to be received
    eDefensePosition m_eThrowCatchDefPos = eDefensePosition::NONE;  // by whom
    eDefensePosition m_eThrowerDefPos = eDefensePosition::NONE;

    void Initialize() {
        eStateToDefender motion = m_eThrowMotion;
        *this = {};
        m_eThrowMotion = motion;
    }
    bool IsThrowCatcher(eDefensePosition position) const { return m_eThrowCatchDefPos == position; }
    bool IsThrowWaitting() const { return m_bIsWaitThrow; }
    bool isMyCatch() const {  // a throw is planned or on its way, whoever receives it
        return m_eThrowBase != eBASE::BASE_NONE || m_eThrowerDefPos != eDefensePosition::NONE;
    }
};

struct BackUpActionInfo {
    eBASE m_eBaseOfBackUp = eBASE::BASE_NONE;
    eDefensePosition m_eDefenderOfBackUp = eDefensePosition::NONE;

    void Initialize() { *this = {}; }
};

struct RelayActionInfo {                     // as the man between an outfielder and the bases
    const KXTransform* m_pTarget = nullptr;  // whose throw he relays; none: no relay
    Vec3 m_vTargetPos;                       // where he stands for the base at m_vBroadCastBase
    eDefensePosition m_eDefPos = eDefensePosition::NONE;
    Vec3 m_vBroadCastBase{-1, -1, -1};  // no base lies there: the next question computes anew

    void Initialize() { *this = {}; }
};

struct TagRunActionInfo {                                                   // he runs at a runner with the ball
    eBASE m_eStartBase = eBASE::BASE_NONE, m_eDestBase = eBASE::BASE_NONE;  // the bases between which
    eEnterOrder m_eTagRunTarget = eEnterOrder::NONE;

    void Initialize() { *this = {}; }
};

struct BaseTagActionInfo {
    bool m_bOnTaggin = false;  // the glove is down
    eBASE m_eTagBase = eBASE::BASE_NONE;
    eEnterOrder m_eTagRunner = eEnterOrder::NONE;
    eDirection eTagDir = eDirection::None;

    void Initialize() { *this = {}; }
};

// What to do with a caught ball. Carried out is the first that is set: a tag, a run, a throw, keeping it.
struct CheckAIResultToCatchedAction {
    bool bForceRelay = false;   // the way is too far for a direct throw; a booked throw stays booked
    bool bCheckOK = false;      // decided
    bool bThrowWait = false;    // a tag throw is held back in this tick
    int iCheckOut = INT32_MAX;  // ticks of the throw minus those of the runner; the smaller, the surer the out

    eEnterOrder eRunnerOfTag = eEnterOrder::NONE;       // he has run into the fielder
    eEnterOrder eRunnerOfStandTag = eEnterOrder::NONE;  // he runs past
    int iWaitTagTic = 0;
    eBASE eBaseToTag = eBASE::BASE_NONE;
    eDirection eDirectionToBaseTag = eDirection::None;
    eEnterOrder eRunnerOfBaseTag = eEnterOrder::NONE;

    bool bIsDirectForceOut = false;  // he stands on the base
    eBASE eForceOutBase = eBASE::BASE_NONE;
    eEnterOrder eRunnerOfForceOut = eEnterOrder::NONE;
    eBASE eBaseToDefense = eBASE::BASE_NONE;  // he runs there himself
    eEnterOrder eRunnerOfBaseDefense = eEnterOrder::NONE;

    bool bIsBookingThrow = false;  // the user has chosen the base
    eBASE eBaseToThrow = eBASE::BASE_NONE;
    eThrowAim eAimToThrow = eThrowAim::None;
    Vec3 vRelayToThrow;  // a throw to a man; zero: none
    eDefensePosition eCatcherOfThrow = eDefensePosition::NONE;
    eStateToDefender eThrowMotion = eStateToDefender::StandingCatch_Mid;
    bool bIsPvPNowThrow = false;  // the deciding client has really begun it

    eBASE eStartBase = eBASE::BASE_NONE, eDestBase = eBASE::BASE_NONE;  // of a run at a runner
    eEnterOrder eTagRunTarget = eEnterOrder::NONE;

    bool bCatchIdleToStand = false;  // afterwards he stands with the ball
    bool bThrowToHold = false;       // he keeps it
    Vec3 vOutFielderInGroundPos;     // an outfielder jogs in to here; zero: he doesn't
};

struct ThrowStart {  // how a throw has begun
    bool bStarted = false;
    int iWaitTic = 0;  // until the motion begins
    bool bError = false;
    bool bSavesBatter = false;  // by the error: a good throw would have beaten him to his base
};

// How a decision about a caught ball is carried out.
struct CatchedActionFlags {
    bool bIsNoIdle = false;         // with nothing to do he doesn't go to wait
    bool bIsNoThrowToHold = false;  // nor into the motion of keeping the ball
    bool bPvPPass = true;           // made here; a client that replays takes the other's decision instead
    bool bNotStop = false;          // the two-player layers go on although nothing is decided
    bool bIdlePass = false;         // a fielder who waits holds a throw back too, until its receiver is there
};
// For one who is in a motion already, which goes on if nothing comes of it.
inline constexpr CatchedActionFlags WhileBusy{.bIsNoIdle = true, .bIsNoThrowToHold = true, .bNotStop = true};

// Limits of a fielder's search for the place of his catch.
struct CatchSearch {
    int iTicToDelay = 0;  // before he can start
    float fDistToLimit = std::numeric_limits<float>::max();
    bool bFumbled = false;  // it counts only once it has bounced, and in foul ground too
};

// Where a throw goes.
struct ThrowAimed {
    Vec3 vPos;
    int iDelayTic = 0;
    bool bError = false;  // a throwing error; a hard one goes far beside
    bool bHard = false;
};
// A throw with all that chance and skills decide about it.
struct ThrowPlan {
    eStateToDefender eMotion = eStateToDefender::Throw_Normal;
    eBASE eBase = eBASE::BASE_NONE;
    eThrowAim eAim{};
    eDefensePosition eCatcher = eDefensePosition::NONE;
    Vec3 vCatchPos;  // where the receiver expects it
    ThrowAimed aim;
    float fSpeed = 0;
    std::optional<int> iWaitTic;  // none: until the receiver can be there
};
