// What a player may do to another from the profile: send him home, change his role, or invite him.
#include "Script/UI/Profile/Profile_Common.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Framework/PopupManager.h"
#include "engine/ui/MarkUp.h"

using ClientGameData::Model;
using ClubUI::Joined;
using Network::PacketErrorCode;
using PacketData::eClubRole;
using namespace Tcp::Session::Game;

namespace {

// Whether the club has room for one more in that role.
PacketErrorCode CheckRoomIn(eClubRole role) {
    const auto holders = std::ranges::count(Joined().List_ClubMemeber, role, &PacketData::pd_ClubMember::role);
    if (role == eClubRole::Elder)
        return holders < GameConfig::ClubElderMaxCount() ? PacketErrorCode{}
                                                         : PacketErrorCode::ClubMemberElderRoleEditFailed;
    return holders < GameConfig::ClubCoLeaderMaxCount() ? PacketErrorCode{}
                                                        : PacketErrorCode::ClubMemberCoLeaderRoleEditFailed;
}

PacketErrorCode CheckInvitation() {
    if (!Model<ClientGameData::ClubGroup>().IsJoin()) return PacketErrorCode::ClubDoesNotExists;
    const bool isFull = std::ssize(Joined().List_ClubMemeber) >= GameConfig::ClubMemberMaxCount();
    return isFull ? PacketErrorCode::ClubInviteFailedFullMemberCount : PacketErrorCode{};
}

}  // namespace

void Profile_Common::Act(Routine<> action) {
    if (!m_action.Running()) m_action = Start(std::move(action));
}

bool Profile_Common::Refuses(PacketErrorCode code) {
    if (code == PacketErrorCode{}) return false;
    PopupManager::Instance()->Open_Popup_Toast(code);
    Hide();
    return true;
}

void Profile_Common::Finish(eConfirm done) {
    TaskConfirm.Set(done);
    Hide();
}

void Profile_Common::OnPacketError(const Network::PacketError& error) {
    if (error.error_code == PacketErrorCode::ClubMemeberDoesNotExists ||
        error.error_code == PacketErrorCode::ClubPermissionDenied)
        Hide();
}

Routine<> Profile_Common::Kick() {
    if (Refuses(Joined().CheckClubMemeber(mAccountIdx))) co_return;
    if (!co_await PopupManager::Open_PopupCoroutine(PopupType::Type2_TwoBtn,
                                                    Extensions::Get(eString::Club_Member_Kick_PopupTitle),
                                                    Extensions::Get(eString::Club_Member_Kick_PopupMsg), true))
        co_return;
    ClubMemberKick request;
    request.opponent_idx = mAccountIdx;
    if (co_await ServerInfo::IC2S_Send(request)) Finish(eConfirm::Kick);
}

Routine<> Profile_Common::ChangeRole(eConfirm direction) {
    if (Refuses(Joined().CheckClubMemeber(mAccountIdx))) co_return;
    const bool promotes = direction == eConfirm::Promote;
    const eClubRole present = Joined().GetClubMemeberInfo(mAccountIdx)->role;
    ClubMemberRoleEdit request;
    request.opponent_idx = mAccountIdx;
    request.role = static_cast<eClubRole>(static_cast<int>(present) + (promotes ? 1 : -1));
    if (promotes && Refuses(CheckRoomIn(request.role))) co_return;
    // Without an answer he may have the new role already, and a second press would ask for the next one.
    co_await ServerInfo::IC2S_Send(request) ? Finish(direction) : Hide();
}

Routine<> Profile_Common::Invite() {
    if (Refuses(CheckInvitation())) co_return;
    ClubInvite request;
    request.club_idx = Joined().m_ClubInfo->club_idx;
    request.opponent_idx = mAccountIdx;
    if (!co_await ServerInfo::IC2S_Send(request)) co_return;
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Format(
        eString::Club_Invite_Notice_Invited, Harmless(User().NickName), Harmless(Joined().m_ClubInfo->name)));
    Finish(eConfirm::InviteClub);
}
