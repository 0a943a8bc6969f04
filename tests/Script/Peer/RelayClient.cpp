#include "tests/Script/Peer/RelayClient.h"

#include <bit>

#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"

namespace {

constexpr size_t KeptMessages = 50;

Routine<> LogIn(NetAddress server, uint64_t player) {
    Single::Data()->Load(eSceneType::InGame);
    while (!Single::Data()->IsLoadComplate()) co_await NextFrame();
    ServerInfo& session = *ServerInfo::Instance();
    session.ServiceType = "IP";
    session.ServerURL = server.Text();
    ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
    std::string token = std::to_string(player);
    token.resize(64, 'a');
    co_await session.LoginToServer(token, Format("member{0}", player), PacketData::LoginPlatform::Guest);
    if (const auto match = session.m_ConnectAck->pvp_server_connect_info) KXPvPMgr::Instance()->Rejoin(match);
}

std::string LineScore() {
    std::string text;
    for (const KXTeam* team : {Single::Engine()->GetTeamToAway(), Single::Engine()->GetTeamToHome()}) {
        text += Format("score {0}:", team->Info()->iTotalScore);
        for (const auto& [inning, line] : team->Info()->dicRecordInfo)
            if (line.iScore > 0) text += Format(" {0} in inning {1}", line.iScore, inning);
        text += "\n";
    }
    return text;
}

std::string Situation() {
    const auto state = MatchRecord::GetDebugInfo(0);
    std::string text = Format("inning {0}{1}, count {2}-{3}, {4} out, pitch {5} of {6} to {7}, runners",
                              state.NowInning, state.IsBottom ? "b" : "t", state.BallCount, state.StrikeCount,
                              state.OutCount, Single::Engine()->GetActorToPitcher()->RecordToPitcher.iPitchCount,
                              state.PvPNowPitcherSeq, state.PvPNowHitterSeq);
    for (eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        text += Format(" {0}", state.SafePlayerOrder.Get(base));
    return text + "\n";
}

// A record's counters in the order in which it declares them.
template<class Record> std::string Counters(const Record& record) {
    std::string text;
    for (int count : std::bit_cast<std::array<int, sizeof(Record) / sizeof(int)>>(record))
        text += Format(" {0}", count);
    return text;
}

// Where a hit is fielded differs a little between the clients. Each reports only its own team's long hits.
std::string RecordOf(const KXPlayerInfo& player) {
    BatterPlayerRecordInfo batting = player.ServerBatterRecord;
    batting.iLongHit = 0;
    return Format("record of {0}: batting{1}, pitching{2}; ", player.PlayerSeq, Counters(batting),
                  Counters(player.ServerPitcherRecord));
}

// While a batter holds his swing back between two pitches, only his own client counts what that is worth.
float PowerWithoutCharge(KXPlayerInfo& player) {
    KXSkillRecordInfo& record = player.SkillRecordInfo;
    const int charge = record.GetSkillRecord(eSkillRecord::Ike_Step);
    record.SetSkillRecord(eSkillRecord::Ike_Step, 0);
    const float power = player.RealPower();
    record.SetSkillRecord(eSkillRecord::Ike_Step, charge);
    return power;
}

// The first word of a line says when it is compared.
std::string LineUps(bool withStats) {
    std::string text;
    for (const KXTeam* team : {Single::Engine()->GetTeamToAway(), Single::Engine()->GetTeamToHome()}) {
        for (const auto& [orderID, actor] : team->m_dicActorToEnter) {
            KXPlayerInfo& player = *actor->Info();
            text += Format("player {0} {1} {2}\n", orderID, player.PlayerSeq, player.eDefensePos);
            if (withStats)
                text += Format("stats of {0} (card {1}): {2} {3} {4} {5} {6}\n", player.PlayerSeq, player.CardUID,
                               PowerWithoutCharge(player), player.RealContact(), player.RealRunSpeed(),
                               player.RealThrowing(), player.RealDefend());
            text += RecordOf(player) + "\n";
        }
        text += "records of who has left: ";  // a client that was started anew has none
        for (const int64_t playerSeq : team->m_lstUsedPlayer)
            if (const KXActor* hasLeft = team->m_dicBenchPlayer.Get(playerSeq)) text += RecordOf(*hasLeft->Info());
        text += "\n";
    }
    return text;
}

}  // namespace

RelayClient::RelayClient(const Setup& setup)
    : bot(setup.seed), m_runtime(std::make_unique<Runtime>(setup.content, setup.seed)) {
    Do([&] {
        ListenLog(Callback<const LogLine&>(nullptr, "RelayClient", [this](const LogLine& line) {
            constexpr std::string_view Expected[] = {"TcpNetworkClient] Disconnected", "ServerInfo.OnDisconnected",
                                                     "PacketError:SyncError"};  // an end that the relay refuses
            const bool isExpected =
                std::ranges::any_of(Expected, [&](std::string_view text) { return line.text.find(text) != text.npos; });
            if (line.level >= Level::Error && !isExpected) errors.push_back(line.text + line.stack);
        }));
        if (setup.transport) UseTransport(setup.transport);
        ServerInfo::Instance()->ports.ShowPopup = [this](SessionPopup popup) {
            if (popup.ok) m_popup = popup.ok;
        };
        KXPvPMgr::Instance()->OnEnterGame.Add({nullptr, "RelayClient", [this] { seen = {}; }});
        PvpLog::OnPvpPack().Add({nullptr, "RelayClient", [this](const std::string& line) {
                                     if (line.find("TargetPos") != line.npos) return;
                                     lastMessages.push_back(line);
                                     if (lastMessages.size() > KeptMessages) lastMessages.pop_front();
                                 }});
        engine::Run(LogIn(setup.server, setup.player));
    });
}

RelayClient::~RelayClient() {
    Do([] { TheLoop().Quit(); });
}

bool RelayClient::HasMatch() {
    return Do([] { return Single::Scene()->IsCurrentScene(eSceneType::InGame); });
}

bool RelayClient::IsAtTitle() {
    return Do([] { return Single::Scene()->IsCurrentScene(eSceneType::Login); });
}

bool RelayClient::IsIdle() {
    return !HasMatch() && Do([] { return ServerInfo::CanSend() && !ServerInfo::IsWaiting(); });
}

int64_t RelayClient::Account() {
    return Do([] { return Single::Login()->AccountIdx; });
}

void RelayClient::Step() {
    if (isFrozen) return;
    Do([this] {
        TheLoop().Step();
        WatchRoom();
        if (confirmsPopups && m_popup) std::exchange(m_popup, {})();
        if (!HasMatch() || !Single::GameStep() || !Single::Engine()->m_bIsStartEngin) return;
        WatchSteps();
        if (meddle) meddle();
        player ? player() : bot.Act();
        if (seen.result && leavesResult) Single::ActorCtrl()->Port().Leave();
    });
}

void RelayClient::WatchRoom() {
    const KXPvPMgr& relay = *KXPvPMgr::Instance();
    if (m_room.lock() != relay.GroupPVP && relay.GroupPVP)
        relay.GroupPVP->OnSend.Add({nullptr, "RelayClient", [this](const Record& message) { NoteSent(message); }});
    m_room = relay.GroupPVP;
    if (!seen.steps.empty() && relay.Facts.pEndGame) seen.result = relay.Facts.pEndGame;
}

void RelayClient::NoteSent(const Record& message) {
    seen.throws += typeid(message) == typeid(Tcp::PVP::C2C_ThrowInfo);
    const auto* snapshot = dynamic_cast<const Tcp::PVP::C2S_PlayDebugInfo*>(&message);
    if (!snapshot) return;
    if (snapshot->IsEndGame) seen.finalState = LineScore() + LineUps(false);
    else seen.meetings[snapshot->CheckSnapShotVersion] = Situation() + LineScore() + LineUps(true);
}

void RelayClient::WatchSteps() {
    using enum eGameStep;
    constexpr StepSet Plays = StepSet::From(Pitching, GroundRuleDoublePlay);
    const KXGameStepManager& steps = *Single::GameStep();
    ++seen.ticksInStep;
    if (std::exchange(m_visit, steps.GetVisit()) == steps.GetVisit()) return;
    seen.ticksInStep = 0;
    seen.step = steps.GetCurrentStep();
    if (seen.step == InitUI || seen.step == None) return;  // the facts may still be those of the last match
    ++seen.steps[seen.step];
    if (Plays.Has(seen.step)) seen.lastPlay = seen.step;
}
