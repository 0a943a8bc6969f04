#include "Script/UI/Lobby/LobbyUserUI.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Extensions.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/NetworkGroupClub.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;

void LobbyUserUI::OnCreate() {
    EventManager::Instance().AddHandler<::OnProfileAlarm>(Call<&LobbyUserUI::OnProfileAlarm>(this));
}

void LobbyUserUI::Set() {
    const PacketData::pd_UserInfo& user = GameDataManager::GetData<UserInfo>()->Data();
    label_level->SetText(std::to_string(user.UserLevel));
    // No screen yet: ExtensionIcon (SetThumbIDN in place of the sprite)
    facebook_Icon->sprite = TableOf<ProfileTable>().Get_PicFrameSpriteName(user.UseThumbIDN);
    KXUtil::Set_FrameSprite(TableOf<ProfileTable>().Get_ProfileData(user.UseFrameIDN), sprite_playerframe);
    OnProfileAlarm({});
    ShowClub();
}

void LobbyUserUI::OnProfileAlarm(const ::OnProfileAlarm& /*event*/) {
    KXUtil::Activate(m_goAlarm, GameDataManager::StoredAnswer().is_achievement_notify ||
                                    PlayerPrefsInfo::HasKeyByAccount("ALRAM_FRAME_ICON_{0}"));
}

void LobbyUserUI::ShowClub() {
    const bool isMember = Network::NetworkGroupClub::Instance()->IsInit();
    m_ClubLogoUI->Object().SetActive(isMember);
    if (!isMember) return m_ClubName->Set("", eClubLeague::Bronze);
    const PacketData::pd_ClubInfoBase& club = *GameDataManager::GetData<ClubGroup>()->m_ClubInfo;
    const int trophies = Extensions::Get_DisplayClubLeagueTrophy(club, GameDataManager::GetData<ClubLeague>());
    const StaticData::sd_ClubLeague& league = *TableOf<ClubLeagueTable>().Get_LeagueByPoint(trophies);
    m_ClubName->Set(club.name, league.League);
    m_ClubLogoUI->Set(club.logo, league.League, league.Tire);
}

DESCRIBE(LobbyUserUI)
