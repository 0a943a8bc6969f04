#pragma once
// One all-or-nothing change of the server's state, over any number of accounts. Whatever others can observe of it
// (notices, changes to connections) waits for the commit. Without a commit, the destructor rolls everything back.
#include <list>

#include "server/Call.h"
#include "server/Store/AccountStore.h"

namespace Server {

class GameServer;

class Transaction {
public:
    explicit Transaction(GameServer& owner);
    Transaction(const Transaction&) = delete;
    ~Transaction();

    AccountStore& Store();  // its first use begins the database's transaction

    // Reads an account and brings it up to date; the same Call every time. None when there is no such account.
    Call* Open(int64_t idx);
    Call& Create();  // an empty account
    void Erase(int64_t idx);

    void Notify(int64_t idx, std::shared_ptr<Record> notice);  // dropped when that account isn't connected
    void AfterCommit(std::function<void()> action);            // runs before the answer leaves

    void Commit();  // settles the open accounts and writes those that have changed
    void SendNotices();

    GameServer& server;
    const DateTime now;

private:
    struct Opened {
        Call call;
        Bytes stored;
    };

    bool m_begun = false;
    std::list<Opened> m_opened;
    std::vector<std::pair<int64_t, std::shared_ptr<Record>>> m_notices;
    std::vector<std::function<void()>> m_afterCommit;
};

}  // namespace Server
