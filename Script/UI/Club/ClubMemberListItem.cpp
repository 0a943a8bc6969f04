#include "Script/UI/Club/ClubMemberListItem.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/StateLooks.h"

using namespace ClubUI;
using namespace PacketData;

void ClubMemberListItem::Init(eType type, std::string_view look, std::shared_ptr<pd_User> user, Action onClick) {
    m_Type = type;
    m_UserInfo = std::move(user);
    ActionOnClick = std::move(onClick);
    Object().Get<StateLooks>()->Set(look);
}

void ClubMemberListItem::ShowUser(eUserOnOffState state) {
    const pd_User& user = *m_UserInfo;
    const bool isMe = m_Type == eType::Memeber && IsMe(user.account_idx);
    m_NickName->Set(isMe ? Model<ClientGameData::SeasonInfo>().IsGoldenPass() : user.is_goldenpass, user.nickname,
                    static_cast<int>(user.PrevRank()), isMe);
    m_MemberPic->Set(user.equip_icon_idn, user.equip_frame_idn, user.facebook_platform_id, user.is_moderate_image);
    m_SpriteOnlineInfo->color = state == eUserOnOffState::Disconnected ? m_ColorOffline : m_ColorOnline;
    m_CommonLabelTrophy->SetText(Format("{0:n0}", user.elo_point));
}

void ClubMemberListItem::Set_InviteClub(Action onClick) {
    Init(eType::InviteClub, "Invite", nullptr, std::move(onClick));
}

void ClubMemberListItem::Set_Member(std::shared_ptr<pd_ClubMember> member, Action onClick) {
    Init(eType::Memeber, IsMe(member->account_idx) ? "Own" : "Member", member, std::move(onClick));
    ShowUser(member->is_online);
    m_LabelNote->SetText(KFSLocalization::GetClubRoleName(member->role));
    Write(m_MemberLabelDonateCount, member->weekly_donations);
    m_MemberClubLeagueInfo->SetText(Format("[FFFF63]{0} /[FFFFFF]{1} /{2}", member->win, member->lose, member->draw));
}

void ClubMemberListItem::Set_Search(std::shared_ptr<pd_AnyMember> user, Action onClick) {
    Init(eType::Search, "Search", user, std::move(onClick));
    ShowUser(user->is_online);
    m_LabelNote->SetText(Format(KFSLocalization::Get("Club_UserLevel"), user->user_level));
}

DESCRIBE(ClubMemberListItem)
