#include "server/Clubs/ClubCall.h"

#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "engine/data/Bson.h"
#include "server/Clubs/ClubChannel.h"
#include "server/Clubs/ClubChores.h"
#include "server/Clubs/FriendlyMatches.h"
#include "server/GameServer.h"
#include "server/Leagues/LeagueCalendar.h"
#include "server/Transaction.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

using Channel::eChat;
using enum ClubAsk::Kind;

bool IsOfficer(eClubRole role) { return role >= eClubRole::Elder; }

pd_ClubNoti NoticeForLater(const ClubRecord& club, eClubNotiType type) {
    pd_ClubNoti notice;
    notice.club_name = club.info.name;
    notice.notiType = type;
    return notice;
}

}  // namespace

ClubCall& ClubCall::Of(Call& member, eClubRole lowestRole) {
    ClubCall* own = member.transaction.OpenClub(member.account.club.idx);
    if (!own) throw Refusal(PacketErrorCode::ClubDoesNotExists);
    if (member.IsBanned()) throw Bad("The account is banned");
    if (own->club.FindMember(member.account.idx)->role < lowestRole)
        throw Refusal(PacketErrorCode::ClubPermissionDenied);
    return *own;
}

ClubCall& ClubCall::Found(Call& founder, const pd_ClubInfo& settings) {
    ClubCall& founded = founder.transaction.CreateClub();
    ClubRecord& club = founded.club;
    static_cast<pd_ClubInfo&>(club.info) = settings;
    club.info.created_at = founder.transaction.now;
    club.info.weekly_donate_reset = LeagueCalendar::At(founder.Horizon()).weekStart;
    club.isComputerRun = founder.account.computer.has_value();
    club.trophiesSeq = founder.NextSeq();
    founded.AddMember(founder, eClubRole::Leader);

    auto notice = founded.NewEntry<Channel::CreateNoti>(eChat::Noti_Create, founder.account.idx);
    notice.ClubName = settings.name;
    founded.Post(notice);
    return founded;
}

// ---- members

void ClubCall::AddMember(Call& newcomer, eClubRole role) {
    Member& member = club.members.emplace_back();
    member.idx = newcomer.account.idx;
    member.role = role;
    member.isComputer = newcomer.account.computer.has_value();
    member.joinedAt = transaction.now;
    newcomer.account.club.idx = club.Idx();
    newcomer.account.club.notice.reset();
    UpdatePerson(newcomer);
    // The officers' clients drop his application to this club when they hear that he has joined.
    transaction.World().EraseAsk(club.Idx(), member.idx, Application);
    DropAllAsks(transaction, member.idx);
}

void ClubCall::Admit(Call& newcomer) {
    AddMember(newcomer, eClubRole::Member);
    const Person person = transaction.World().FindPerson(newcomer.account.idx).value();
    Channel::S2C_AddMember notice;
    notice.Noti = Post(NewEntry<Channel::JoinNoti>(eChat::Noti_Join, person.Idx()));
    notice.member = Shared(MemberInfo(person, person.Presence(transaction.server)));
    Tell(notice);
}

void ClubCall::Remove(Call& member, const Call* remover) {
    const int64_t idx = member.account.idx;
    const eClubRole role = club.FindMember(idx)->role;
    auto entry = remover ? NewEntry<Channel::LeaveNoti>(eChat::Noti_Kicked, remover->account.idx)
                         : NewEntry<Channel::LeaveNoti>(eChat::Noti_Leave, idx);
    entry.LeaveUserAccountIdx = idx;
    entry.LeaveUserNickname = transaction.World().FindPerson(idx)->FeedName(transaction.now);

    WithdrawSharedRoom(*this, idx);
    if (club.members.size() == 1)
        member.account.club.mayFoundAt = member.now + TimeSpan::Seconds(GameConfig::ClubCreateCoolDown());
    Release(member);
    if (remover && member.account.computer) club.plans.turnedAway.push_back(idx);
    // A client heeds the notice only once it has joined the channel. Its link may have broken without a sign, so the
    // removal is also told at its next login, unless it has shown by then that it knows (ClubRecommendedList).
    if (remover) member.account.club.notice = NoticeForLater(club, eClubNotiType::Kick);
    if (remover && IsInChannel(transaction.server, idx)) Notify(idx, Shared(S2C_ClubKick()));

    Channel::S2C_DeleteMember notice;
    notice.Noti = Post(entry);
    notice.LeaveMebmerIdx = idx;
    Tell(notice);
    if (!club.isComputerRun && club.People().empty()) Disband();
    else if (role == eClubRole::Leader) PassOnLeadership();
}

