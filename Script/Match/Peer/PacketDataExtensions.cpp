#include "Script/Match/Peer/PacketDataExtensions.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/DefenderRecords.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Action/RunnerRecords.h"
#include "Script/Match/Ball/BallInfo.h"
#include "Script/Match/Engine/Rules/CatchInfo.h"
#include "Script/Records/Play.h"

namespace PacketData {

namespace {

template<class T> void Assign(T& to, const T& from) { to = from; }
template<class E>
    requires std::is_enum_v<E>
void Assign(std::string& to, E from) {
    to = NameOf(from);
}
template<class E>
    requires std::is_enum_v<E>
void Assign(E& to, const std::string& from) {
    to = KXUtil::StringToEnum<E>(from);
}

void Assign(std::shared_ptr<pd_HitFlyHistory>& to, const std::shared_ptr<const HitFlyHistory>& from) {
    if (from) to = PacketDataExtensions::ToPacketData(*from);
}
// The match counts on the point being there, whatever the peer has sent.
void Assign(std::shared_ptr<const HitFlyHistory>& to, const std::shared_ptr<pd_HitFlyHistory>& from) {
    to = std::make_shared<HitFlyHistory>(from ? PacketDataExtensions::ToData(*from) : HitFlyHistory());
}

// A structure and its record name their fields alike, so each of these serves both directions.

void CopyHitFlyHistory(auto& to, const auto& from) {
    Assign(to.m_iTic, from.m_iTic);
    Assign(to.m_iBoundCnt, from.m_iBoundCnt);
    Assign(to.m_iBoundFenceCnt, from.m_iBoundFenceCnt);
    Assign(to.m_iBoundTic, from.m_iBoundTic);
    Assign(to.m_bIsStop, from.m_bIsStop);
    Assign(to.m_bIsUp, from.m_bIsUp);
    Assign(to.m_vPos, from.m_vPos);
    Assign(to.m_vDirection, from.m_vDirection);
    Assign(to.m_fSpeed, from.m_fSpeed);
}

void CopyCatchBallInfo(auto& to, const auto& from) {
    Assign(to.m_iTicToStatOfWait, from.m_iTicToStatOfWait);
    Assign(to.m_iTicToDefender, from.m_iTicToDefender);
    Assign(to.m_fLen, from.m_fLen);
    Assign(to.m_eDefPos, from.m_eDefPos);
    Assign(to.m_pBallHistory, from.m_pBallHistory);
    Assign(to.m_bStop, from.m_bStop);
}

void CopyThrowActionInfo(auto& to, const auto& from) {
    Assign(to.m_fThrowSpeed, from.m_fThrowSpeed);
    Assign(to.m_fThrowHigh, from.m_fThrowHigh);
    Assign(to.m_eThrowBase, from.m_eThrowBase);
    Assign(to.m_vThrowPos, from.m_vThrowPos);
    Assign(to.m_iDelayTic, from.m_iDelayTic);
    Assign(to.m_bIsError, from.m_bIsError);
    Assign(to.m_eAim, from.m_eAim);
    Assign(to.m_vThrowCatchPos, from.m_vThrowCatchPos);
    Assign(to.m_eThrowCatchDefPos, from.m_eThrowCatchDefPos);
    Assign(to.m_eThrowerDefPos, from.m_eThrowerDefPos);
}

void CopyRunParam(auto& to, const auto& from) {
    Assign(to.eAimRun, from.eAimRun);
    Assign(to.eRunType, from.eRunType);
    Assign(to.eStopType, from.eStopType);
    Assign(to.eDest, from.eDest);
    Assign(to.eAddDest, from.eAddDest);
    Assign(to.eDir, from.eDir);
    Assign(to.vDest, from.vDest);
    Assign(to.vDir, from.vDir);
    Assign(to.fFadeValue, from.fFadeValue);
    Assign(to.fStaticSpeed, from.fStaticSpeed);
    Assign(to.fDealyTime, from.fDealyTime);
    Assign(to.bSendEventToLeave, from.bSendEventToLeave);
}

void CopyCheckAIResultToCatchedAction(auto& to, const auto& from) {
    Assign(to.bCheckOK, from.bCheckOK);
    Assign(to.bThrowWait, from.bThrowWait);
    Assign(to.iCheckOut, from.iCheckOut);
    Assign(to.eRunnerOfTag, from.eRunnerOfTag);
    Assign(to.eRunnerOfStandTag, from.eRunnerOfStandTag);
    Assign(to.iWaitTagTic, from.iWaitTagTic);
    Assign(to.eBaseToTag, from.eBaseToTag);
    Assign(to.eDirectionToBaseTag, from.eDirectionToBaseTag);
    Assign(to.eRunnerOfBaseTag, from.eRunnerOfBaseTag);
    Assign(to.bIsDirectForceOut, from.bIsDirectForceOut);
    Assign(to.eForceOutBase, from.eForceOutBase);
    Assign(to.eRunnerOfForceOut, from.eRunnerOfForceOut);
    Assign(to.eBaseToDefense, from.eBaseToDefense);
    Assign(to.eRunnerOfBaseDefense, from.eRunnerOfBaseDefense);
    Assign(to.bIsBookingThrow, from.bIsBookingThrow);
    Assign(to.eBaseToThrow, from.eBaseToThrow);
    Assign(to.eAimToThrow, from.eAimToThrow);
    Assign(to.vRelayToThrow, from.vRelayToThrow);
    Assign(to.eCatcherOfThrow, from.eCatcherOfThrow);
    Assign(to.eThrowMotion, from.eThrowMotion);
    Assign(to.bIsPvPNowThrow, from.bIsPvPNowThrow);
    Assign(to.eStartBase, from.eStartBase);
    Assign(to.eDestBase, from.eDestBase);
    Assign(to.eTagRunTarget, from.eTagRunTarget);
    Assign(to.bCatchIdleToStand, from.bCatchIdleToStand);
    Assign(to.bThrowToHold, from.bThrowToHold);
    Assign(to.vOutFielderInGroundPos, from.vOutFielderInGroundPos);
}

}  // namespace

#define CONVERSIONS(Play)                                                                                              \
    std::shared_ptr<pd_##Play> PacketDataExtensions::ToPacketData(const Play& play) {                                  \
        auto record = std::make_shared<pd_##Play>();                                                                   \
        Copy##Play(*record, play);                                                                                     \
        return record;                                                                                                 \
    }                                                                                                                  \
    Play PacketDataExtensions::ToData(const pd_##Play& record) {                                                       \
        Play play;                                                                                                     \
        Copy##Play(play, record);                                                                                      \
        return play;                                                                                                   \
    }

