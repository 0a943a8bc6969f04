/*
 * Makes the accounts, members and clients that the club and league tests drive. The Add functions
 * write straight into the server's game within a transaction, so their accounts need no
 * connection. ClubPlayer speaks the wire messages itself, while ModelClient runs the game's
 * session in its own Runtime, which is why its work on that session goes through Do. A login or
 * request of a ModelClient is complete only after Settle, which steps client and server in turn.
 */
#include "tests/server/ClubPlayers.h"

#include "Script/Network/Messages/Login.h"
#include "server/Accounts/NewAccount.h"

namespace Server {
namespace {

// The name is taken by value, because the routine still needs it after the first co_await, when
// the caller's string may be gone.
Routine<> LogInAs(std::string name) {
    ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
    co_await ServerInfo::Instance()->LoginToServer(BareClient::TokenOf(name), name, LoginPlatform::Guest);
}

}  // namespace

std::vector<int64_t> AddAccounts(TestServer& server, int count, const std::function<void(Call&)>& prepare) {
    std::vector<int64_t> accounts;
    server.Game().Transact([&](Transaction& transaction) {
        while (std::ssize(accounts) < count) {
            Call& call = transaction.Create();
            FillNewAccount(call);
            call.Advance();
            if (prepare) prepare(call);
            accounts.push_back(call.account.idx);
        }
    });
    return accounts;
}

std::vector<int64_t> AddMembers(TestServer& server, int64_t club, int count, eClubRole role) {
    return AddAccounts(server, count, [=](Call& call) {
        ClubCall& own = *call.transaction.OpenClub(club);
        own.Admit(call);
        // Works on the last entry, so it relies on Admit putting the newcomer at the end of
        // members.
        own.club.members.back().role = role;
    });
}

ClubCreate Founding(std::string name, eClubType type) {
    ClubCreate request;
    request.club_info = std::make_shared<pd_ClubInfo>();
    request.club_info->name = std::move(name);
    request.club_info->logo = eClubLogo::BEAR;
    request.club_info->type = type;
    return request;
}

Channel::JoinAck ClubPlayer::OpenChannel(int64_t club) {
    // Set before the channel messages below, which are addressed through it.
    group = {Network::ETcpGroup::Club, club};
    const Channel::JoinAck joined = Ask(Make<Channel::Join>("club_idx: {0}", club));
    Ask(Channel::GetMessgeList());
    Ask(Channel::GetNewPlayerMessageList());
    Ask(Channel::GetFriendlyMatchList());
    return joined;
}

void ClubPlayer::Say(std::string text) {
    Channel::C2C_Chat message;
    message.Chat = std::make_shared<Channel::Chat>();
    message.Chat->Msg = std::move(text);
    Send(Shared(message));
}

ModelClient::ModelClient(TestServer& server, std::string name) : m_server(server), m_name(std::move(name)) {
    Do([&] {
        ListenLog({nullptr, "ModelClient", [](const LogLine& line) {
                       // A refusal is logged as an error; the ports below catch those that are more than a toast.
                       if (line.level >= Level::Exception || line.text.find("not found group") != std::string::npos)
                           ADD_FAILURE() << line.text;
                   }});
        Single::TableData()->LoadTables();
        UseTransport(host = server.AddClient());
        ServerInfo& session = *ServerInfo::Instance();
        session.ServiceType = "IP";
        session.ServerURL = server.Address().Text();
        session.ports.SetServerException = [](const Network::PacketError& error) { ADD_FAILURE() << ToJson(error); };
        session.ports.ShowPopup = [](const SessionPopup& popup) {
            EXPECT_EQ(popup.kind, SessionPopup::Kind::Toast) << popup.text;
        };
    });
    LogIn();
}

ModelClient::~ModelClient() {
    Do([] { TheLoop().Quit(); });
}

void ModelClient::Step() {
    Do([&] {
        ServerClock::Instance().Fix(m_server.Time());
        TheLoop().Step();
    });
}

void ModelClient::Settle() {
    constexpr int QuietSteps = 4, MostSteps = 1000;
    // One step with a wait open sets quiet back to 0, so the loop ends only after four steps in a
    // row without one, and a wait that never ends throws after 1000 steps.
    for (int step = 0, quiet = 0; quiet < QuietSteps; ++step) {
        if (step == MostSteps) throw std::runtime_error("A wait did not end");
        Step();
        m_server.Step();
        quiet = Do(ServerInfo::IsWaiting) ? 0 : quiet + 1;
    }
}

void ModelClient::LogIn() {
    Do([&] {
        ServerClock::Instance().Fix(m_server.Time());
        ServerInfo::Instance()->Disconnect_Tcp();
        Run(LogInAs(m_name));
    });
    Settle();
    // The index is known only once the server has answered the login, which happens inside Settle.
    idx = Do([] { return ServerInfo::Instance()->AccountIdx; });
}

}  // namespace Server
