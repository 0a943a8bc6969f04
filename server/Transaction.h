#pragma once
// One all-or-nothing change of the server's state, over any number of accounts and clubs. Whatever others can observe
// of it (notices, changes to connections) waits for the commit. Without a commit, the destructor rolls everything back.
#include <list>

#include "server/Call.h"
#include "server/Clubs/ClubCall.h"
#include "server/Store/AccountStore.h"
#include "server/Store/WorldStore.h"

namespace Server {

class GameServer;

class Transaction {
public:
    explicit Transaction(GameServer& owner);
    Transaction(const Transaction&) = delete;
    ~Transaction();

    AccountStore& Store();  // its first use begins the database's transaction
    WorldStore World() { return WorldStore(Store().Db()); }

    // Reads an account and brings it up to date; the same Call every time. None when there is no such account.
    Call* Open(int64_t idx);
    Call& Create();  // an empty account
    void Erase(int64_t idx);

    ClubCall* OpenClub(int64_t idx);  // the same ClubCall every time; none when there is no such club
    ClubCall& CreateClub();           // an empty one

    void Notify(int64_t idx, std::shared_ptr<Record> notice);  // dropped when that account isn't connected
    void AfterCommit(std::function<void()> action);            // runs before the answer leaves
    void AfterAnswer(std::function<void()> action);            // runs in its turn among the notices

    // Writes what is open, so that the store's lists show it, and closes it: every Call and ClubCall is then gone.
    void Flush();
    void Commit();  // settles the open accounts, and writes those and the clubs that have changed
    void SendNotices();

    GameServer& server;
    DateTime now;  // only the world changes it, while it catches up with what was due earlier

private:
    struct Opened {
        Call call;
        Bytes stored;
    };

    void Write();

    bool m_begun = false;
    std::list<Opened> m_opened;
    std::list<ClubCall> m_clubs;
    std::vector<std::function<void()>> m_afterCommit, m_afterAnswer;
};

}  // namespace Server
