#pragma once

// What the two clients of a match tell each other.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct pd_CatchBallInfo;
struct pd_CheckAIResultToCatchedAction;
struct pd_JudgeDecision;
struct pd_PitchResult;
struct pd_RunParam;
struct pd_SwingData;
struct pd_ThrowActionInfo;
}  // namespace PacketData
namespace Tcp::PVP {
struct DefenderTargetPos;
struct FlowActionToSlowStopRunAim;
}  // namespace Tcp::PVP

namespace Tcp::PVP {

using namespace PacketData;

// The pitching side starts the pitch gauge.
struct C2C_EndSelectBallType : Network::TcpGroupC2C {
    eSimulCtrlShift eShift{};
    float fGaugeTime{};
    int32_t nSkillState_catcher{}, nSkillState_Pitcher{};
    FIELDS_AFTER(Network::TcpGroupC2C, eShift, fGaugeTime, nSkillState_catcher, nSkillState_Pitcher)
};

// The pitch is thrown.
struct C2C_BallInfo : Network::TcpGroupC2C {
    float m_fGaugeSpeed{}, m_fGaugeControll{};
    Vec2 m_vPitchPos;
    bool m_bIntentionFourBall{}, m_bIsMistake{};
    eDirection m_eErrorDirection{};
    Vec2 m_vErrorPos;
    bool m_bErrorCatch{};
    eBallPower m_bPower{};
    OrderedMap<int32_t, std::vector<float>> m_IndexBallRotationVariation;
    bool m_bPitchingPower{};  // he has put all his power into this pitch
    FIELDS_AFTER(Network::TcpGroupC2C, m_fGaugeSpeed, m_fGaugeControll, m_vPitchPos, m_bIntentionFourBall, m_bIsMistake,
                 m_eErrorDirection, m_vErrorPos, m_bErrorCatch, m_bPower, m_IndexBallRotationVariation,
                 m_bPitchingPower)
};

// The pitcher tries a pick-off.
struct C2C_CheckBase : Network::TcpGroupC2C {
    eBASE eCheckBase{};
    Vec3 vRunnerPos;
    int32_t nSkillValue{};
    FIELDS_AFTER(Network::TcpGroupC2C, eCheckBase, vRunnerPos, nSkillValue)
};

// A pitched ball is caught on the fly.
struct C2C_PitchBallCatch : Network::TcpGroupC2C {
    Vec3 vSyncCatchPos;
    FIELDS_AFTER(Network::TcpGroupC2C, vSyncCatchPos)
};

// The pitching step has decided the pitch.
struct C2C_PitchDecision : Network::TcpGroupC2C {
    std::shared_ptr<pd_PitchResult> result;
    eGameStep eStep{};
    FIELDS_AFTER(Network::TcpGroupC2C, result, eStep)
};

// The catcher caught the pitch.
struct C2C_CatcherCatch : Network::TcpGroupC2C {
    eGameStep eStep{};
    bool bBall{}, bStrike{};
    FIELDS_AFTER(Network::TcpGroupC2C, eStep, bBall, bStrike)
};

// The batter changes stance.
struct C2C_Bunt : Network::TcpGroupC2C {
    bool bBunt{};
    FIELDS_AFTER(Network::TcpGroupC2C, bBunt)
};

// The batter swings or bunts.
struct C2C_Swing : Network::TcpGroupC2C {
    bool bRapidSwing{};
    std::shared_ptr<pd_SwingData> SwingData;
    bool bSkillActive{};
    FIELDS_AFTER(Network::TcpGroupC2C, bRapidSwing, SwingData, bSkillActive)
};

// A batter's special skill reports a step.
struct C2C_SkillActiveInfo : Network::TcpGroupC2C {
    int64_t iSeqID{};
    int32_t iSkillData1{}, iSkillData2{};
    Vec2 vSkillData;
    bool bIsActive{};
    FIELDS_AFTER(Network::TcpGroupC2C, iSeqID, iSkillData1, iSkillData2, vSkillData, bIsActive)
};

// A runner is ordered to steal or to stop.
struct C2C_Steal : Network::TcpGroupC2C {
    eEnterOrder eOrder{};
    Vec3 vPos;
    bool bSteal{}, bStealLong{};
    FIELDS_AFTER(Network::TcpGroupC2C, eOrder, vPos, bSteal, bStealLong)
};

// A runner starts to run.
struct C2C_Run : Network::TcpGroupC2C {
    int64_t iSeqId{};
    bool bHitStep{};
    Vec3 vPos;
    std::shared_ptr<pd_RunParam> RunParam;
    FIELDS_AFTER(Network::TcpGroupC2C, iSeqId, bHitStep, vPos, RunParam)
};

// The positions of runners are synchronised (after a hit, on a steal).
struct C2C_RunPos : Network::TcpGroupC2C {
    OrderedMap<int64_t, Vec3> listPos;
    FIELDS_AFTER(Network::TcpGroupC2C, listPos)
};

// A runner stops.
struct C2C_RunStop : Network::TcpGroupC2C {
    int64_t iSeqId{};
    std::string eRun, eStop;
    Vec3 vPos;
    FIELDS_AFTER(Network::TcpGroupC2C, iSeqId, eRun, eStop, vPos)
};

// A runner turns back.
struct C2C_RunUturn : Network::TcpGroupC2C {
    int64_t iSeqId{};
    bool bIsLineToTurn{};
    Vec3 vDirection;
    eBASE eTurnBase{};
    float fDecreaseSpeedAtRunning{};
    Vec3 vPos;
    FIELDS_AFTER(Network::TcpGroupC2C, iSeqId, bIsLineToTurn, vDirection, eTurnBase, fDecreaseSpeedAtRunning, vPos)
};

// A runner's target base changes.
struct C2C_RenewDest : Network::TcpGroupC2C {
    int32_t iPass{};
    eBASE eNext{}, eDest{};
    eEnterOrder eOrder{};
    FIELDS_AFTER(Network::TcpGroupC2C, iPass, eNext, eDest, eOrder)
};

// A runner may tag up.
struct C2C_PossibleTagUp : Network::TcpGroupC2C {
    int64_t iSeqId{};
    FIELDS_AFTER(Network::TcpGroupC2C, iSeqId)
};

// The fielding side has drawn its fielding errors for a batted ball.
struct C2C_HardCatch : Network::TcpGroupC2C {
    Vec4 vFlyError, vLowError;
    using Draws = std::vector<std::optional<bool>>;  // none is absent; a vector<bool> can't be described
    OrderedMap<int64_t, Draws> dicHardCatch;         // by fielder
    FIELDS_AFTER(Network::TcpGroupC2C, vFlyError, vLowError, dicHardCatch)
};

// The fielding side has chosen who catches.
struct C2C_CatchPlayerInfo : Network::TcpGroupC2C {
    std::shared_ptr<pd_CatchBallInfo> m_pFlyCatchInfo, m_pBoundCatchInfo, m_pFlyFakeCatchInfo, m_pBoundFakeCatchInfo;
    std::vector<std::shared_ptr<pd_CatchBallInfo>> dicCatchBallInfo, dicFakeCatchBallInfo;
    FIELDS_AFTER(Network::TcpGroupC2C, m_pFlyCatchInfo, m_pBoundCatchInfo, m_pFlyFakeCatchInfo, m_pBoundFakeCatchInfo,
                 dicCatchBallInfo, dicFakeCatchBallInfo)
};

// A fielder catches the ball.
struct C2C_Catch : Network::TcpGroupC2C {
    eDefensePosition ePosition{};
    FIELDS_AFTER(Network::TcpGroupC2C, ePosition)
};

// A fielder of the deciding side starts a real (not feigned) catch motion.
struct C2C_CatchMotion : Network::TcpGroupC2C {
    eDefensePosition ePosition{};
    std::string eMotion;
    FIELDS_AFTER(Network::TcpGroupC2C, ePosition, eMotion)
};

// A fielder decided what to do after the catch.
struct C2C_CatchedAction : Network::TcpGroupC2C {
    int64_t iSeqID{};
    bool bIsNoIdle{}, bIsNoThrowToHold{};
    std::shared_ptr<pd_CheckAIResultToCatchedAction> pCatchedAction;
    FIELDS_AFTER(Network::TcpGroupC2C, iSeqID, bIsNoIdle, bIsNoThrowToHold, pCatchedAction)
};

// A fielder throws.
struct C2C_ThrowInfo : Network::TcpGroupC2C {
    std::string ThrowMotion;
    int32_t iWaitTic{};
    bool bError{};
    int32_t skillValue{};
    std::vector<int32_t> skillBuffValue;
    std::shared_ptr<pd_ThrowActionInfo> ThrowInfo;
    int64_t m_iPlayerSeq{};
    bool bSavesBatter{};  // by its error: a good throw would have beaten him to his base
    FIELDS_AFTER(Network::TcpGroupC2C, ThrowMotion, iWaitTic, bError, skillValue, skillBuffValue, ThrowInfo,
                 m_iPlayerSeq, bSavesBatter)
};

// The catching fielder is handed over.
struct C2C_ChangeCatcher : Network::TcpGroupC2C {
    bool bStartThrow{}, bPass{};
    eDefensePosition eDefender{}, eCatcher{};
    int32_t iChangeCatcher{};
    FIELDS_AFTER(Network::TcpGroupC2C, bStartThrow, bPass, eDefender, eCatcher, iChangeCatcher)
};

// Fielders got new targets; once a tick.
struct C2C_DefenderTargetPos : Network::TcpGroupC2C {
    std::vector<std::shared_ptr<DefenderTargetPos>> list;
    FIELDS_AFTER(Network::TcpGroupC2C, list)
};

// Fielders slowed to a stop; once a tick.
struct C2C_FlowActionToSlowStopRunAim : Network::TcpGroupC2C {
    std::vector<std::shared_ptr<FlowActionToSlowStopRunAim>> list;
    FIELDS_AFTER(Network::TcpGroupC2C, list)
};

// Where a fielder runs to, and where it stood when it was told.
struct DefenderTargetPos : Record {
    int64_t iSeqId{};
    Vec3 vTargetPos;
    int32_t iTargetIndex{};
    Vec3 vSyncPos;
    FIELDS(iSeqId, vTargetPos, iTargetIndex, vSyncPos)
};

// Where a fielder slowed down, and where it looks.
struct FlowActionToSlowStopRunAim : Record {
    int64_t iSeqID{};
    eDefensePosition eDefender{};
    Vec3 vPos, vRotate;
    FIELDS(iSeqID, eDefender, vPos, vRotate)
};

// A run scores (sent by the judge).
struct C2C_AddScore : Network::TcpGroupC2C {
    eEnterOrder eRunner{};
    int32_t iScore{};
    eGameStep eSendStep{};
    FIELDS_AFTER(Network::TcpGroupC2C, eRunner, iScore, eSendStep)
};

// The fielding side's action decides a play (tag, catch, run stop, game-mode change).
struct C2C_JudgeDecision : Network::TcpGroupC2C {
    std::shared_ptr<pd_JudgeDecision> pDecision;
    FIELDS_AFTER(Network::TcpGroupC2C, pDecision)
};

// A batted-ball play or a walk ends.
struct C2C_HitPlayEnd : Network::TcpGroupC2C {
    eGameStep eNextStep{};
    FIELDS_AFTER(Network::TcpGroupC2C, eNextStep)
};

// A foul play ends.
struct C2C_FoulEnd : Network::TcpGroupC2C {
    FIELDS_AFTER(Network::TcpGroupC2C)
};

// The match jumps straight to a step (a walk given by the pitching side, a steal play).
struct C2C_ChangeStepToDirect : Network::TcpGroupC2C {
    eGameStep eStep{};
    FIELDS_AFTER(Network::TcpGroupC2C, eStep)
};

// The step manager enters a step.
struct C2C_CurrentGameStep : Network::TcpGroupC2C {
    eGameStep eStep{};
    FIELDS_AFTER(Network::TcpGroupC2C, eStep)
};

// The player-change popup opens or closes.
struct C2C_ChangePopup : Network::TcpGroupC2C {
    eActorType eType{};
    bool bOn{};
    FIELDS_AFTER(Network::TcpGroupC2C, eType, bOn)
};

// A player is substituted.
struct C2C_ChangePlayer : Network::TcpGroupC2C {
    eActorType eType{};
    eEnterOrder eOrder{};
    FIELDS_AFTER(Network::TcpGroupC2C, eType, eOrder)
};

// A quick-talk phrase is sent.
struct C2C_Talk : Network::TcpGroupC2C {
    ePvPTalk eTalk{};
    FIELDS_AFTER(Network::TcpGroupC2C, eTalk)
};

// An emoji is shown to the opponent.
struct C2C_Emoji : Network::TcpGroupC2C {
    int32_t emoji_seq{};
    FIELDS_AFTER(Network::TcpGroupC2C, emoji_seq)
};

// The sender abandons a friendly match.
struct C2C_FriendlyPvPAbstaining : Network::TcpGroupC2C {
    FIELDS_AFTER(Network::TcpGroupC2C)
};

// The sender's time to the relay server in seconds; at most every 3 s.
struct C2C_Ping : Network::TcpGroupC2C {
    float ping{};
    FIELDS_AFTER(Network::TcpGroupC2C, ping)
};

struct C2C_CheckUnreceivedMessage : Network::TcpGroupC2C {
    FIELDS_AFTER(Network::TcpGroupC2C)
};

}  // namespace Tcp::PVP
