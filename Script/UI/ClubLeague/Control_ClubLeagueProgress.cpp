#include "Script/UI/ClubLeague/Control_ClubLeagueProgress.h"

#include "Script/Network/Messages/Matches.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Sprite.h"

using namespace ClubUI;
using namespace PacketData;

void Control_ClubLeagueProgress::Set(const pd_ClubLeagueUserProgress& progress) {
    mAccountIdx = progress.account_idx;
    const auto member = Joined().GetClubMemeberInfo(mAccountIdx);
    if (member) ShowMember(*member);
    else ShowFormerMember(progress);
    const bool isNew = Set_NewPlayerTag(member.get());
    Write(Label_PlayCount, isNew ? "-" : std::to_string(progress.play_count));
    Write(Label_VictoryPoint, isNew ? "-" : std::to_string(progress.win_count));
}

void Control_ClubLeagueProgress::Set_NoPlay(int64_t accountIdx) {
    pd_ClubLeagueUserProgress idle;
    idle.account_idx = accountIdx;
    Set(idle);
}

void Control_ClubLeagueProgress::ShowMember(const pd_ClubMember& member) {
    Sprite_StateIcon->color = member.is_online == eUserOnOffState::Disconnected ? m_ColorOffline : m_ColorOnline;
    PlayerNickName->Set(member.is_goldenpass, member.nickname, static_cast<int>(member.PrevRank()),
                        IsMe(member.account_idx));
    Write(Label_Role, KFSLocalization::GetClubRoleName(member.role));
    ExtensionIcon_Pic->Set(member.equip_icon_idn, member.equip_frame_idn, member.facebook_platform_id,
                           member.is_moderate_image);
}

void Control_ClubLeagueProgress::ShowFormerMember(const pd_ClubLeagueUserProgress& progress) {
    Sprite_StateIcon->color = m_ColorOffline;
    PlayerNickName->Set(false, progress.nickname, 0, false);
    Write(Label_Role, Extensions::Get(eString::Club_List_Chat_Dropout_Desc));
    ExtensionIcon_Pic->Set(progress.UseThumbIDN, progress.UseFrameIDN);
}

bool Control_ClubLeagueProgress::Set_NewPlayerTag(const pd_ClubMember* member) {
    const DateTime start = League().Get_LeagueStartAt_Playable(League().State == eClubLeagueState::Reserve);
    const bool isNew = member && start < member->club_joined_at;
    Go_NewPlayer->SetActive(isNew);
    return isNew;
}

void Control_ClubLeagueProgress::OnClick_Item() {
    Tcp::Session::Game::OpponentInfo request;
    request.opponent_idx = mAccountIdx;
    SendOnce(request, {.owner = this, .show = [accountIdx = mAccountIdx](const auto& answer) {
                           KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_User(answer, accountIdx);
                       }});
}

DESCRIBE(Control_ClubLeagueProgress)
