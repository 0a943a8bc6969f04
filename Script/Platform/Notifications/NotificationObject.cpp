#include "Script/Platform/Notifications/NotificationObject.h"

#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/ServerTime.h"
#include "Script/Records/Shop.h"
#include "Script/Session/ServerInfo.h"
#include "engine/app/Machine.h"

namespace {

using namespace PacketData;

constexpr int FirstDayHour = 8, FirstNightHour = 22;  // local time
constexpr TimeSpan ReadyChestDelay = TimeSpan::Minutes(5), AbsenceDelay = TimeSpan::Days(3);
constexpr TimeSpan seasonPassCloseDay = TimeSpan::Days(1);
constexpr TimeSpan LeagueBreak = TimeSpan::Minutes(30);  // between two main states of the club league

struct Message {
    DateTime fireTime;
    std::string body;
};
using Due = std::optional<Message>;

using ClientGameData::Model;

Due RewardBoxOpen() {
    const auto slot = ServerInfo::Instance()->Get_ProgressBox();
    if (!slot) return {};
    const auto& chest = TableOf<RewardBoxTable>().Get_RewardBoxInfo(slot->chest_idn);
    return Message{slot->complete_at,
                   Extensions::Format(eString::Common_Notice_ChestOpen, KFSLocalization::GetChest(chest.ChestType))};
}

Due EnableRewardBoxOpen() {
    if (!ServerInfo::Instance()->Get_EnableRewardBoxOpen()) return {};
    return Message{ServerTime() + ReadyChestDelay, Extensions::Get(eString::Common_Notice_EnableGetChest)};
}

Due FreeBox() {
    const auto& shop = ServerInfo::Instance()->m_ConnectAck->daily_shop_infos;
    if (!shop || !shop->free_chest_data) return {};
    return Message{shop->free_chest_data->next_refresh_time, Extensions::Get(eString::Common_Notice_FreeChest)};
}

Due ThreeDays() { return Message{ServerTime() + AbsenceDelay, Extensions::Get(eString::Common_Notice_WhenAppQuit)}; }

bool IsInClub() { return Model<ClientGameData::ClubGroup>().IsJoin(); }

Due ResetClubCardRequest() {
    if (!IsInClub()) return {};
    return Message{Model<ClientGameData::Club>().m_ResetCardRequestTime,
                   Extensions::Get(eString::Club_Notice_CardReq_CanReq)};
}

// At the end of the break `pause`, which follows the state `before`.
Due AfterLeagueBreak(eClubLeagueState before, eClubLeagueState pause, eString text) {
    const auto& league = Model<ClientGameData::ClubLeague>();
    if (!IsInClub() || !league.IsJoinLeague() || (league.State != before && league.State != pause)) return {};
    return Message{league.m_StateEndAt + (league.State == before ? LeagueBreak : TimeSpan()), Extensions::Get(text)};
}

Due ClubLeaguePlayGame() {
    return AfterLeagueBreak(eClubLeagueState::Reserve, eClubLeagueState::WaitPlayable,
                            eString::Club_League_Alert_Push_Start);
}

Due ClubLeagueReward() {
    return AfterLeagueBreak(eClubLeagueState::Playable, eClubLeagueState::EndAdjustment,
                            eString::Club_League_Alert_Push_End);
}

Due SeasonPassOpen() {
    const auto& pass = Model<ClientGameData::SeasonInfo>().SeasonPassData;
    const auto* next = pass ? TableOf<NewSeasonPassTable>().GetNextSeasonPassInfo(pass->seasonpass_idn) : nullptr;
    if (!next) return {};
    return Message{next->SeasonStartTime, Extensions::Get(eString::Common_Notice_Season_Begun)};
}

Due SeasonPassClose() {
    const auto& season = Model<ClientGameData::SeasonInfo>();
    if (!season.SeasonPassData) return {};
    return Message{season.SeasonPassEndAt - seasonPassCloseDay, Extensions::Get(eString::Common_Notice_Season_Oneday)};
}

template<eAttendanceRewardActiveType Book> Due NextAttendanceDay() {
    constexpr bool isNew = Book == eAttendanceRewardActiveType::NewUser;
    const auto& model = Model<ClientGameData::Attendance>();
    const auto& record = model.pd_Attendance;
    if (!record || (static_cast<int>(record->attendance_type) & static_cast<int>(Book)) == 0) return {};
    if ((isNew ? record->new_user_reward_active : record->returning_user_reward_active) == eAttendanceReward::All)
        return {};
    return Message{isNew ? record->new_user_reward_refresh_at : record->returning_user_reward_refresh_at,
                   Format(KFSLocalization::Get(isNew ? "Notice_Attendance_New" : "Notice_Attendance_Return"),
                          (isNew ? model.ActiveLastDay_NewUser : model.ActiveLastDay_ReturnUser) + 1)};
}

struct Reminder {
    std::string_view IdName;
    int id;  // the device keeps one notification for each
    Due (*due)();
};

constexpr Reminder Reminders[] = {
    {"PUSH_REWARD_BOX_OPEN_ID", 10000, RewardBoxOpen},
    {"PUSH_ENABLE_REWARD_BOX_OPEN_ID", 10001, EnableRewardBoxOpen},
    {"PUSH_FREE_BOX_ID", 10004, FreeBox},
    {"PUSH_THREE_DAY_ID", 10005, ThreeDays},
    {"PUSH_RESET_CLUB_CARD_ID", 10006, ResetClubCardRequest},
    {"PUSH_CLUB_LEAGUE_PLAY_ID", 10007, ClubLeaguePlayGame},
    {"PUSH_CLUB_LEAGUE_REWARD_ID", 10008, ClubLeagueReward},
    {"PUSH_OPEN_SEASONPASS_ID", 10012, SeasonPassOpen},
    {"PUSH_CLOSE_SEASONPASS_ID", 10009, SeasonPassClose},
    {"PUSH_ATTENDANCE_NEW", 10010, NextAttendanceDay<eAttendanceRewardActiveType::NewUser>},
    {"PUSH_ATTENDANCE_RETURN", 10011, NextAttendanceDay<eAttendanceRewardActiveType::ReturningUser>},
};

// Only Korea asks about the night by itself.
bool IsWelcomeAt(DateTime time) {
    const int hour = (time + TheMachine().UtcOffset(time)).Hour();
    const GameData& options = GameData::Instance();
    const bool isNight = hour < FirstDayHour || hour >= FirstNightHour;
    return isNight && options.IsKorea() ? options.m_NightAlert() : options.m_BoxAlert();
}

}  // namespace

