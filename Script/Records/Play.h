#pragma once

// Moments of play as the two clients of a match exchange them.

#include "Script/Game.h"

namespace PacketData {
struct pd_HitData;
struct pd_HitFlyHistory;
}  // namespace PacketData

namespace PacketData {

// A batter's swing.
struct pd_SwingData : Record {
    eDecisionToHit m_eDecision{};
    eDirectionNine m_eDirSwing{};
    float m_fPower{};
    Vec3 m_vDirection, m_vHitPos, vBallPos;
    bool m_bIsBunt{}, m_bPower{};
    int32_t m_nSkillValue{};
    std::shared_ptr<pd_HitData> m_HitData;
    FIELDS(m_eDecision, m_eDirSwing, m_fPower, m_vDirection, m_vHitPos, vBallPos, m_bIsBunt, m_bPower, m_nSkillValue,
           m_HitData)
};

// A hit.
struct pd_HitData : Record {
    float m_fPower{};
    Vec3 m_vDirection;
    bool m_bIsPointBalance{}, m_bBatBroken{}, m_bDistanceUp{};
    float m_fUpSwing{};
    eDirection3D m_eDirToHitFail{};
    float m_fHitTiming{};
    Vec3 m_vBallPos, m_vBeforeBallPos, m_vArriveBallPos;
    float fX{}, fX2{};
    FIELDS(m_fPower, m_vDirection, m_bIsPointBalance, m_bBatBroken, m_bDistanceUp, m_fUpSwing, m_eDirToHitFail,
           m_fHitTiming, m_vBallPos, m_vBeforeBallPos, m_vArriveBallPos, fX, fX2)
};

// A special skill's state for one card.
struct pd_SkillStateInfo : Record {
    int64_t m_iPlayerSeq{};
    int32_t m_iIndex{};
    float m_fValue{};
    FIELDS(m_iPlayerSeq, m_iIndex, m_fValue)
};

// A fielder's catch plan.
struct pd_CatchBallInfo : Record {
    int32_t m_iTicToStatOfWait{}, m_iTicToDefender{};
    float m_fLen{};
    eDefensePosition m_eDefPos{};
    std::shared_ptr<pd_HitFlyHistory> m_pBallHistory;
    bool m_bStop{};
    FIELDS(m_iTicToStatOfWait, m_iTicToDefender, m_fLen, m_eDefPos, m_pBallHistory, m_bStop)
};

// One tick of a ball's flight.
struct pd_HitFlyHistory : Record {
    int32_t m_iTic{}, m_iBoundCnt{}, m_iBoundFenceCnt{}, m_iBoundTic{};
    bool m_bIsStop{}, m_bIsUp{};
    Vec3 m_vPos, m_vDirection;
    float m_fSpeed{};
    FIELDS(m_iTic, m_iBoundCnt, m_iBoundFenceCnt, m_iBoundTic, m_bIsStop, m_bIsUp, m_vPos, m_vDirection, m_fSpeed)
};

// A throw.
struct pd_ThrowActionInfo : Record {
    float m_fThrowSpeed{}, m_fThrowHigh{};
    eBASE m_eThrowBase{};
    Vec3 m_vThrowPos;
    int32_t m_iDelayTic{};
    bool m_bIsError{};
    std::string m_eAim;
    Vec3 m_vThrowCatchPos;
    eDefensePosition m_eThrowCatchDefPos{}, m_eThrowerDefPos{};
    FIELDS(m_fThrowSpeed, m_fThrowHigh, m_eThrowBase, m_vThrowPos, m_iDelayTic, m_bIsError, m_eAim, m_vThrowCatchPos,
           m_eThrowCatchDefPos, m_eThrowerDefPos)
};

// A runner's order.
struct pd_RunParam : Record {
    std::string eAimRun, eRunType, eStopType;
    eBASE eDest{}, eAddDest{};
    eDirectionToDepth eDir{};
    Vec3 vDest, vDir;
    float fFadeValue{}, fStaticSpeed{}, fDealyTime{};
    bool bSendEventToLeave{};
    FIELDS(eAimRun, eRunType, eStopType, eDest, eAddDest, eDir, vDest, vDir, fFadeValue, fStaticSpeed, fDealyTime,
           bSendEventToLeave)
};

// A fielder's decision after a catch.
struct pd_CheckAIResultToCatchedAction : Record {
    bool bCheckOK{}, bThrowWait{};
    int32_t iCheckOut{};
    eEnterOrder eRunnerOfTag{}, eRunnerOfStandTag{};
    int32_t iWaitTagTic{};
    eBASE eBaseToTag{};
    eDirection eDirectionToBaseTag{};
    eEnterOrder eRunnerOfBaseTag{};
    bool bIsDirectForceOut{};
    eBASE eForceOutBase{};
    eEnterOrder eRunnerOfForceOut{};
    eBASE eBaseToDefense{};
    eEnterOrder eRunnerOfBaseDefense{};
    bool bIsBookingThrow{};
    eBASE eBaseToThrow{};
    std::string eAimToThrow;
    Vec3 vRelayToThrow;
    eDefensePosition eCatcherOfThrow{};
    std::string eThrowMotion;
    bool bIsPvPNowThrow{};
    eBASE eStartBase{}, eDestBase{};
    eEnterOrder eTagRunTarget{};
    bool bCatchIdleToStand{}, bThrowToHold{};
    Vec3 vOutFielderInGroundPos;
    FIELDS(bCheckOK, bThrowWait, iCheckOut, eRunnerOfTag, eRunnerOfStandTag, iWaitTagTic, eBaseToTag,
           eDirectionToBaseTag, eRunnerOfBaseTag, bIsDirectForceOut, eForceOutBase, eRunnerOfForceOut, eBaseToDefense,
           eRunnerOfBaseDefense, bIsBookingThrow, eBaseToThrow, eAimToThrow, vRelayToThrow, eCatcherOfThrow,
           eThrowMotion, bIsPvPNowThrow, eStartBase, eDestBase, eTagRunTarget, bCatchIdleToStand, bThrowToHold,
           vOutFielderInGroundPos)
};

// An umpire decision in PvP.
struct pd_JudgeDecision : Record {
    ePvPJudgeDecision eDecision{};
    eEnterOrder eOrder{};
    eBASE eBase{};
    eDefensePosition eDefender{};
    bool bCheck{};
    int32_t iForceDecisionTic = 60;
    std::optional<eBASE> eRunnerGained, eBatterGained;  // the last bases that eOrder and the batter have reached
    FIELDS(eDecision, eOrder, eBase, eDefender, bCheck, iForceDecisionTic, eRunnerGained, eBatterGained)
};

// A pitch's outcome as flags.
struct pd_PitchResult : Record {
    bool m_bIsStrike{}, m_bIsBall{}, m_bIsFourBall{}, m_bIsDeadBall{}, m_bIsFoul{}, m_bIsThreeBuntFoul{},
        m_bIsKeepHitter{}, m_bIsFlyOut{}, m_bIsForceOut{}, m_bIsTagOut{}, m_bIsStrikeOut{}, m_bIsNotOut{},
        m_bIsRunnerOut{};
    FIELDS(m_bIsStrike, m_bIsBall, m_bIsFourBall, m_bIsDeadBall, m_bIsFoul, m_bIsThreeBuntFoul, m_bIsKeepHitter,
           m_bIsFlyOut, m_bIsForceOut, m_bIsTagOut, m_bIsStrikeOut, m_bIsNotOut, m_bIsRunnerOut)
};

// The bases reached safely.
struct pd_BaseInfo : Record {
    eBASE m_eSafeBase{}, m_eMainSafe{};
    FIELDS(m_eSafeBase, m_eMainSafe)
};

}  // namespace PacketData
