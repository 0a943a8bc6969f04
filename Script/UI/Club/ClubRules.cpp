#include "Script/UI/Club/ClubRules.h"

#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Records/Account.h"

using namespace PacketData;

namespace ClubRules {

std::string WithoutPictographs(std::string_view typed) {
    std::u32string letters = Decode(typed);
    std::erase_if(letters, [](char32_t letter) { return letter > 0xffff || (letter >= 0x1f30 && letter <= 0x1f5f); });
    return Encode(letters);
}

bool IsListedBefore(const pd_ClubMember& first, const pd_ClubMember& second) {
    return std::pair(first.role, first.elo_point) > std::pair(second.role, second.elo_point);
}

float ExpectedPing(const Pings& inviters, const std::vector<std::shared_ptr<pd_ServerInfo>>& own) {
    float best = std::numeric_limits<float>::max();  // milliseconds, of both together
    for (const auto& theirs : inviters)
        for (const auto& mine : own)
            if (mine->region == theirs->region) best = std::min(best, static_cast<float>(mine->ping + theirs->ping));
    return best / 2 / 1000;
}

eDisableType RefusalOf(const Donor& donor) {
    const int kept = donor.level == donor.baseLevel ? 1 : 0;  // the copy that is the card itself
    const bool hasSpare = donor.level >= ShardLevel || donor.copies > kept;
    if (!hasSpare) return eDisableType::Lack_CardCoount;
    if (donor.pointsToday + donor.weight > donor.allowance) return eDisableType::Limimte_DailyDonation;
    return donor.givenToRequest >= donor.requestLimit ? eDisableType::Limite_RequestDonation : eDisableType::None;
}

// The sorts come in pairs. The first of a pair puts the lower value first, although its name says "descending".
bool IsListedBefore(const RequestableCard& first, const RequestableCard& second, eCollectSort sort) {
    if (first.profits != second.profits) return first.profits;
    constexpr int RequestableCard::*Keys[] = {&RequestableCard::grade, &RequestableCard::level,
                                              &RequestableCard::position, &RequestableCard::league};
    const size_t number = std::min(static_cast<size_t>(sort), 2 * std::size(Keys) - 1);
    const auto key = Keys[number / 2];
    return number % 2 == 0 ? first.*key < second.*key : first.*key > second.*key;
}

eCollectSort NextSort(eCollectSort current, eCollectSort tapped) {
    return current == tapped ? static_cast<eCollectSort>(static_cast<int>(tapped) + 1) : tapped;
}

eString FaultOfName(std::string_view name) {
    if (Length16(name) < ShortestName) return eString::Club_Create_Notice_ShortName;
    if (Length16(name) > LongestName) return eString::Club_Create_Notice_LongName;
    return KXUtil::IsSpace(name) ? eString::Club_Create_Notice_Spaces : eString::None;
}

// The step is that of the band in which the value lies now, so it goes down from 4000 to 3500.
int StepRequiredTrophies(int trophies, int direction) {
    constexpr int MaxTrophy = 4000, EloLimite[] = {4000, 10000, 250000}, EloIncrement[] = {100, 500, 10000};
    const auto band = static_cast<size_t>(std::ranges::upper_bound(EloLimite, trophies) - EloLimite);
    return std::clamp(trophies + (band < std::size(EloIncrement) ? direction * EloIncrement[band] : 0), 0, MaxTrophy);
}

eClubType StepClubType(eClubType type, int direction) {
    return static_cast<eClubType>(StepAround(static_cast<int>(type), direction, static_cast<int>(eClubType::Open),
                                             static_cast<int>(eClubType::Closed)));
}

int StepAround(int value, int step, int lowest, int highest) {
    if (step < 0) return value <= lowest ? highest : value + step;
    return value >= highest ? lowest : value + step;
}

int ParticipationRate(const pd_ClubStats& stats, int memberCount) {
    constexpr int MatchesAWeek = 5;
    return stats.player_count > 0 && memberCount > 0 ? stats.total_play_count * 100 / (memberCount * MatchesAWeek) : 0;
}

int WinRate(const pd_ClubStats& stats) {
    return stats.total_play_count > 0 ? stats.total_win_count * 100 / stats.total_play_count : 0;
}

}  // namespace ClubRules
