#include "Script/ClientGameData/Attendance.h"

#include <bit>

#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

using namespace PacketData;

namespace {

// Where the record and the model keep the state of one book.
struct Book {
    Attendance::Track track;
    eAttendanceReward pd_AttendanceReward::*openDays;
    DateTime pd_AttendanceReward::*nextDayAt;
    int32_t Attendance::*lastDay;

    bool HasDaysToOpen(const pd_AttendanceReward& state) const {
        return (static_cast<int>(state.attendance_type) & static_cast<int>(track)) != 0 &&
               std::countr_one(static_cast<unsigned>(state.*openDays)) < Attendance::MAX_DAY;
    }
};
constexpr Book Books[] = {
    {Attendance::Track::NewUser, &pd_AttendanceReward::new_user_reward_active,
     &pd_AttendanceReward::new_user_reward_refresh_at, &Attendance::ActiveLastDay_NewUser},
    {Attendance::Track::ReturningUser, &pd_AttendanceReward::returning_user_reward_active,
     &pd_AttendanceReward::returning_user_reward_refresh_at, &Attendance::ActiveLastDay_ReturnUser},
};

}  // namespace

void Attendance::SetData(ConnectAck& answer) {
    pd_Attendance = answer.attendance_reward;
    Refresh();
}

void Attendance::Update_RecvieReward(Track track, std::shared_ptr<pd_AttendanceReward> state) {
    Login().attendance_reward = pd_Attendance = std::move(state);
    Refresh();
    m_rewardReceived.Raise(track);
}

// Counts the open days, and waits for the next one to open.
void Attendance::Refresh() {
    m_nextDay.Cancel();
    for (const Book& book : Books) {
        this->*book.lastDay = pd_Attendance ? std::popcount(static_cast<unsigned>((*pd_Attendance).*book.openDays)) : 0;
        if (pd_Attendance && book.HasDaysToOpen(*pd_Attendance))
            m_nextDay.SetIfEarlier((*pd_Attendance).*book.nextDayAt, Call<&Attendance::OnDayDue>(this));
    }
}

void Attendance::OnDayDue() {
    const auto state = pd_Attendance;
    for (const Book& book : Books) {
        if (!book.HasDaysToOpen(*state) || ServerTime() < (*state).*book.nextDayAt) continue;
        const int open = static_cast<int>((*state).*book.openDays);
        (*state).*book.openDays = static_cast<eAttendanceReward>(open | (open + 1));  // sets the lowest clear bit
        (*state).*book.nextDayAt = (*state).*book.nextDayAt + TimeSpan::Days(1);
        Refresh();
        m_dayOpened.Raise(book.track);
    }
}

}  // namespace ClientGameData
