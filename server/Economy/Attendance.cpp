#include "server/Economy/Attendance.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Rewards.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using BookType = eAttendanceRewardActiveType;
using StaticData::sd_AttendanceRewardInfo;

constexpr int BookDays = 7;

// The members of the account's record that belong to one book.
struct Book {
    eAttendanceReward &active, &received;
    DateTime& nextDayAt;
};

Book BookOf(pd_AttendanceReward& state, BookType type) {
    if (type == BookType::NewUser)
        return {state.new_user_reward_active, state.new_user_reward_received, state.new_user_reward_refresh_at};
    return {state.returning_user_reward_active, state.returning_user_reward_received,
            state.returning_user_reward_refresh_at};
}

void StartBook(Call& call, BookType type) {
    SetBits(call.account.attendance.attendance_type, type);
    const Book book = BookOf(call.account.attendance, type);
    book.active = eAttendanceReward::Day1;
    book.received = eAttendanceReward::None;
    book.nextDayAt = call.account.nextDayAt;
}

const sd_AttendanceRewardInfo& RewardOf(const pd_AttendanceReward& state, BookType type, int day) {
    const AttendanceTable& table = Table<AttendanceTable>();
    if (type == BookType::NewUser) return table.Get_NewUser().at(static_cast<size_t>(day));
    const int league = Table<LeagueInfoTable>().Get_LeagueTier(state.returning_user_reward_elo_point);
    return *table.Get_ReturnUser(league).at(static_cast<size_t>(day));
}

AttendanceRewardReceiveAck Handle(Call& call, const AttendanceRewardReceive& request) {
    const BookType type = request.attendance_type;
    const auto day = OnlyBit(request.receive_reward_day);
    if ((type != BookType::NewUser && type != BookType::ReturningUser) || !day || *day >= BookDays)
        throw Bad("Name one book and one day");
    pd_AttendanceReward& state = call.account.attendance;
    const Book book = BookOf(state, type);
    if (!HasBits(book.active, request.receive_reward_day)) throw Stale();

    AttendanceRewardReceiveAck ack;
    // A client that has lost the first answer still offers the reward. It gets nothing again but the book's state.
    if (!HasBits(book.received, request.receive_reward_day)) {
        SetBits(book.received, request.receive_reward_day);
        if (book.received == eAttendanceReward::All) ClearBits(state.attendance_type, type);
        ack.results = call.Grant(ItemsOf(RewardOf(state, type, *day), eChanceBuyType::AttendanceReward));
    }
    ack.attendance_reward_info = Shared(state);
    return ack;
}

}  // namespace

void StartAttendance(Call& call) {
    call.account.attendance.last_login_at = call.now;
    // The client hides its attendance button only when both books count as taken, so one that isn't running does.
    call.account.attendance.returning_user_reward_received = eAttendanceReward::All;
    StartBook(call, BookType::NewUser);
}

void AdvanceAttendance(Call& call) {
    for (BookType type : {BookType::NewUser, BookType::ReturningUser}) {
        if (!HasBits(call.account.attendance.attendance_type, type)) continue;
        const Book book = BookOf(call.account.attendance, type);
        const int64_t days =
            std::popcount(static_cast<uint32_t>(book.active)) + call.PassPeriods(book.nextDayAt, TimeSpan::Days(1));
        // A bit for each open day.
        book.active = static_cast<eAttendanceReward>((1 << std::min<int64_t>(days, BookDays)) - 1);
    }
}

void NoteLogin(Call& call) {
    pd_AttendanceReward& state = call.account.attendance;
    const bool returning = call.IsDue(state.last_login_at + TimeSpan::Days(Rules().ReturningAfterDays));
    state.last_login_at = std::max(state.last_login_at, call.now);
    if (!returning || HasBits(state.attendance_type, BookType::ReturningUser)) return;
    state.returning_user_reward_elo_point = call.account.match.elo_point;
    StartBook(call, BookType::ReturningUser);
}

void AddAttendanceHandlers(HandlerTable& table) { table.Add<AttendanceRewardReceive>(Handle); }

}  // namespace Server
