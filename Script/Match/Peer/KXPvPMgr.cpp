#include "Script/Match/Peer/KXPvPMgr.h"

#include "Script/Framework/GameEvents.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/PacketLog.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Session/ServerInfo.h"

using namespace Network;
using namespace Tcp::PVP;

// ---- the room's messages

template<auto Handler, class M> void KXPvPMgr::Handle() {
    GroupPVP->AddHandler<M>([this](const M& message) { (this->*Handler)(message); });
}

template<class... M> void KXPvPMgr::PassToInbox() {
    (GroupPVP->AddHandler<M>([this](const M& message) {
        if (!IsMatchRunning() || Single::GameStep()->IsCurrentStep(eGameStep::TimeOutWait)) return;
        m_inbox.Add(std::make_shared<M>(message));
        m_inbox.Deliver();
    }),
     ...);
}

Routine<std::shared_ptr<JoinAck>> KXPvPMgr::InitGroup(PVPJoinType joinType) {
    Tcp::PVP::Join request;
    request.joinType = joinType;
    const auto joined = co_await ServerPVP->JoinGroup(m_roomIdx, request);
    GroupPVP = joined.first;
    const auto logAs = [this](std::string (*describe)(const Record&)) {
        return Callback<const Record&>(this, "PacketLog", [describe](const Record& message) {
            if (PvpLog::IsPvPLogWrite()) PvpLog::SetPvpPack(describe(message));
        });
    };
    GroupPVP->OnSend.Add(logAs(PacketLog::Sent));
    GroupPVP->OnProcess.Add(logAs(PacketLog::Received));

    Handle<&KXPvPMgr::OnDelay, S2C_Delay>();
    Handle<&KXPvPMgr::OnInplayReady, S2C_InplayReady>();
    Handle<&KXPvPMgr::GameContinueInfoHandler, S2C_GameContinueInfo>();
    Handle<&KXPvPMgr::OnPlayerChangeResponse, S2C_PlayerChangeResponse>();
    Handle<&KXPvPMgr::OnBettingPointNotify, S2C_BettingPointNotify>();
    Handle<&KXPvPMgr::OnPlayerDelayGame, S2C_PlayerDelayGame>();
    Handle<&KXPvPMgr::OnOpponentGiveup, S2C_OpponentGiveup>();
    Handle<&KXPvPMgr::OnShutdown, S2C_Shutdown>();
    Handle<&KXPvPMgr::OnFriendlyPvPAbstaining, C2C_FriendlyPvPAbstaining>();
    Handle<&KXPvPMgr::OnEmoji, C2C_Emoji>();
    Handle<&KXPvPMgr::OnPing, C2C_Ping>();
    PassToInbox<S2C_SelectBallType, C2C_CurrentGameStep, C2C_ChangeStepToDirect, C2C_HitPlayEnd, C2C_FoulEnd>();
    PassToInbox<C2C_EndSelectBallType, C2C_BallInfo, C2C_CheckBase>();
    PassToInbox<C2C_Bunt, C2C_SkillActiveInfo, C2C_Swing, C2C_PitchBallCatch, C2C_PitchDecision, C2C_CatcherCatch>();
    PassToInbox<C2C_Steal, C2C_Run, C2C_RunPos, C2C_RunStop, C2C_RunUturn, C2C_RenewDest, C2C_PossibleTagUp>();
    PassToInbox<C2C_HardCatch, C2C_CatchPlayerInfo, C2C_Catch, C2C_CatchMotion, C2C_CatchedAction, C2C_ThrowInfo>();
    PassToInbox<C2C_DefenderTargetPos, C2C_ChangeCatcher, C2C_FlowActionToSlowStopRunAim>();
    PassToInbox<C2C_JudgeDecision, C2C_AddScore>();
    PassToInbox<C2C_ChangePopup, C2C_ChangePlayer>();
    PassToInbox<S2C_RemoveUser, C2C_Talk>();  // known, but without a receiver
    SetReceiver(Call<&KXPvPMgr::OnCurrentGameStep>(this));
    co_return joined.second;
}

