/*
 * Carries one change of accounts and clubs from reading to commit. Open and OpenClub load a record
 * once and keep it in a list, callers alter it in memory, and Write stores what differs. Commit
 * then ends the database's transaction and runs the AfterCommit actions; the AfterAnswer actions,
 * notices among them, wait for a separate SendNotices.
 */
#include "server/Transaction.h"

#include "Script/Records/ServerTime.h"
#include "engine/data/Bson.h"
#include "server/GameServer.h"
#include "server/World/World.h"

namespace Server {

Transaction::Transaction(GameServer& owner) : server(owner), now(ServerTime()) {}

Transaction::~Transaction() {
    if (m_begun) server.Store().Db().RollBack();
}

AccountStore& Transaction::Store() {
    // IMMEDIATE takes SQLite's write lock at the start instead of at the first write. The flag is
    // set afterwards, so a BEGIN that throws leaves nothing to roll back.
    if (!m_begun) server.Store().Db().Run("BEGIN IMMEDIATE");
    m_begun = true;
    return server.Store();
}

Call* Transaction::Open(int64_t idx) {
    for (Opened& opened : m_opened)
        if (opened.call.account.idx == idx) return &opened.call;
    std::optional<Bytes> record = Store().LoadRecord(idx);
    if (!record) return nullptr;
    // The stored bytes are those from before Advance, so Write also notices what Advance changes.
    // The entry is in the list before Advance runs, so opening the same account meanwhile finds
    // this Call.
    m_opened.push_back({Call(*this, Account::Read(idx, *record), now), std::move(*record)});
    Call& call = m_opened.back().call;
    call.Advance();
    return &call;
}

Call& Transaction::Create() {
    Account account;
    account.idx = Store().AddAccount();
    // The empty stored bytes differ from any real record, so Write saves the new account.
    m_opened.push_back({Call(*this, std::move(account), now), {}});
    return m_opened.back().call;
}

void Transaction::Erase(int64_t idx) {
    RemoveFromWorld(*this, idx);
    Store().Erase(idx);
    // Without this, Write would save the erased account again. Pointers to its Call end here.
    m_opened.remove_if([idx](const Opened& opened) { return opened.call.account.idx == idx; });
    AfterCommit([this, idx] {
        if (Connection* connection = server.ConnectionOf(idx)) connection->Dismiss(pe_DisconnectType::Invalid);
    });
}

ClubCall* Transaction::OpenClub(int64_t idx) {
    if (idx == 0) return nullptr;
    // A disbanded club stays in the list and is answered with none, so it isn't loaded again.
    for (ClubCall& opened : m_clubs)
        if (opened.club.Idx() == idx) return opened.isDisbanded ? nullptr : &opened;
    const std::optional<Bytes> record = World().LoadClub(idx);
    return record ? &m_clubs.emplace_back(*this, FromBson<ClubRecord>(*record)) : nullptr;
}

ClubCall& Transaction::CreateClub() {
    ClubRecord club;
    club.info.club_idx = World().AddClub();
    return m_clubs.emplace_back(*this, std::move(club));
}

void Transaction::Notify(int64_t idx, std::shared_ptr<Record> notice) {
    AfterAnswer([this, idx, notice = std::move(notice)] {
        if (Connection* connection = server.ConnectionOf(idx)) connection->Send(notice);
    });
}

void Transaction::AfterCommit(std::function<void()> action) { m_afterCommit.push_back(std::move(action)); }

void Transaction::AfterAnswer(std::function<void()> action) { m_afterAnswer.push_back(std::move(action)); }

void Transaction::Write() {
    for (auto& [call, stored] : m_opened) {
        call.Settle();
        Bytes record = ToBson(call.account);
        if (record == stored) continue;
        Store().Save(call.account.idx, std::move(record));
        UpdatePerson(call);
    }
    // Clubs come last because UpdatePerson may open and change them.
    for (ClubCall& club : m_clubs) club.Save();
}

void Transaction::Flush() {
    Write();
    m_opened.clear();
    m_clubs.clear();
}

void Transaction::Commit() {
    Write();
    if (m_begun) Store().Db().Run("COMMIT");
    // Cleared before the actions run, so an exception from one no longer leads to a rollback. If
    // COMMIT itself throws, the flag is still set and the destructor rolls back.
    m_begun = false;
    for (const auto& action : m_afterCommit) action();
}

void Transaction::SendNotices() {
    for (const auto& action : m_afterAnswer) action();
}

}  // namespace Server
