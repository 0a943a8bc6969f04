#pragma once
// The decisions of the club screens, as functions of values.
#include "Script/Game.h"
#include "Script/Records/Clubs.h"

enum class eString : int32_t;
namespace PacketData {
struct pd_ServerInfo;
struct pd_ServerPingInfo;
}  // namespace PacketData

namespace ClubRules {

// ---- chat and members

std::string WithoutPictographs(std::string_view typed);  // drops what lies above U+FFFF, and U+1F30 to U+1F5F
bool IsListedBefore(const PacketData::pd_ClubMember& first, const PacketData::pd_ClubMember& second);
// In seconds, over the relay that is best for both players; huge when they have none in common.
using Pings = std::vector<std::shared_ptr<PacketData::pd_ServerPingInfo>>;
float ExpectedPing(const Pings& inviters, const std::vector<std::shared_ptr<PacketData::pd_ServerInfo>>& own);

// ---- giving cards

enum class eDisableType { None = 0, Lack_CardCoount, Limimte_DailyDonation, Limite_RequestDonation };
struct Donor {
    int level = 1, baseLevel = 1, copies = 0;  // of his card; the base level is that of its grade
    int pointsToday = 0, weight = 0, allowance = 0;
    int givenToRequest = 0, requestLimit = 0;
};
eDisableType RefusalOf(const Donor& donor);

// ---- asking for cards

struct RequestableCard {
    bool profits = true;  // from more copies
    int grade = 0, level = 0, position = 0, league = 0;
};
bool IsListedBefore(const RequestableCard& first, const RequestableCard& second, eCollectSort sort);
eCollectSort NextSort(eCollectSort current, eCollectSort tapped);  // `tapped`: the first of the button's two sorts

// ---- forms

constexpr int ShortestName = 2, LongestName = 15;  // 16-bit units
eString FaultOfName(std::string_view name);        // None: its form is right
int StepRequiredTrophies(int trophies, int direction);
PacketData::eClubType StepClubType(PacketData::eClubType type, int direction);
int StepAround(int value, int step, int lowest, int highest);  // from one end to the other

// ---- a club's week, in whole percent

int ParticipationRate(const PacketData::pd_ClubStats& stats, int memberCount);
int WinRate(const PacketData::pd_ClubStats& stats);

}  // namespace ClubRules
