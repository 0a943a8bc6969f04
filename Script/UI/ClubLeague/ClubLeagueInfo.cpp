#include "Script/UI/ClubLeague/ClubLeagueInfo.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueInfo.h"
#include "Script/UI/Kit/ListBox.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"

using namespace ClubUI;

void ClubLeagueInfo::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    const auto& leagues = *TableOf<ClubLeagueTable>().m_LeagueData;
    mList_ControlClubLeagueInfo.clear();
    ScrollView_ClubLeagueInfo->Fill<Control_ClubLeagueInfo>(leagues.size(), [&](auto& card, size_t index) {
        card.Set(leagues[index]);
        mList_ControlClubLeagueInfo.emplace_back(&card);
    });
    SetScrollPos(false);
}

void ClubLeagueInfo::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    for (Control_ClubLeagueInfo* card : mList_ControlClubLeagueInfo) card->Empty();
}

void ClubLeagueInfo::SetScrollPos(bool immediately) {
    const auto own = std::find_if(mList_ControlClubLeagueInfo.begin(), mList_ControlClubLeagueInfo.end(),
                                  [](const auto& card) { return card->mClubLeagueData == &OwnLeague(); });
    if (own == mList_ControlClubLeagueInfo.end()) return;
    ScrollView& view = *ScrollView_ClubLeagueInfo->view;
    const Vec3 from = view.Place().LocalPosition();
    view.momentum = {};
    view.MoveRelative({view.GetPanel()->View().x - view.Place().ToLocal((*own)->LeftPos()).x, 0});
    view.RestrictWithinBounds(true);
    if (immediately) return;
    const Vec3 to = view.Place().LocalPosition();
    view.MoveRelative({from.x - to.x, 0});
    Spring::StartPanel(view.Object(), to, Spring::UsualStrength);
}

void ClubLeagueInfo::OnClick_Info() { Run(Wait_OpenInfo(Button_Info, Go_Info)); }

DESCRIBE(ClubLeagueInfo)