void NotificationObject::OnInitialize() {
    SetDontDestroy();
    Platform.Initialize();
    ServerInfo::Instance()->OnCompleteReconect.Add({this, "OnReconnected", [this](const auto&...) { Set(); }});
    Platform.PrintLogs();
}

void NotificationObject::Set() {
    if (ServerInfo::IsNull() || !ServerInfo::Instance()->m_ConnectAck) return;
    Platform.CancelAllScheduledNotifications();
    for (const Reminder& reminder : Reminders) {
        const Due due = reminder.due();
        if (!due || due->fireTime <= ServerTime() || !IsWelcomeAt(due->fireTime)) continue;
        ::Platform::LogLive(eLOG_TITLE::Notification,
                            Format("Notification_Scheduled IDName {0} ID {1} fireTime {2} BODY {3} TITILE {4}",
                                   reminder.IdName, reminder.id, KXUtil::TimeToString(due->fireTime), due->body, ""));
        Platform.ScheduleNotification(reminder.id, due->fireTime, due->body, "");
    }
    Platform.GroupSummary();
}

void NotificationObject::OnAppPause(bool paused) { paused ? Set() : Platform.CancelAllScheduledNotifications(); }

void NotificationObject::OnQuit() {
    Set();
    MonoSingleton::OnQuit();
}

template class MonoSingleton<NotificationObject>;
