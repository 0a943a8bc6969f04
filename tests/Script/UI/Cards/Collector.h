#pragma once
// A new player in his lobby, whose account the server has changed as the test wishes before he logs in.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Client.h"

struct Collector : TestClient {
    using Change = std::function<void(Server::Call&)>;

    explicit Collector(const Change& prepare = {}, std::shared_ptr<TestSite> given = std::make_shared<TestSite>())
        : TestClient(Prepared(prepare, std::move(given))) {
        if (!ReachLobby()) throw std::runtime_error("The lobby doesn't open");
    }

    // The account as the server holds it once all requests are answered.
    Server::Account Stored() {
        Until([] { return !ServerInfo::IsWaiting(); });
        Steps(SettleFrames);
        return site->server->Game().Store().Load(ServerInfo::Instance()->AccountIdx).value();
    }
    void Edit(const Change& change) { Edit(*site, change); }  // the client is not told

    static ClientGameData::PlayersBaseInfo::Card Owned(int cardID) {
        return ClientGameData::Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(cardID);
    }

private:
    static void Edit(TestSite& at, const Change& change) {
        const int64_t account = ServerInfo::Instance()->AccountIdx;
        at.server->Game().Transact([&](Server::Transaction& transaction) { change(*transaction.Open(account)); });
    }
    static std::shared_ptr<TestSite> Prepared(const Change& prepare, std::shared_ptr<TestSite> made) {
        if (!prepare) return made;
        TestClient first(made);
        if (first.ReachLobby()) Edit(*made, prepare);
        return made;
    }
};
