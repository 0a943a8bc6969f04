// Founding a club, its settings, the ways in and out, and the members' roles.
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "server/Clubs/ClubText.h"
#include "server/Handlers.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

using enum ClubAsk::Kind;
using enum PacketErrorCode;

void RequireNoClub(const Call& call) {
    if (call.IsBanned()) throw Bad("The account is banned");
    if (call.account.club.idx != 0) throw Refusal(ClubAlreadyJoined);
}

ClubCall& OwnClub(Call& call, int64_t named, eClubRole lowestRole) {
    if (named != call.account.club.idx) throw Refusal(ClubDoesNotExists);
    return ClubCall::Of(call, lowestRole);
}

ClubCall& ClubToJoin(Call& call, int64_t idx) {
    RequireNoClub(call);
    ClubCall* wanted = call.transaction.OpenClub(idx);
    if (!wanted) throw Refusal(ClubDisbanded);
    return *wanted;
}

void RequireRoom(const ClubCall& wanted) {
    if (wanted.club.IsFull()) throw Refusal(ClubMaxedMember);
}

int SecondsUntilReturn(const Call& call, int64_t club) {
    const ClubState& state = call.account.club;
    return state.leftIdx == club ? call.SecondsUntil(state.leftAt + TimeSpan::Minutes(TheWorldRules().RejoinMinutes))
                                 : 0;
}

Member& OtherMember(ClubCall& own, int64_t idx) {
    Member* member = own.club.FindMember(idx);
    if (!member) throw Refusal(ClubMemeberDoesNotExists);
    return *member;
}

// The five values that can be set, from one record or message with these members to another.
template<class To, class From> void CopySettings(To& to, const From& from) {
    to.desc = from.desc;
    to.location = from.location;
    to.logo = from.logo;
    to.required_elo = from.required_elo;
    to.type = from.type;
}

void CheckSettings(pd_ClubInfo& settings, int highestTrophies) {
    const auto* logo = FindRow(Table<ClubLogoTable>().m_Data, &sd_ClubLogoData::LogoType, settings.logo);
    if (!logo || logo->UnlockClubLeague > Table<ClubLeagueTable>().Get_LeagueByPoint(highestTrophies)->ClubLeagueUIDN)
        throw Bad("The club has no such logo");
    if (settings.location == eLocation::ANY || !Contains(ValuesOf<eLocation>(), settings.location) ||
        !Contains(ValuesOf<eClubType>(), settings.type) || settings.required_elo < 0 ||
        settings.required_elo > TheWorldRules().MostRequiredTrophies)
        throw Bad("A setting is out of range");
    settings.desc = CleanClubText(settings.desc);
}

ClubCreateAck Handle(Call& call, const ClubCreate& request) {
    RequireNoClub(call);
    if (!request.club_info) throw Bad("The settings are missing");
    ClubCreateAck ack;
    ack.create_cooldown = call.SecondsUntil(call.account.club.mayFoundAt);
    if (ack.create_cooldown > 0) return ack;

    pd_ClubInfo settings;
    settings.name = request.club_info->name;
    if (!IsFitClubName(settings.name)) throw Refusal(ClubTextNotAllow);
    CopySettings(settings, *request.club_info);
    CheckSettings(settings, 0);
    call.Pay(eGoodsType::GOLD, GameConfig::ClubCreateCost());
    ack.club_idx = ClubCall::Found(call, settings).club.Idx();
    return ack;
}

ClubSettingsAck Handle(Call& call, const ClubSettings& request) {
    ClubCall& own = OwnClub(call, request.club_idx, eClubRole::Co_leader);
    pd_ClubInfoBase& info = own.club.info;
    CopySettings(info, request);
    CheckSettings(info, info.highest_clubleague_trophy);
    if (info.type == eClubType::Closed)
        for (const ClubAsk& application : call.transaction.World().AsksOfClub(info.club_idx, Application))
            own.DropApplication(application.account);
    Channel::S2C_ClubSettings notice;
    CopySettings(notice, info);
    own.Tell(notice);
    return {};
}

// ---- the ways in

ClubJoinAck Handle(Call& call, const ClubJoin& request) {
    ClubCall& wanted = ClubToJoin(call, request.club_idx);
    if (wanted.club.info.type != eClubType::Open || call.account.match.elo_point < wanted.club.info.required_elo)
        throw Refusal(ClubJoinFailed);
    RequireRoom(wanted);
    ClubJoinAck ack;
    ack.rejoin_cooldown = SecondsUntilReturn(call, request.club_idx);
    if (ack.rejoin_cooldown == 0) wanted.Admit(call);
    return ack;
}

ClubJoinRequestAck Handle(Call& call, const ClubJoinRequest& request) {
    ClubCall& wanted = ClubToJoin(call, request.club_idx);
    if (wanted.club.info.type != eClubType::InviteOnly) throw Refusal(ClubJoinRequestFailedInviteOnly);
    if (call.account.match.elo_point < wanted.club.info.required_elo) throw Refusal(ClubJoinFailed);
    if (SecondsUntilReturn(call, request.club_idx) > 0) throw Refusal(ClubJoinRequestFailedCooldown);
    RequireRoom(wanted);
    if (!call.transaction.World().HasAsk(request.club_idx, call.account.idx, Application))
        wanted.AddApplication(call.account.idx, CleanClubText(request.message));
    return {};
}