void ClubCall::Release(Call& member) {
    const int64_t idx = member.account.idx;
    SetRole(*club.FindMember(idx), eClubRole::None);
    std::erase_if(club.members, [=](const Member& other) { return other.idx == idx; });
    std::erase_if(club.requests, [=](const CardRequest& request) { return request.entry.AccountIdx == idx; });

    ClubState& state = member.account.club;
    state.leftIdx = std::exchange(state.idx, 0);
    state.leftAt = member.now;
    state.notice.reset();
    UpdatePerson(member);
    transaction.AfterCommit([&server = transaction.server, idx] {
        if (Connection* connection = server.ConnectionOf(idx)) connection->clubs.channel.reset();
    });
}

void ClubCall::PassOnLeadership() {
    Member* heir = nullptr;
    for (Member& member : club.members)
        if (!member.isComputer && (!heir || member.role > heir->role)) heir = &member;
    if (!heir) return;
    SetRole(*heir, eClubRole::Leader);
    Channel::S2C_ClubLeaderChange notice;
    notice.Noti = Post(NewEntry<Channel::LeaderChangeNoti>(eChat::Noti_LeaderChange, heir->idx));
    Tell(notice);
}

void ClubCall::Disband() {
    for (int64_t idx : club.Computers()) Release(*transaction.Open(idx));
    isDisbanded = true;
    transaction.World().EraseClub(club.Idx());
}

void ClubCall::ChangeRole(const Call& actor, Member& target, eClubRole role) {
    auto entry =
        NewEntry<Channel::RoleNoti>(role > target.role ? eChat::Noti_Promote : eChat::Noti_Demote, actor.account.idx);
    entry.OpponentAccountIdx = target.idx;
    entry.OpponentUserNickName = transaction.World().FindPerson(target.idx)->FeedName(transaction.now);
    entry.ChangedRole = role;
    SetRole(target, role);
    Channel::S2C_ChangeRole notice;
    notice.Noti = Post(entry);
    notice.AccountIdx = target.idx;
    Tell(notice);
}

// Only officers know of the waiting applications.
void ClubCall::SetRole(Member& member, eClubRole role) {
    if (IsOfficer(std::exchange(member.role, role)) == IsOfficer(role)) return;
    for (const ClubAsk& application : transaction.World().AsksOfClub(club.Idx(), Application)) {
        if (IsOfficer(role)) TellOfApplication(member.idx, application);
        else TellOfApplicationsEnd(member.idx, application.account);
    }
}

// The reset has no notice of its own. Each member's record holds its time, so any one of them tells the clients.
void ClubCall::ResetWeeklyDonations() {
    club.info.weekly_donations = 0;
    club.info.weekly_donate_reset = transaction.now;
    for (Member& member : club.members) member.weeklyDonations = 0;
    const std::vector<int64_t> people = club.People();
    if (people.empty()) return;
    const Person person = transaction.World().FindPerson(people.front()).value();
    Channel::S2C_ClubConnectMember notice;
    notice.member = Shared(MemberInfo(person, person.Presence(transaction.server)));
    Tell(notice);
}

pd_ClubMember ClubCall::MemberInfo(const Person& person, eUserOnOffState presence) {
    const Member& member = *club.FindMember(person.Idx());
    pd_ClubMember info;
    static_cast<pd_User&>(info) = person.Shown(transaction.now);
    info.club_name = club.info.name;
    info.role = member.role;
    info.weekly_donations = member.weeklyDonations;
    info.weekly_donate_reset = club.info.weekly_donate_reset;
    info.is_online = presence;
    info.club_joined_at = member.joinedAt;
    info.win = member.wins;
    info.lose = member.losses;
    info.draw = member.draws;
    return info;
}

// ---- applications and invitations

void ClubCall::AddApplication(int64_t applicant, std::string message) {
    const std::vector<ClubAsk> waiting = transaction.World().AsksOfClub(club.Idx(), Application);
    if (std::ssize(waiting) >= GameConfig::ClubJoinMessageCount()) DropApplication(waiting.front().account);
    const ClubAsk application{Application, club.Idx(), applicant, std::move(message), transaction.now};
    transaction.World().Add(application);
    for (const Member& member : club.members)
        if (IsOfficer(member.role)) TellOfApplication(member.idx, application);
}

void ClubCall::AcceptApplication(Call& applicant) {
    Admit(applicant);
    S2C_ClubJoinRequestAccept notice;
    notice.club_idx = club.Idx();
    if (!Notify(applicant.account.idx, Shared(notice)))
        applicant.account.club.notice = NoticeForLater(club, eClubNotiType::Join);
}

bool ClubCall::DropApplication(int64_t applicant) {
    if (!transaction.World().EraseAsk(club.Idx(), applicant, Application)) return false;
    for (const Member& member : club.members)
        if (IsOfficer(member.role)) TellOfApplicationsEnd(member.idx, applicant);
    return true;
}

