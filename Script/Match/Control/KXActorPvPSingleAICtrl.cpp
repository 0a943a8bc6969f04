#include "Script/Match/Control/KXActorPvPSingleAICtrl.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Control/PlayMessages.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;

void KXActorPvPSingleAICtrl_Hitter::ReadyHitter(const KXActorCtrlArgs& args) {
    m_isReady = true;
    KXActorAICtrl_Hitter::ReadyHitter(args);
}

void KXActorPvPSingleAICtrl_Hitter::SetActionToBunt() {
    if (m_isReady) PlayMessages::SendSwing([this] { KXActorAICtrl_Hitter::SetActionToBunt(); });
}

void KXActorPvPSingleAICtrl_Hitter::SetActionToSwing(bool isAISwing, float tickPart) {
    if (!m_isReady) return;
    PlayMessages::SendSwing([=, this] { KXActorAICtrl_Hitter::SetActionToSwing(isAISwing, tickPart); });
}

void KXActorPvPSingleAICtrl_Pitcher::EndCheckBase(const KXActorCtrlArgs& args) {
    if (m_hasChosen) KXActorAICtrl_Pitcher::EndCheckBase(args);
}

void KXActorPvPSingleAICtrl_Pitcher::SelectBallType(const KXActorCtrlArgs&) {
    const ePitchType type = Single::Coach()->GetPitchType();
    const Vec2 aim = Single::Coach()->GetPitchPos(type);
    Pitcher()->m_pPitchInfo.SetPitchPos({aim.x, aim.y, 0});
    m_hasChosen = true;
    KXPvPMgr::Instance()->SetReceiver(Call<&KXActorPvPSingleAICtrl_Pitcher::OnEventSelectedPitchType>(this));
    PlayMessages::SendSelectBallType(type);
}

void KXActorPvPSingleAICtrl_Pitcher::OnEventSelectedPitchType(const S2C_SelectBallType& notice) {
    if (Single::GameStep()->IsCurrentStep(eGameStep::SelectBallType)) SetPitchType(notice.eType);
}

void KXActorPvPSingleAICtrl_Pitcher::StartPitch(const KXActorCtrlArgs& args) {
    if (!m_hasChosen) return;
    KXActorAICtrl_Pitcher::StartPitch(args);
    Pitcher()->DrawErrorPos();  // the relay has to know where the pitch arrives
    PlayMessages::SendEndSelectBallType(0);
    PlayMessages::SendBallInfo();
}

void KXActorPvPSingleAICtrl_Defender::StartHitsDefense(const KXActorCtrlArgs& args) {
    if (Single::Hard()->m_bIsNoDefendding) return KXActorAICtrl_Defender::StartHitsDefense(args);
    PlayMessages::PvPError();
}
