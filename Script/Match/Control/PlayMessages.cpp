#include "Script/Match/Control/PlayMessages.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/PacketDataExtensions.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;

namespace PlayMessages {

void SendSwing(const std::function<void()>& swing) {
    const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter();
    if (!batter) return;
    const std::shared_ptr<HitInfo> before = batter->m_pHitInfo;
    const Vec3 ballPosition = Single::Engine()->GetCurrentBall()->GetPosition();
    swing();
    if (batter->m_pHitInfo == before) return;
    C2C_Swing message;
    message.SwingData = PacketDataExtensions::ToPacketData(*batter->m_pHitInfo);
    message.SwingData->vBallPos = ballPosition;
    message.SwingData->m_bPower = batter->m_iHitterPower == Power::Chosen;
    message.SwingData->m_nSkillValue = batter->Info()->SkillRecordInfo.nSkillStateValue;
    Roles::SendAsBatter(message);
}

void SendSelectBallType(ePitchType type) {
    C2S_SelectBallType request;
    request.eType = type;
    if (KXPvPMgr::Instance()->IsReadyToSend()) KXPvPMgr::Instance()->GroupPVP->Send(request);
}

void SendEndSelectBallType(float gaugeTime) {
    C2C_EndSelectBallType message;
    message.fGaugeTime = gaugeTime;
    message.eShift = Single::GameState()->m_eSimulCtrlShiftMode;
    message.nSkillState_catcher = Single::Engine()->GetActionToCatcher()->Info()->SkillRecordInfo.nSkillStateValue;
    message.nSkillState_Pitcher = Single::Engine()->GetActionToPitcher()->Info()->SkillRecordInfo.nSkillStateValue;
    Roles::SendAsFielder(message);
}

void SendBallInfo() {
    const KXActionPitcher& pitcher = *Single::Engine()->GetActionToPitcher();
    const PitchInfo& pitch = pitcher.m_pPitchInfo;
    C2C_BallInfo message;
    message.m_fGaugeSpeed = pitch.m_fGaugeSpeed;
    message.m_fGaugeControll = pitch.m_fGaugeControll;
    message.m_vPitchPos = {pitch.m_vPitchPos.x, pitch.m_vPitchPos.y};
    message.m_bIntentionFourBall = pitch.m_bIntentionFourBall;
    message.m_bIsMistake = pitch.m_bIsMistake;
    message.m_eErrorDirection = pitch.m_eErrorDirection;
    message.m_vErrorPos = {pitch.m_vErrorPos.x, pitch.m_vErrorPos.y};
    message.m_bErrorCatch = Single::Engine()->GetActionToCatcher()->m_pCatchInfo.m_bErrorCatch;
    message.m_bPower = pitcher.m_bPowerBall;
    message.m_IndexBallRotationVariation = pitch.m_indexVariation;
    message.m_bPitchingPower = pitcher.m_iPitchingPower == Power::Chosen;
    Roles::SendAsFielder(message);
}

void SendCheckBase(eBASE base) {
    const KXPlayerInfo& pitcher = *Single::Engine()->GetActorToPitcher()->Info();
    const KXActionHitter* runner = Single::GameState()->GetActionToMainSafeBase(base);
    C2C_CheckBase message;
    message.eCheckBase = base;
    message.vRunnerPos = runner ? runner->Actor->GetPosition(true) : Vec3{};
    message.nSkillValue = pitcher.IsAutoCheckSkill() ? pitcher.SkillRecordInfo.nSkillStateValue : -1;
    Roles::SendAsFielder(message);
}

void PvPError() {
    KXGameState& state = *Single::GameState();
    state.InitToStartInPlay_Defender();
    C2C_HardCatch errors;
    KXUtil::ForEachToDefender([&](KXActionDefender* fielder) { fielder->SetHitsDefendding_PvP(errors.dicHardCatch); });
    const bool passesThrough = KXUtil::RandomTrue(state.CalculateErrorPassThroughPercent());
    const Vec3 low = passesThrough ? Vec3{} : state.CalculateLowErrorDirection();
    errors.vFlyError = state.vPvPFlyError = KXGameState::CalculateFlyErrorDirection();
    errors.vLowError = state.PvPLowError = {low.x, low.y, low.z, 0};
    Roles::SendAsFielder(errors);

    state.ExceptionFakeCatch();
    state.m_bIsDefensive = true;
    const auto pack = [](const KXGameState::CatchInfo& plan) {
        return plan ? PacketDataExtensions::ToPacketData(*plan) : nullptr;
    };
    C2C_CatchPlayerInfo plans;
    plans.m_pFlyCatchInfo = pack(state.m_pFlyCatchInfo);
    plans.m_pBoundCatchInfo = pack(state.m_pBoundCatchInfo);
    plans.m_pFlyFakeCatchInfo = pack(state.m_pFlyFakeCatchInfo);
    plans.m_pBoundFakeCatchInfo = pack(state.m_pBoundFakeCatchInfo);
    for (const auto& [position, plan] : state.dicCatchBallInfo)
        if (plan) plans.dicCatchBallInfo.push_back(pack(plan));
    for (const auto& [position, plan] : state.dicFakeCatchBallInfo)
        if (plan) plans.dicFakeCatchBallInfo.push_back(pack(plan));
    Roles::SendAsFielder(plans);
}

void StartPitch(float seconds) {
    const KXTimerKXT& timer = *Single::Timer();
    KXPvPMgr::Instance()->m_windUpTick = timer.FrameCount() + timer.GetFixedTicToSec(seconds);
}

}  // namespace PlayMessages
