#include "Script/UI/Quests/Popup_Attendancebook.h"

#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/Quests.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Quests/AttendanceItem.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"

using namespace ClientGameData;
using Row = StaticData::sd_AttendanceRewardInfo;

void Popup_Attendancebook::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Model<Attendance>().AddHandler_ActiveReward(Call<&Popup_Attendancebook::OnActiveReward>(this));
}

void Popup_Attendancebook::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
}

void Popup_Attendancebook::Set_ItemList(std::vector<const Row*> rows, Track track) {
    std::ranges::sort(rows, {}, &Row::Day);
    shelf->Fill<AttendanceItem>(rows.size(), [&](AttendanceItem& item, size_t i) { item.Set(*rows[i], track); });
}

void Popup_Attendancebook::OnActiveReward(Track /*track*/) {
    for (AttendanceItem* item : shelf->Object().AllDown<AttendanceItem>()) item->SetState();
}

void Popup_Attendancebook_New::Focus(bool isNew) {
    Popup_Attendancebook::Focus(isNew);
    std::vector<const Row*> rows;
    for (const Row& row : TableOf<AttendanceTable>().Get_NewUser()) rows.push_back(&row);
    Set_ItemList(std::move(rows), Track::NewUser);
}

// The rewards are those of the league in which the player was when he came back.
void Popup_Attendancebook_Welcome::Focus(bool isNew) {
    Popup_Attendancebook::Focus(isNew);
    const int trophies = Require(Model<Attendance>().pd_Attendance).returning_user_reward_elo_point;
    const int league = TableOf<LeagueInfoTable>().Get_League(trophies)->LeagueIDN;
    Set_ItemList(TableOf<AttendanceTable>().Get_ReturnUser(league), Track::ReturningUser);
}

void Popup_Attendancebook_Welcome::OnFrame() {
    const DateTime nextDay = Require(Model<Attendance>().pd_Attendance).returning_user_reward_refresh_at;
    const DateTime now = ServerInfo::ServerTime();
    WriteTimeLeft(*Label_RefreshBoxTime,
                  now < nextDay ? KXUtil::GetTimeSpanThree(nextDay - now) : KFSLocalization::Get("Attendance_AllOpen"));
}

DESCRIBE(Popup_Attendancebook)
DESCRIBE(Popup_Attendancebook_New)
DESCRIBE(Popup_Attendancebook_Welcome)
SCREEN(Popup_Attendancebook_New)
SCREEN(Popup_Attendancebook_Welcome, [] {
    Model<Attendance>().ActiveLastDay_ReturnUser = 1;
    Model<Attendance>().pd_Attendance->returning_user_reward_received = PacketData::eAttendanceReward::Day1;
    Model<Attendance>().pd_Attendance->returning_user_reward_refresh_at =
        ServerInfo::ServerTime() + TimeSpan::Hours(12);
})
