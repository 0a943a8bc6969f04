/*
 * Answers the lobby's questions from the arguments alone, without reading a model or changing
 * anything. The screens gather the facts, call these functions and act on the result.
 */
#include "Script/UI/Lobby/LobbyRules.h"

#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Records/Events.h"
#include "Script/Records/Quests.h"

using namespace PacketData;
using Track = eAttendanceRewardActiveType;

namespace LobbyRules {

bool IsEventModeOpen(const pd_EventMode* event, int userLevel, DateTime now) {
    constexpr int LowestLevel = 6;
    // Both ends are exclusive, so the event is closed at the exact moments of started_at and
    // ended_at. The null check must stay first.
    return event && userLevel >= LowestLevel && event->started_at < now && now < event->ended_at;
}

bool HasAttendanceDoor(const pd_AttendanceReward& record) {
    return record.attendance_type != Track::None || record.new_user_reward_received != eAttendanceReward::All ||
           record.returning_user_reward_received != eAttendanceReward::All;
}

Track AttendanceBookToOpen(const pd_AttendanceReward& record) {
    // All includes the new player's track, which goes first until its rewards are all taken.
    const bool isNewUser = record.attendance_type == Track::NewUser || record.attendance_type == Track::All;
    return isNewUser && record.new_user_reward_received != eAttendanceReward::All ? Track::NewUser
                                                                                  : Track::ReturningUser;
}

std::string_view ClubDoorLook(const ClubLeagueFacts& league) {
    // The first match wins, so a waiting reward hides the league's state.
    if (league.hasReward) return "Result";
    if (league.state == eClubLeagueState::Playable && league.mayPlay && league.isEntered) return "Play";
    if (league.state == eClubLeagueState::Reserve && !league.isEntered) return "Enter";
    return "Default";
}

RoadPosition FindOnRoad(std::span<const StaticData::sd_TrophyReward* const> rewards, int trophies,
                        std::span<const int32_t> taken) {
    RoadPosition position;
    for (const auto* reward : rewards) {
        // The rising order allows stopping here. With rewards at 100, 200 and 300, 250 trophies
        // and the first taken, waiting is 200 and next is 300. Past the last reward next stays
        // null.
        if (reward->SeasonLP > trophies) return {position.waiting, reward};
        if (!position.waiting && std::ranges::count(taken, reward->RewardIDN) == 0) position.waiting = reward;
    }
    return position;
}

// A chest that has been started resumes in the step that waits until it is ready, whether it is so already or not.
eTutorialStep TutorialStepToResume(const TutorialFacts& facts) {
    using enum eTutorialStep;
    if (facts.progress >= static_cast<int>(a19_Play_01_start2)) return a99_iT_skip;
    if (facts.chest == TutorialFacts::Chest::Started) return a04_oT_boxopen;
    if (facts.chest == TutorialFacts::Chest::Closed)
        return facts.progress < static_cast<int>(a02_oT_boxstart) ? a01_TalkAbout_BoxOpen : a02_oT_boxstart;
    return facts.card == TutorialFacts::Card::Owned ? a10_TalkAbout_PlayerChange : a18_Play_01_start;
}

}  // namespace LobbyRules
