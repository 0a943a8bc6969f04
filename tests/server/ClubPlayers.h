#pragma once
// Players for the tests of clubs and leagues: one who speaks only the wire protocol, and one with the game's own
// session and models.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "tests/server/TestServer.h"

namespace Server {

// Runs a change of one club in the server's own game.
inline void EditClub(TestServer& server, int64_t club, const std::function<void(ClubCall&)>& change) {
    server.Game().Transact([&](Transaction& transaction) { change(*transaction.OpenClub(club)); });
}

inline ClubRecord StoredClub(TestServer& server, int64_t club) {
    ClubRecord record;
    EditClub(server, club, [&](ClubCall& opened) { record = opened.club; });
    return record;
}

// Adds new accounts that never log in, and returns their indexes.
std::vector<int64_t> AddAccounts(TestServer& server, int count, const std::function<void(Call&)>& prepare = {});
std::vector<int64_t> AddMembers(TestServer& server, int64_t club, int count, eClubRole role = eClubRole::Member);
ClubCreate Founding(std::string name, eClubType type = eClubType::Open);

class ClubPlayer : public TestPlayer {
public:
    ClubPlayer(TestServer& server, std::string name) : TestPlayer(server, std::move(name)) { Ask(ClubLobby()); }

    int64_t Idx() const { return login.account_idx; }
    int64_t Found(std::string name, eClubType type = eClubType::Open) { return Ask(Founding(name, type)).club_idx; }
    void JoinClub(int64_t club) { Ask(Make<ClubJoin>("club_idx: {0}", club)); }
    Channel::JoinAck OpenChannel(int64_t club);  // from then on, group messages go into that channel
    void Say(std::string text);
    void SetTrophies(int trophies) {
        Edit([=](Call& call) { call.account.match.elo_point = trophies; });
    }
};

template<class T> T& Model() { return ClientGameData::Model<T>(); }

// A running game without screens. Its clock shows the server's time.
class ModelClient {
public:
    ModelClient(TestServer& server, std::string name);  // logs in
    ~ModelClient();

    template<class Action> auto Do(Action action) {  // in this client's game
        const Runtime::Use use(m_runtime);
        return action();
    }
    void Step();    // this client alone
    void Settle();  // steps it with the server until it waits for nothing
    void LogIn();
    // None when the server refuses. `apply` does with the answer what a screen would.
    template<class R>
    std::shared_ptr<typename R::Ack> Ask(R request, std::function<void(const typename R::Ack&)> apply = {}) {
        std::shared_ptr<typename R::Ack> answer;
        Do([&] {
            ServerInfo::C2S_SendSession(request, {.apply = [&](const typename R::Ack& ack) {
                                            answer = Shared(ack);
                                            if (apply) apply(ack);
                                        }});
        });
        Settle();
        return answer;
    }

    int64_t idx = 0;
    std::shared_ptr<MemoryHost> host;

private:
    TestServer& m_server;
    const std::string m_name;
    Runtime m_runtime{TestContent(), 1};
};

}  // namespace Server
