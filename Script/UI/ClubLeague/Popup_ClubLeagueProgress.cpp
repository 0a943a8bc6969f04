#include "Script/UI/ClubLeague/Popup_ClubLeagueProgress.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueProgress.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/KeyedList.h"

using namespace ClubUI;
using namespace PacketData;

void Popup_ClubLeagueProgress::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (!isNew) return;
    const StaticData::sd_ClubLeague& league = OwnLeague();
    ClubName->Set(OwnClub().name, league.League);
    ClubLogo->Set(OwnClub().logo, league.League, league.Tire);
    Go_PrevSeason->SetActive(League().State == eClubLeagueState::Reserve);

    const auto& members = League().List_UserProgressData;
    Grid_List->Show<Control_ClubLeagueProgress>(members,
                                                [](auto& row, const auto& member, size_t) { row.Set(*member); });
    Grid_List->ScrollToStart();
    const int64_t me = ServerInfo::Instance()->AccountIdx;
    if (const auto own = ClientGameData::FindRecord(members, &pd_ClubLeagueUserProgress::account_idx, me))
        Control_ClubLeagueProgressMy->Set(*own);
    else Control_ClubLeagueProgressMy->Set_NoPlay(me);
}

DESCRIBE(Popup_ClubLeagueProgress)
