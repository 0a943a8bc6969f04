#pragma once
// A server in memory and players on it, in a line each:
//
//   TestServer server;
//   TestPlayer ann(server, "ann");
//   ann.Ask(Make<LineupSelect>("lineup_idn: 'League2'"));
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "engine/data/Json.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"
#include "tests/server/BareClient.h"

namespace Server {

// A message from its members in JSON: Make<LineupSelect>("lineup_idn: 'League2'").
template<class M> M Make(std::string_view members = {}) {
    std::string json = "{";
    for (size_t i = 0; i < members.size();) {  // quotes the names
        const size_t end = std::min(members.find_first_of(":,{}[]' ", i), members.size());
        const std::string word(members.substr(i, end - i));
        json += end < members.size() && members[end] == ':' ? '"' + word + '"' : word;
        if (end < members.size()) json += members[end] == '\'' ? '"' : members[end];
        i = end + 1;
    }
    return FromJson<M>(json + "}").value();
}
template<class M, class... A> M Make(std::string_view members, const A&... values) {
    return Make<M>(Format(members, values...));
}

// The test's thread gets a game of its own, so that it can read the design tables.
class TestServer : private TestGame, public MemoryServer {
public:
    static constexpr double StepSeconds = 0.1;  // long enough to keep a patient client within the request limit

    explicit TestServer(ServerOptions options = {}) : MemoryServer(std::move(options)) {}
    using MemoryServer::Step;
};

class TestPlayer : public BareClient {
public:
    struct NoLogin {};
    TestPlayer(TestServer& server, MemoryHost& host)  // not logged in
        : BareClient(host, server.Address(), [&server] { server.Step(TestServer::StepSeconds); }), m_server(&server) {}
    TestPlayer(TestServer& server, NoLogin, std::string address = "127.0.0.1")
        : TestPlayer(server, *server.AddClient(std::move(address))) {}
    TestPlayer(TestServer& server, std::string name = "ann") : TestPlayer(server, NoLogin()) {
        m_name = std::move(name);
        login = Ask(ConnectAs(m_name));
    }

    void LogInAgain() { *this = TestPlayer(*m_server, m_name); }
    Reconnect Resumption() const {
        Reconnect request;
        request.account_idx = login.account_idx;
        request.access_token = login.access_token;
        return request;
    }

    // The account as it is stored, and a way to set up any state of it.
    Bytes StoredBytes() const { return m_server->Game().Store().LoadRecord(login.account_idx).value(); }
    Account Stored() const { return m_server->Game().Store().Load(login.account_idx).value(); }
    int64_t Holds(eGoodsType type) const { return Stored().goods.Get(type); }
    void Edit(const std::function<void(Call&)>& change) {
        m_server->Game().Transact([&](Transaction& transaction) { change(*transaction.Open(login.account_idx)); });
    }
    void Give(const Items& items) {
        Edit([&](Call& call) { call.Grant(items); });
    }
    void PlayFirstMatches() {
        Edit([](Call& call) { call.account.user.TotalPlayCount = Rules().NewUserMatches; });
    }

    ConnectAck login;

private:
    TestServer* m_server;
    std::string m_name;
};

inline int64_t AmountOf(const std::vector<std::shared_ptr<pd_Goods>>& goods, eGoodsType type) {
    for (const auto& entry : goods)
        if (entry->goods_idn == type) return entry->goods_value;
    return 0;
}

}  // namespace Server