ClubJoinRequestAcceptAck Handle(Call& call, const ClubJoinRequestAccept& request) {
    ClubCall& own = ClubCall::Of(call, eClubRole::Elder);
    WorldStore world = call.transaction.World();
    if (!world.HasAsk(own.club.Idx(), request.opponent_idx, Application)) throw Refusal(ClubMessageNotFound);
    RequireRoom(own);
    own.AcceptApplication(*call.transaction.Open(request.opponent_idx));
    const Person newcomer = world.FindPerson(request.opponent_idx).value();
    ClubJoinRequestAcceptAck ack;
    ack.member = Shared(own.MemberInfo(newcomer, newcomer.Presence(call.transaction.server)));
    return ack;
}

ClubJoinRequestDenyAck Handle(Call& call, const ClubJoinRequestDeny& request) {
    ClubCall& own = ClubCall::Of(call, eClubRole::Elder);
    if (own.DropApplication(request.opponent_idx) &&
        call.transaction.World().FindPerson(request.opponent_idx)->isComputer)
        own.club.plans.turnedAway.push_back(request.opponent_idx);
    return {};
}

ClubInviteAck Handle(Call& call, const ClubInvite& request) {
    ClubCall& own = OwnClub(call, request.club_idx, eClubRole::Member);
    WorldStore world = call.transaction.World();
    const std::optional<Person> invited = world.FindPerson(request.opponent_idx);
    if (!invited || invited->refusesInvitations) throw Refusal(ClubJoinRequestFailed);
    if (invited->user.club_idx != 0) throw Refusal(ClubAlreadyJoined);
    if (world.HasAsk(request.club_idx, invited->Idx(), Invitation)) throw Refusal(ClubAlreadyInviteMessage);
    if (own.club.IsFull()) throw Refusal(ClubInviteFailedFullMemberCount);
    own.Invite(invited->Idx());
    return {};
}

ClubAcceptAck Handle(Call& call, const ClubAccept& request) {
    ClubCall& wanted = ClubToJoin(call, request.club_idx);
    if (!call.transaction.World().HasAsk(request.club_idx, call.account.idx, Invitation)) throw Refusal(ClubDisbanded);
    RequireRoom(wanted);
    wanted.Admit(call);
    return {};
}

ClubDenyAck Handle(Call& call, const ClubDeny& request) {
    call.transaction.World().EraseAsk(request.club_idx, call.account.idx, Invitation);
    return {};
}

// ---- the ways out, and roles

ClubLeaveAck Handle(Call& call, const ClubLeave&) {
    if (ClubCall* own = call.transaction.OpenClub(call.account.club.idx)) own->Remove(call);
    return {};
}

ClubMemberKickAck Handle(Call& call, const ClubMemberKick& request) {
    ClubCall& own = ClubCall::Of(call, eClubRole::Elder);
    const eClubRole targetsRole = OtherMember(own, request.opponent_idx).role;
    if (!pd_Common::GetClubAuthority_Kick(own.club.FindMember(call.account.idx)->role, targetsRole))
        throw Refusal(ClubPermissionDenied);
    own.Remove(*call.transaction.Open(request.opponent_idx), &call);
    return {};
}

ClubMemberRoleEditAck Handle(Call& call, const ClubMemberRoleEdit& request) {
    ClubCall& own = ClubCall::Of(call, eClubRole::Co_leader);
    const eClubRole ownRole = own.club.FindMember(call.account.idx)->role;
    Member& target = OtherMember(own, request.opponent_idx);
    const int64_t step = static_cast<int64_t>(request.role) - static_cast<int64_t>(target.role);
    const bool promotes = step == 1 && pd_Common::GetClubAuthority_Promote(ownRole, target.role);
    const bool demotes = step == -1 && pd_Common::GetClubAuthority_Demote(ownRole, target.role);
    if (!promotes && !demotes) throw Refusal(ClubPermissionDenied);

    const auto holders = std::ranges::count(own.club.members, request.role, &Member::role);
    if (promotes && request.role == eClubRole::Elder && holders >= GameConfig::ClubElderMaxCount())
        throw Refusal(ClubMemberElderRoleEditFailed);
    if (promotes && request.role == eClubRole::Co_leader && holders >= GameConfig::ClubCoLeaderMaxCount())
        throw Refusal(ClubMemberCoLeaderRoleEditFailed);
    own.ChangeRole(call, target, request.role);
    return {};
}

}  // namespace

void AddMembershipHandlers(HandlerTable& table) {
    table.Add<ClubCreate>(Handle);
    table.Add<ClubSettings>(Handle);
    table.Add<ClubJoin>(Handle);
    table.Add<ClubJoinRequest>(Handle);
    table.Add<ClubJoinRequestAccept>(Handle);
    table.Add<ClubJoinRequestDeny>(Handle);
    table.Add<ClubInvite>(Handle);
    table.Add<ClubAccept>(Handle);
    table.Add<ClubDeny>(Handle);
    table.Add<ClubLeave>(Handle);
    table.Add<ClubMemberKick>(Handle);
    table.Add<ClubMemberRoleEdit>(Handle);
}

}  // namespace Server
