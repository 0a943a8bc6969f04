#include "Script/UI/Lobby/LobbyUserUI.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Profile/PicBase.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

using namespace ClientGameData;

void LobbyUserUI::OnCreate() {
    EventManager::Instance().AddHandler<::OnProfileAlarm>(Call<&LobbyUserUI::OnProfileAlarm>(this));
}

void LobbyUserUI::Set() {
    const PacketData::pd_UserInfo& user = Model<UserInfo>().Data();
    label_level->SetText(std::to_string(user.UserLevel));
    const auto& next = *TableOf<UserLevelTable>().Get_UserLevelInfo(user.UserLevel + 1);
    experience->SetValue(next.PlayerLv > user.UserLevel ? Ratio(user.UserExp, next.NeedExp) : 1);
    facebook_Icon->Set_Me();
    OnProfileAlarm({});
    ShowClub();
}

void LobbyUserUI::OnProfileAlarm(const ::OnProfileAlarm& /*event*/) {
    KXUtil::Activate(m_goAlarm, GameDataManager::StoredAnswer().is_achievement_notify ||
                                    PlayerPrefsInfo::HasKeyByAccount(PicBase::NewMarksKey));
}

void LobbyUserUI::ShowClub() {
    const bool isMember = Model<ClubGroup>().IsJoin();
    m_ClubLogoUI->Object().SetActive(isMember);
    if (!isMember) return m_ClubName->Set("", eClubLeague::Bronze);
    const PacketData::pd_ClubInfoBase& club = *Model<ClubGroup>().m_ClubInfo;
    const int trophies = Extensions::Get_DisplayClubLeagueTrophy(club, GameDataManager::GetData<ClubLeague>());
    const StaticData::sd_ClubLeague& league = *TableOf<ClubLeagueTable>().Get_LeagueByPoint(trophies);
    m_ClubName->Set(club.name, league.League);
    m_ClubLogoUI->Set(club.logo, league.League, league.Tire);
}

DESCRIBE(LobbyUserUI)