std::vector<std::shared_ptr<pd_RequestUser>> ClubCall::Applicants() {
    std::vector<std::shared_ptr<pd_RequestUser>> applicants;
    for (const ClubAsk& application : transaction.World().AsksOfClub(club.Idx(), Application))
        applicants.push_back(ApplicantInfo(application));
    return applicants;
}

std::shared_ptr<pd_RequestUser> ClubCall::ApplicantInfo(const ClubAsk& application) {
    auto info = std::make_shared<pd_RequestUser>();
    static_cast<pd_User&>(*info) = transaction.World().FindPerson(application.account).value().Shown(transaction.now);
    info->message = application.message;
    info->reqeust_time = application.at;
    return info;
}

void ClubCall::TellOfApplication(int64_t officer, const ClubAsk& application) {
    S2C_ClubJoinRequest notice;
    notice.club_idx = club.Idx();
    notice.request_user = ApplicantInfo(application);
    Notify(officer, Shared(notice));
}

void ClubCall::TellOfApplicationsEnd(int64_t officer, int64_t applicant) {
    S2C_ClubJoinRequestDeny notice;
    notice.club_idx = club.Idx();
    notice.opponent_idx = applicant;
    Notify(officer, Shared(notice));
}

void ClubCall::Invite(int64_t account) {
    WorldStore world = transaction.World();
    const std::vector<ClubAsk> held = world.AsksOfAccount(account, Invitation);
    if (std::ssize(held) >= TheWorldRules().InvitationsKept) world.EraseAsk(held.front().club, account, Invitation);
    world.Add({Invitation, club.Idx(), account, {}, transaction.now});
    S2C_ClubInvite notice;
    notice.club_info = Shared(club.Listed());
    notice.club_info->dt = transaction.now;
    Notify(account, Shared(notice));
}

void ClubCall::DropAllAsks(Transaction& transaction, int64_t account) {
    for (const ClubAsk& application : transaction.World().AsksOfAccount(account, Application))
        transaction.OpenClub(application.club)->DropApplication(account);
    for (const ClubAsk& invitation : transaction.World().AsksOfAccount(account, Invitation))
        transaction.World().EraseAsk(invitation.club, account, Invitation);
}

// ---- the feed and the notices

void ClubCall::Stamp(Channel::ChatBase& entry, eChat type, int64_t author) {
    entry.TYPE = type;
    entry.AccountIdx = author;
    entry.NickName = transaction.World().FindPerson(author).value().FeedName(transaction.now);
    entry.Time = club.lastEntryTime = std::max(pd_Common::GetTime(transaction.now), club.lastEntryTime + 1);
}

void ClubCall::AddToHistory(std::shared_ptr<Channel::ChatBase> entry) {
    club.history.push_back(std::move(entry));
    KeepNewest(club.history, GameConfig::ClubMessageMaxCount());
}

void ClubCall::TellOfMember(const Person& person, eUserOnOffState presence) {
    Channel::S2C_ClubConnectMember notice;
    notice.member = Shared(MemberInfo(person, presence));
    Tell(notice, person.Idx());
}

void ClubCall::TellOfPresence(int64_t account, eUserOnOffState presence) {
    Channel::S2C_ClubMemberStateUpdate notice;
    notice.account_idx = account;
    notice.state = presence;
    Tell(notice, account);
}

void ClubCall::Broadcast(std::shared_ptr<Record> notice, int64_t except) {
    std::vector<int64_t> listeners = club.People();
    std::erase(listeners, except);
    transaction.AfterAnswer([&server = transaction.server, idx = club.Idx(), listeners, notice] {
        for (int64_t account : listeners)
            if (Connection* connection = server.ConnectionOf(account)) SendIntoChannel(*connection, idx, notice);
    });
}

// Until a client has asked for ClubLobby, the answer to that will tell it the same, and it would act on both.
bool ClubCall::Notify(int64_t account, std::shared_ptr<Record> notice) {
    const Connection* connection = transaction.server.ConnectionOf(account);
    if (!connection || !connection->clubs.knowsClubState) return false;
    transaction.Notify(account, std::move(notice));
    return true;
}

void ClubCall::Save() {
    if (isDisbanded) return;
    if (const int point = transaction.World().MeanTrophies(club.Idx()); point != club.info.point) {
        Channel::S2C_ClubPointRefresh notice;
        notice.point = club.info.point = point;
        Tell(notice);
    }
    const std::optional<DateTime> dueAt = PlanChores(*this);
    transaction.World().SaveClub(club.Idx(), ToBson(club), dueAt);
}

}  // namespace Server
