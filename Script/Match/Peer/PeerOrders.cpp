#include "Script/Match/Peer/PeerOrders.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"

using namespace Tcp::PVP;

namespace PeerOrders {

namespace {

KXPvPMgr& Relay() { return *KXPvPMgr::Instance(); }
bool IsRanked() { return Single::GameInfo()->m_eGameMode == eGameMode::VexorLeague; }
bool IsStep(StepSet steps) { return Single::GameStep()->IsCurrentStep(steps); }

// ---- what is possible

// The opponent has yet to answer the user's bet. Also while the relay has not said how the bets stand.
bool IsOwnBetOpen() {
    const auto& betting = Relay().Facts.betting;
    if (!betting || Relay().Facts.betAsked) return true;
    const auto own = betting->betting_info.Get(Single::Login()->AccountIdx);
    return own && own->is_last_betting && betting->betting_state != eBettingState::BettingBoth;
}

eBettingType PossibleBet() {
    if (IsOwnBetOpen()) return eBettingType::None;
    switch (Relay().Facts.betting->betting_state) {
    case eBettingState::BettingWait: return eBettingType::Betting;
    case eBettingState::Betting: return eBettingType::Raise;
    default: return eBettingType::None;
    }
}

// Nobody bets on a thrown ball that may end the match, and the computer on none that is decided.
StepSet StepsToBet() {
    using enum eGameStep;
    if (Single::Login()->OpponentTeamID < 0) return StepSet::From(SelectBallType, Pitching);
    return Single::GameState()->IsLastInning() ? StepSet::From(SelectBallType, SelectBallSpeed)
                                               : StepSet::From(InPlayReady, GroundRuleDoublePlay) - GameSteps::HomeRun;
}

template<class Players> const KXActor* FindCard(const Players& players, int cardUid) {
    for (const auto& [key, player] : players)
        if (player->Info()->CardUID == cardUid) return player;
    return nullptr;
}

bool IsInPlay(const KXActor& player) {
    if (!Single::Engine()->IsAttackToUser())
        return Single::Engine()->GetActorToDefender(player.Info()->PlayerSeq, true);
    return &player == Single::Engine()->GetActorToNowHitter() || Single::GameState()->IsRunner(player.Info()->eOrderID);
}

bool MaySubstitute(const CtrlOrder& order) {
    if (!IsRanked() || Relay().Facts.substitutionRequest != PanelFacts::SubstitutionRequest::None ||
        Single::GameState()->m_iTimeOutCount >= GameConfig::TimeOutCount())
        return false;
    if (order.iValue == 0) return true;
    const KXTeam& team = *Single::TeamUser();
    const KXActor* incoming = FindCard(team.m_dicBenchPlayer, order.iValue);
    const KXActor* outgoing = FindCard(team.m_dicActorToEnter, order.iOther);
    return incoming && outgoing && IsInPlay(*outgoing) &&
           incoming->Info()->eGroupPosition() == outgoing->Info()->eGroupPosition() &&
           std::ranges::count(team.m_lstUsedPlayer, incoming->Info()->PlayerSeq) == 0;
}

bool HasEmoji(int slot) {
    const auto& profile = Single::TeamUser()->Info()->m_pd_TeamInfo;
    return profile && slot >= 0 && slot < std::ssize(profile->equip_emoji);
}

bool Allows(const CtrlOrder& order) {
    using enum eGameStep;
    const bool isRunning = Relay().IsReadyToSend() && !Relay().IsEnding() && !Relay().Facts.opponentGaveUp;
    const auto& away = Relay().Facts.opponentAway;
    switch (order.eOrder) {
    case eCtrlOrder::Bet: return isRunning && !away && IsStep(StepsToBet()) && PossibleBet() != eBettingType::None;
    case eCtrlOrder::Substitute:
        return isRunning && IsStep(StepSet::From(EnterPitcher, DecisionBall)) && MaySubstitute(order);
    case eCtrlOrder::GiveUp: return isRunning && (IsRanked() ? !IsOwnBetOpen() : Single::GameInfo()->FriendlyMode);
    case eCtrlOrder::ClaimWin: return isRunning && away && (away->mayClaim || !IsRanked());
    case eCtrlOrder::BatCursor:  // what only prepares the next pitch needs no other client yet
    case eCtrlOrder::BatCursorEnd:
    case eCtrlOrder::BatDirection:
    case eCtrlOrder::GuessArea:
    case eCtrlOrder::GuessPitch:
    case eCtrlOrder::SkillButton:
    case eCtrlOrder::Shift:
    case eCtrlOrder::Leave:
    case eCtrlOrder::Skip: return true;
    case eCtrlOrder::Emoji: return HasEmoji(order.iValue);
    case eCtrlOrder::ChangeHitter:
    case eCtrlOrder::ChangeRunner:
    case eCtrlOrder::ChangePitcher: return false;  // the other client would not hear of it
    case eCtrlOrder::Walk: return Single::GameState()->m_iPvPIntentionFourBall > 0;
    case eCtrlOrder::PickOff: return Single::GameState()->m_iPvPCheckCount > 0;
    case eCtrlOrder::LongLead: return Single::GameState()->m_iPvPStealCount > 0 && !IsStep({InPlayReady});
    case eCtrlOrder::Advance:
    case eCtrlOrder::Turn:
    case eCtrlOrder::AllAdvance:
    case eCtrlOrder::AllTurn: return IsStep({HitsPlay}) && !Single::GameStep()->GetCurrentStepClass()->m_bIsExitStep;
    default: return !IsStep({InPlayReady, TimeOutWait});  // the other client may not be there yet
    }
}

// ---- the orders

void Bet(const CtrlOrder&) {
    C2S_BettingPointRequest request;
    request.betting_type = PossibleBet();
    Relay().GroupPVP->Send(request);
    Relay().Facts.betAsked = true;
}

void Substitute(const CtrlOrder& order) {
    const KXActor* incoming = FindCard(Single::TeamUser()->m_dicBenchPlayer, order.iValue);
    const KXActor* outgoing = FindCard(Single::TeamUser()->m_dicActorToEnter, order.iOther);
    if (!incoming || !outgoing) return;
    C2S_PlayerChangeRequest request;
    request.in_player_seq = incoming->Info()->PlayerSeq;
    request.out_player_seq = outgoing->Info()->PlayerSeq;
    Relay().GroupPVP->Send(request);
    Relay().Facts.substitutionRequest = PanelFacts::SubstitutionRequest::Asked;
}

// A ranked match goes on to its result; a friendly one goes straight to the lobby.
void EndEarly(GameGiveupType type) {
    if (!IsRanked()) {
        Single::Engine()->Pause(true, ePauseReason::Notice);
        return Relay().SendEndGame(type, Call<&KXPvPMgr::GoOutGame>(&Relay()));
    }
    Single::GameState()->GameEndType = type;
    // The play is broken off, and the relay's result does not count what its end would add.
    Relay().SendEndGame(type, {});
    Single::GameStep()->ChangeStepToDirect(eGameStep::TimeOutWait);
    Single::GameStep()->ChangeStepToDirect(eGameStep::EndGame);
}

void GiveUp(const CtrlOrder&) {
    if (IsRanked()) return EndEarly(GameGiveupType::VexorLeagueGiveup);
    Relay().GroupPVP->Send(Single::Login()->AccountIdx, C2C_FriendlyPvPAbstaining());
    EndEarly(GameGiveupType::Giveup);
}

void ClaimWin(const CtrlOrder&) {
    const bool mayClaim = std::exchange(Relay().Facts.opponentAway, {})->mayClaim;
    EndEarly(IsRanked() ? GameGiveupType::VexorLeagueTimeout
             : mayClaim ? GameGiveupType::OpponentTimeout
                        : GameGiveupType::None);
}

void Leave(const CtrlOrder&) { Relay().GoOutGame(); }

// It shows on the user's side in any case; on the result screens nobody else sees it.
void Emoji(const CtrlOrder& order) {
    Relay().Facts.userEmoji = {order.iValue, Relay().Facts.userEmoji.count + 1};
    if (!Network::KXNetworkController::IsItPossibleSend()) return;
    C2C_Emoji message;
    message.emoji_seq = order.iValue;
    message.IgnoreFrame = true;
    Relay().GroupPVP->Send(Single::Login()->AccountIdx, message);
}

}  // namespace

void Bind(KXCtrlPort& port) {
    port.SetGate(Allows);
    port.Bind(eCtrlOrder::Bet, {&port, "Bet", Bet});
    port.Bind(eCtrlOrder::Substitute, {&port, "Substitute", Substitute});
    port.Bind(eCtrlOrder::GiveUp, {&port, "GiveUp", GiveUp});
    port.Bind(eCtrlOrder::ClaimWin, {&port, "ClaimWin", ClaimWin});
    port.Bind(eCtrlOrder::Leave, {&port, "Leave", Leave});
    port.Bind(eCtrlOrder::Emoji, {&port, "Emoji", Emoji});
}

}  // namespace PeerOrders
