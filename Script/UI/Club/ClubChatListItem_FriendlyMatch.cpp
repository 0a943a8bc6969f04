#include "Script/UI/Club/ClubChatListItem_FriendlyMatch.h"

#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Login.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Club/FriendlyMatchSide.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/UIWifiController.h"
#include "engine/ui/StateLooks.h"

using namespace Tcp::Club;

void ClubChatListItem_FriendlyMatch::Refresh() {
    const auto match = GetInfo<FriendlyMatch>();
    auto& looks = *Object().Get<StateLooks>();
    const std::string phase = NameOf(match->RoomState);
    looks.Set(looks.Has(phase) ? phase : "Unknown");
    ShowSide(*m_Home, *m_HomeScore, match->HomeTeam.get());
    ShowSide(*m_Away, *m_AwayScore, match->AwayTeam.get());
    m_LabelGameRule->SetText(Extensions::Get(match->game_mode == PacketData::eGameMode::ClubFriendly
                                                 ? eString::FriendlyMatch_Club_RobbyList_Result_9
                                                 : eString::FriendlyMatch_Club_RobbyList_Result_Me));
    m_Home->clubRole->Object().SetActive(match->RoomState != eRoomState::Creating);
    if (match->RoomState == eRoomState::Creating) ShowWaiting(*match);
}

void ClubChatListItem_FriendlyMatch::ShowSide(const FriendlyMatchSide& side, Label& score,
                                              const FriendlyMatchInfo* team) {
    if (!team || team->AccountIdx == 0) return;
    ShowCarriedName(*side.nickName, team->AccountIdx, team->TeamNickName);
    side.pic->Set(team->TeamProfileIconIdn, team->TeamProfileFrameIdn, team->FacebookPlatformId, team->IsModerateImage);
    side.clubRole->SetText(KFSLocalization::GetClubRoleName(team->ClubRole));
    Write(&score, team->Score);
}

void ClubChatListItem_FriendlyMatch::ShowWaiting(const FriendlyMatch& match) {
    m_Expires->Play(match.ExpiredAt, Call<&ClubChatListItem_FriendlyMatch::OnExpired>(this));
    m_HomeWifi->SetState(ClubRules::ExpectedPing(match.HomeTeam ? match.HomeTeam->ServerPingInfo : ClubRules::Pings(),
                                                 ServerInfo::Instance()->m_ConnectAck->pvp_server_list));
}

// The invitation stays until the server takes it back.
void ClubChatListItem_FriendlyMatch::OnExpired() { m_Expires->Label_Time->SetText(KXUtil::GetTimeSpanThree({})); }

void ClubChatListItem_FriendlyMatch::OnClick_Join() {
    if (!m_joining.Running()) m_joining = Run(ServerInfo::Instance()->Req_JoinRoom(GetInfo<FriendlyMatch>()->RoomIdx));
}

void ClubChatListItem_FriendlyMatch::OnDisable() {
    if (m_GoResult) m_GoResult->SetActive(false);
}

DESCRIBE(FriendlyMatchSide)
DESCRIBE(ClubChatListItem_FriendlyMatch)