void KXPvPMgr::InitHandler() {
    TcpNetworkClient& client = *ServerPVP;
    client.OnPacketError.Add({this, "OnPacketError", [this](const PacketError& error) {
                                  // An end that the relay refuses is taken back by the record that follows.
                                  if (!IsEnding() || error.error_type != PacketErrorType::SyncError)
                                      ServerInfo::OnPacketError(error);
                              }});
    client.OnServerDelay.Add({this, "OnServerDelay", [this](bool) { SetDelay(); }});
    client.OnDisconnected.Add({this, "OnDisconnected", [this](bool requested, const std::string& reason, auto&&) {
                                   OnDisconnected(requested, reason);
                               }});
    client.OnNetworking.Add({this, "OnNetworking", [](bool) { ServerInfo::Instance()->OnWaitingChanged.Raise(); }});
    client.OnReconnecting.Add({this, "OnReconnecting", [this] { GroupPVP.reset(); }});
    client.OnReconnected.Add({this, "OnReconnected", [this] { ServerPVP->Start(OnReconnectedAsync()); }});
    client.AddHandler<Tcp::Session::Common::Disconnect>([this](const auto& notice) {
        Disconnect("The relay has closed the session");
        ServerInfo::Instance()->OnDisconnect(notice);
    });
    client.SetFlag(true, E_NETWORK_CLIENT_FLAGS::INIT_HANDLER);
}

void KXPvPMgr::OnTick() {
    if (IsMatchRunning()) m_inbox.Deliver();
}

void KXPvPMgr::OnCurrentGameStep(const C2C_CurrentGameStep& message) {
    Single::GameStep()->m_eCurrentEnemyUserGameStep = message.eStep;
    m_hasOpponentEndedPlay |= message.eStep == eGameStep::InPlayEnd;
}

void KXPvPMgr::OnEmoji(const C2C_Emoji& message) {
    Facts.opponentEmoji = {message.emoji_seq, Facts.opponentEmoji.count + 1};
}

void KXPvPMgr::OnPing(const C2C_Ping& message) { Facts.opponentPing = message.ping; }

void KXPvPMgr::OnBettingPointNotify(const S2C_BettingPointNotify& notice) {
    if (Single::Login()->IsThatMe(notice.request_account_idx)) Facts.betAsked = false;
    Facts.betting = std::make_shared<S2C_BettingPointNotify>(notice);
    OnBettingEvent event;
    event.noti = &notice;
    EventManager::Instance().TriggerEvent(event);
}

void KXPvPMgr::ResetKeptPlays() {
    m_listKxCathedInfo.clear();
    m_listKxThrowInfo.clear();
    if (KXGameState* state = Single::GameState()) state->ForgetPeerPlay();
}

void KXPvPMgr::ReSetActions() {
    m_inbox.ClearReceivers();
    m_inbox.DropWaiting();
    ResetKeptPlays();
}

// ---- the connection

bool KXPvPMgr::IsConnected() const { return ServerPVP && ServerPVP->IsConnected(); }

bool KXPvPMgr::IsMatchRunning() {
    const KXGameStepManager* steps = Single::GameStep();
    return steps && Single::Engine()->m_bIsStartEngin &&
           !steps->IsCurrentStep({eGameStep::None, eGameStep::InitUI, eGameStep::EndGame, eGameStep::EndGameScore});
}

int KXPvPMgr::GetPing() const {
    return ServerPVP ? ToInt(ServerPVP->PongAwaitedFor().value_or(ServerPVP->Ping()) * 1000) : 0;
}

float KXPvPMgr::GetPingTime() const {
    constexpr float Longest = 0.3f;
    return ServerPVP ? std::min(static_cast<float>(ServerPVP->Ping()), Longest) : 0;
}

void KXPvPMgr::Disconnect(const std::string& message) {
    GroupPVP.reset();
    m_reconnectOverlay.reset();
    if (!ServerPVP) return;
    TcpNetworkClient* client = std::exchange(ServerPVP, nullptr).Get();
    client->IsFinish = true;
    client->Disconnect(message);
    Destroy(&client->Object());
    Log("Disconnect ServerPVP is NULL. " + message);
}

// ---- sending

void KXPvPMgr::Request(std::shared_ptr<ITcpInvoke> request,
                       std::function<void(const std::shared_ptr<Record>&)> answered) {
    if (!KXNetworkController::IsItPossibleSend()) return;
    GroupPVP->Invoke(std::move(request), [answered = std::move(answered)](const RequestOutcome& outcome) {
        if (outcome.answer) answered(outcome.answer);
    });
}

void KXPvPMgr::FlushTeams() {
    for (KXTeam* team : {Single::TeamUser(), Single::TeamOpponent()}) team->Network->Flush();
}

void KXPvPMgr::SendCurrentStep(eGameStep step) {
    if (!IsReadyToSend() || IsEnding()) return;
    C2C_CurrentGameStep message;
    message.eStep = step;
    message.IgnoreFrame = true;
    GroupPVP->Send(Single::Login()->AccountIdx, message);
}

void KXPvPMgr::SendInplayReady() {
    if (!IsReadyToSend()) return;
    FlushTeams();  // the relay adds up the play's statistics at this meeting
    C2S_InplayReady message;
    message.SingleMode = Single::GameStep()->IsSinglePvPStep();
    GroupPVP->Send(message);
}
