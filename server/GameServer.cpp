#include "server/GameServer.h"

#include "Script/Network/TcpServerProtocol.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"
#include "engine/base/Secrets.h"
#include "engine/scene/Loop.h"
#include "server/Clubs/ClubChannel.h"
#include "server/Economy/Seasons.h"
#include "server/Handlers.h"
#include "server/Leagues/RankedLeague.h"
#include "server/RequestLimits.h"
#include "server/ServerRules.h"
#include "server/World/World.h"

namespace Server {
namespace {

constexpr double ForgetEverySeconds = 10, RoomStepSeconds = 0.05, WorldStepSeconds = 1, EraseEverySeconds = 3600;
// While players are active the server looks for messages often; after about five quiet seconds it saves the processor.
constexpr std::chrono::milliseconds ShortPause(5), LongPause(25);
constexpr int ShortPauses = 1000;

uint64_t SecretSeed() { return std::stoull(RandomHex(sizeof(uint64_t)), nullptr, 16); }

std::shared_ptr<Record> ErrorFor(const Record& request, const Refusal& refusal) {
    Network::PacketError error;
    error.error_type = refusal.type;
    error.error_code = refusal.code;
    error.message = refusal.what();
    error.packet_name = Network::PacketUtil::PacketName(request);
    return Shared(error);
}

// Logs a failure instead of letting it end the server for everyone. False after one.
template<class Work> bool Guarded(std::string_view what, Work work) {
    try {
        work();
        return true;
    } catch (const std::exception& e) {
        LogError(Format("{0} failed: {1}", what, e.what()));
        return false;
    }
}

void AdvanceConnectedAccounts(GameServer& server) {
    for (int64_t idx : server.ConnectedAccounts())
        Guarded(Format("Bringing account {0} up to date", idx),
                [&] { server.Transact([&](Transaction& transaction) { transaction.Open(idx); }); });
}

// Else only the owner's next login would erase a deleted account, and it may never come. While he is connected, his
// client still says good-bye.
void EraseDeletedAccounts(GameServer& server) {
    for (int64_t idx : server.Store().MaybeDeletedByOwner())
        Guarded(Format("Erasing account {0}", idx), [&] {
            server.Transact([&](Transaction& transaction) {
                if (transaction.Open(idx)->IsToBeErased() && !server.ConnectionOf(idx)) transaction.Erase(idx);
            });
        });
}

// Requests are still served when this fails, so that one damaged club does not stop the server.
void CatchUp(GameServer& server, DateTime now) {
    Guarded("Bringing clubs and leagues up to date", [&] { AdvanceWorld(server, now); });
}

void AdvanceWorldForConnected(GameServer& server) {
    if (!server.ConnectedAccounts().empty()) CatchUp(server, ServerTime());
}

}  // namespace

GameServer::World::~World() {
    const Runtime::Use use(runtime);
    TheLoop().Quit();
}

GameServer::GameServer(std::shared_ptr<const Content> content, ServerOptions options,
                       std::shared_ptr<Transport> transport)
    : m_options(std::move(options)), m_world(std::move(content), m_options.seed ? m_options.seed : SecretSeed()),
      m_store(m_options.database) {
    const Runtime::Use use(m_world.runtime);
    if (transport) UseTransport(std::move(transport));
    if (m_options.date) ServerClock::Instance().Set(*m_options.date);
    LoadRules();
    SeasonAt(ServerTime());  // throws when none runs
    OpenWorld(*this);

    LinkOptions link;
    link.connect = Rules().LoginSeconds;
    link.silence = Rules().SilenceSeconds;
    link.largestFrame = static_cast<size_t>(Rules().LargestFrameBytes);
    link.mostWaitingFrames = static_cast<size_t>(Rules().SeatMessageBurst);
    link.tls = m_options.tls;
    link.certificateFile = m_options.certificateFile;
    link.keyFile = m_options.keyFile;
    m_listener =
        TheTransport().Listen(m_options.listen, link, [] { return std::make_shared<Network::TcpServerProtocol>(); });

    m_periodicWork = {
        {static_cast<double>(Rules().AdvanceEverySeconds), AdvanceConnectedAccounts},
        {WorldStepSeconds, AdvanceWorldForConnected},
        {EraseEverySeconds, EraseDeletedAccounts},
        {ForgetEverySeconds, [](GameServer& server) { server.Limits().ForgetOld(); }},
        {0, [](GameServer& server) { server.Matchmaking().Step(); }},
        {RoomStepSeconds, [](GameServer& server) { server.Matches().Step(); }},
    };
}

GameServer::~GameServer() {
    const Runtime::Use use(m_world.runtime);
    for (Connection& connection : m_connections)
        if (connection.role == Role::Player) connection.Dismiss(pe_DisconnectType::Maintenance);
}

void GameServer::LoadRules() {
    auto& sheets = m_world.runtime.Service<ServerRulesTable>();
    sheets.LoadKFSTable();
    if (m_options.adjustRules) m_options.adjustRules(sheets.rules);

    GameConfig::Settings settings = GameConfig::Defaults();
    for (const RuleRow& row : sheets.settings) settings.Set(row.Name, row.Value);
    for (const char* name : {"DevOption", "PVPLog"}) settings.Set(name, m_options.dev ? "True" : "False");
    settings.Set("TestStore", m_options.testStore ? "True" : "False");
    if (!HasRankedSeasonsLeft(ServerTime())) settings.Set("VexorLeagueOperationState", "False");
    GameConfig::SetData(std::move(settings));
}

void GameServer::FixTime(std::optional<DateTime> time) { m_world.runtime.Service<ServerClock>().Fix(time); }

Connection* GameServer::ConnectionOf(int64_t accountIdx) {
    for (Connection& connection : m_connections)
        if (connection.role == Role::Player && connection.accountIdx == accountIdx && connection.IsOpen())
            return &connection;
    return nullptr;
}

std::vector<int64_t> GameServer::ConnectedAccounts() const {
    std::vector<int64_t> accounts;
    for (const Connection& connection : m_connections)
        if (connection.role == Role::Player && connection.IsOpen()) accounts.push_back(connection.accountIdx);
    return accounts;
}

bool GameServer::Step() {
    const Runtime::Use use(m_world.runtime);
    Accept();
    bool served = false;
    for (auto connection = m_connections.begin(); connection != m_connections.end();) {
        // Asked first, so that a message which arrives together with the link's end is still served.
        const bool wasOpen = connection->IsOpen();
        const auto incoming = connection->Receive();
        if (incoming && !Guarded("Answering", [&] { Serve(*connection, *incoming); })) connection->Close("A failure");
        served = served || incoming;
        const bool gone = !wasOpen && !incoming;
        if (gone && connection->role == Role::Seat) m_relay.Forget(*connection);
        if (gone && connection->role == Role::Player)
            Guarded("Ending a session", [&] {
                Transact([&](Transaction& transaction) {
                    const int64_t account = connection->accountIdx;
                    const Call* call = transaction.Open(account);
                    // Else only his next login would erase it.
                    if (call && call->IsToBeErased()) transaction.Erase(account);
                    else NoteClosedConnection(transaction, account);
                });
            });
        connection = gone ? m_connections.erase(connection) : std::next(connection);
    }
    RunPeriodicWork();
    m_idleSteps = served || m_relay.HasRooms() ? 0 : std::min(m_idleSteps + 1, ShortPauses);
    return served;
}

std::chrono::milliseconds GameServer::IdlePause() const { return m_idleSteps < ShortPauses ? ShortPause : LongPause; }

void GameServer::Accept() {
    while (std::shared_ptr<Link> link = m_listener->Next()) {
        Connection arrival(std::move(link));
        const auto others = std::count_if(m_connections.begin(), m_connections.end(), [&](const Connection& other) {
            return other.IsOpen() && other.Address() == arrival.Address();
        });
        if (!arrival.IsLoopback() && others >= Rules().ConnectionsPerAddress) {
            arrival.Close("Too many connections");
            continue;
        }
        MakeRoomForStranger();
        m_connections.push_back(std::move(arrival));
    }
}

bool GameServer::HasPlaceFor(int64_t accountIdx) const {
    return std::ranges::count_if(m_connections, [=](const Connection& connection) {
               return connection.IsOpen() && connection.role != Role::Stranger && connection.accountIdx != accountIdx;
           }) < Rules().Connections;
}

// Links without a login take no player's place, and a full server takes them, too: one may be a player who has lost his
// link. When there are too many of them, the oldest has to go.
void GameServer::MakeRoomForStranger() {
    const auto isStranger = [](const Connection& connection) {
        return connection.IsOpen() && connection.role == Role::Stranger;
    };
    if (std::ranges::count_if(m_connections, isStranger) >= Rules().Connections)
        std::ranges::find_if(m_connections, isStranger)->Close("Too many without a login");
}

// The one road of every request: check it, handle it, commit, and only then answer and send the notices.
void GameServer::Serve(Connection& connection, const Network::TcpPacketContainer& incoming) {
    if (connection.role == Role::Seat) return m_relay.Receive(connection, incoming);
    const Record& message = incoming.Message();
    const bool wantsAnswer = incoming.As<Network::ITcpInvoke>() != nullptr;
    const HandlerTable::Row* row = Handlers().Find(typeid(message));
    // A player's request without a handler is refused further down; any other unexpected message ends the connection.
    if (row ? row->role != connection.role : !wantsAnswer || connection.role == Role::Stranger)
        return connection.Close("An unexpected message");
    if (wantsAnswer && connection.role == Role::Player) ++connection.requests;

    Transaction transaction(*this);
    CatchUp(*this, transaction.now);
    std::shared_ptr<Record> answer;
    bool committed = false;
    try {
        if (!row) throw Bad("This server does not offer that");
        CheckRequestLimits(message);
        Exchange exchange(transaction, connection, incoming.GroupInfo);
        answer = row->handle(exchange, message);
        exchange.RefuseChangeWhileBanned();
        transaction.Commit();
        committed = true;
    } catch (const Refusal& refusal) {
        answer = ErrorFor(message, refusal);
    } catch (const std::exception& e) {
        LogError(Format("{0} failed: {1}", Network::PacketUtil::PacketName(message), e.what()));
        answer = ErrorFor(message, Bad("The server could not do that"));
    }
    if (wantsAnswer) connection.Send(answer, incoming.Packet.C2S_ID, incoming.GroupInfo);
    if (committed) transaction.SendNotices();
}

void GameServer::Transact(const std::function<void(Transaction&)>& change) {
    const Runtime::Use use(m_world.runtime);
    Transaction transaction(*this);
    CatchUp(*this, transaction.now);
    change(transaction);
    transaction.Commit();
    transaction.SendNotices();
}

void GameServer::RunPeriodicWork() {
    const double now = TheTransport().Now();
    for (PeriodicWork& periodic : m_periodicWork) {
        if (now < periodic.dueAt) continue;
        periodic.dueAt = now + periodic.seconds;
        Guarded("Periodic work", [&] { periodic.work(*this); });
    }
}

}  // namespace Server