CONVERSIONS(HitFlyHistory)
CONVERSIONS(CatchBallInfo)
CONVERSIONS(ThrowActionInfo)
CONVERSIONS(RunParam)
CONVERSIONS(CheckAIResultToCatchedAction)

namespace {

template<class To, class From> void CopySwing(To& to, const From& from) {
    to.m_eDecision = from.m_eDecision;
    to.m_eDirSwing = from.m_eDirSwing;
    to.m_fPower = from.m_fPower;
    to.m_vDirection = from.m_vDirection;
    to.m_vHitPos = from.m_vHitPos;
    to.m_bIsBunt = from.m_bIsBunt;
}

template<class To, class From> void CopyHit(To& to, const From& from) {
    to.m_fPower = from.m_fPower;
    to.m_vDirection = from.m_vDirection;
    to.m_bIsPointBalance = from.m_bIsPointBalance;
    to.m_bBatBroken = from.m_bBatBroken;
    to.m_bDistanceUp = from.m_bDistanceUp;
    to.m_fUpSwing = from.m_fUpSwing;
    to.m_eDirToHitFail = from.m_eDirToHitFail;
    to.m_fHitTiming = from.m_fHitTiming;
    to.m_vBallPos = from.m_vBallPos;
    to.m_vBeforeBallPos = from.m_vBeforeBallPos;
    to.m_vArriveBallPos = from.m_vArriveBallPos;
    to.fX = from.fX;
    to.fX2 = from.fX2;
}

}  // namespace

std::shared_ptr<pd_SwingData> PacketDataExtensions::ToPacketData(const HitInfo& play) {
    auto record = std::make_shared<pd_SwingData>();
    CopySwing(*record, play);
    record->m_HitData = std::make_shared<pd_HitData>();
    if (play.m_pHitData) CopyHit(*record->m_HitData, *play.m_pHitData);
    return record;
}

HitInfo PacketDataExtensions::ToData(const pd_SwingData& record) {
    HitInfo play;
    CopySwing(play, record);
    play.m_bPower = record.m_bPower;
    play.m_pSwingInfo = std::make_shared<SwingInfo>();
    play.m_pHitData = std::make_shared<HitData>();
    play.m_pHitData->m_pSwingInfo = play.m_pSwingInfo;
    if (record.m_HitData) CopyHit(*play.m_pHitData, *record.m_HitData);
    return play;
}

}  // namespace PacketData
