#pragma once
// What the lobby shows and where it leads, as functions of plain values.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_AttendanceReward;
struct pd_EventMode;
}  // namespace PacketData
namespace StaticData {
struct sd_TrophyReward;
}

namespace LobbyRules {

bool IsEventModeOpen(const PacketData::pd_EventMode* event, int userLevel, DateTime now);

bool HasAttendanceDoor(const PacketData::pd_AttendanceReward& record);
PacketData::eAttendanceRewardActiveType AttendanceBookToOpen(const PacketData::pd_AttendanceReward& record);

struct ClubLeagueFacts {
    PacketData::eClubLeagueState state{};
    bool hasReward = false, isEntered = false, mayPlay = false;
};
std::string_view ClubDoorLook(const ClubLeagueFacts& league);  // "Result", "Play", "Enter" or "Default"

struct RoadPosition {
    const StaticData::sd_TrophyReward* waiting = nullptr;  // the first reward that is reached and not taken
    const StaticData::sd_TrophyReward* next = nullptr;     // the first that is not reached
};
// The rewards stand in rising order.
RoadPosition FindOnRoad(std::span<const StaticData::sd_TrophyReward* const> rewards, int trophies,
                        std::span<const int32_t> taken);

struct TutorialFacts {
    enum class Chest { Gone, Closed, Started };    // the tutorial's chest in the first slot
    enum class Card { Missing, Owned, InLineUp };  // the card that it holds
    int progress = 0;
    Chest chest = Chest::Gone;
    Card card = Card::Missing;
};
eTutorialStep TutorialStepToResume(const TutorialFacts& facts);  // a99_iT_skip: the tutorial is over

}  // namespace LobbyRules
