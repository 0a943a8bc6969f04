#include "Script/UI/Club/ClubHead.h"

#include "Script/ClientGameData/ClubLeague.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/Options/Button_More.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/Label.h"

using namespace ClubUI;
using namespace PacketData;

void ClubHead::Set(const pd_ClubInfoBase& club) {
    const int trophies = Extensions::Get_DisplayClubLeagueTrophy(
        club, Joined().IsJoin() ? &Model<ClientGameData::ClubLeague>() : nullptr);
    const auto& league = LeagueOf(trophies);
    m_ClubName->Set(club.name, league.League);
    m_ClubTrophy->Set(league.League, league.Tire);
    if (club.logo != eClubLogo::None) m_ClubLogoUI->Set(club.logo, league.League, league.Tire);
    m_LabelDesc->SetText(club.desc.empty() ? Extensions::Format(eString::Club_List_Join_Welcome_Notice, club.name)
                                           : club.desc);
    m_LabelLocation->SetText(LocationName(club.location));
    m_LabelRankingPoint->SetText(Format("{0:n0}", club.point));
    m_LabelLeagueGrade->SetText(KFSLocalization::GetClubLeagueName(league));
    m_LabelLeagueTrophy->SetText(Format("{0:n0}", trophies));
    m_LabelLeagueTrophy->Object().Get<ClubLeagueColor>()->SetColor(league.League);
    mClubTag = Format("#{0}", pd_Common::GetTag(club.club_idx));
    m_LabelTag->SetText(Format("[u]{0}[-]", mClubTag));
    m_ButtonMore->category = Popup_UserReport::eCategory::Club;
    m_ButtonMore->m_ReportInfo = {club.club_idx, "", "", club.name, std::to_string(club.club_idx), club.desc};
}

void ClubHead::OnClickTag() {
    TheClipboard().SetText(mClubTag);
    ShowToast(eString::Club_SelectList_Info_Tag_Msg);
}

DESCRIBE(ClubHead)
