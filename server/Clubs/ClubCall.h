#pragma once
// One club inside a transaction, as a Call is one account. Each operation changes the record and queues the notices
// that keep the members' clients in step with it. Rights and conditions are the caller's to check.
#include "server/Clubs/ClubRecord.h"
#include "server/World/Person.h"

namespace Server {

class Transaction;

class ClubCall {
public:
    ClubCall(Transaction& owner, ClubRecord opened) : transaction(owner), club(std::move(opened)) {}

    // The sender's club. Refuses the request when he has none, or a lower role there.
    static ClubCall& Of(Call& member, eClubRole lowestRole);
    static ClubCall& Found(Call& founder, const pd_ClubInfo& settings);

    // ---- members
    void Admit(Call& newcomer);
    // Without a remover the member leaves by himself. A person's club ends with its last person.
    void Remove(Call& member, const Call* remover = nullptr);
    void ChangeRole(const Call& actor, Member& target, eClubRole role);  // by one step
    void ResetWeeklyDonations();
    pd_ClubMember MemberInfo(const Person& person, eUserOnOffState presence);

    // ---- applications and invitations
    void AddApplication(int64_t applicant, std::string message);
    void AcceptApplication(Call& applicant);
    bool DropApplication(int64_t applicant);  // false when there was none
    std::vector<std::shared_ptr<pd_RequestUser>> Applicants();
    void Invite(int64_t account);
    // Of an account that joins a club or is erased.
    static void DropAllAsks(Transaction& transaction, int64_t account);

    // ---- the feed
    template<class Entry> Entry NewEntry(Channel::eChat type, int64_t author) {
        Entry entry;
        Stamp(entry, type, author);
        return entry;
    }
    // Appends a line, an emoji or a notice to the history, and returns it in the form in which messages hold it.
    template<class Entry> std::shared_ptr<Entry> Post(Entry entry) {
        const auto shared = Shared(std::move(entry));
        AddToHistory(shared);
        return shared;
    }

    // ---- notices
    template<class Notice> void Tell(Notice notice, int64_t except = 0) {
        Broadcast(Shared(std::move(notice)), except);
    }
    void TellOfMember(const Person& person, eUserOnOffState presence);  // these two go to the others
    void TellOfPresence(int64_t account, eUserOnOffState presence);

    void Save();  // for the transaction, once the members' accounts are written

    Transaction& transaction;
    ClubRecord club;
    bool isDisbanded = false;

private:
    void AddMember(Call& newcomer, eClubRole role);
    void Release(Call& member);
    void PassOnLeadership();
    void Disband();
    void SetRole(Member& member, eClubRole role);
    std::shared_ptr<pd_RequestUser> ApplicantInfo(const ClubAsk& application);
    void TellOfApplication(int64_t officer, const ClubAsk& application);
    void TellOfApplicationsEnd(int64_t officer, int64_t applicant);
    void Stamp(Channel::ChatBase& entry, Channel::eChat type, int64_t author);
    void AddToHistory(std::shared_ptr<Channel::ChatBase> entry);
    void Broadcast(std::shared_ptr<Record> notice, int64_t except);
    // A notice outside the channel. False when that account's client is not there to take it.
    bool Notify(int64_t account, std::shared_ptr<Record> notice);
};

// Drops the oldest entries of a list.
template<class T> void KeepNewest(std::vector<T>& list, int count) {
    if (std::ssize(list) > count) list.erase(list.begin(), list.end() - count);
}

}  // namespace Server
