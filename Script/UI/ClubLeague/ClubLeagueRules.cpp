#include "Script/UI/ClubLeague/ClubLeagueRules.h"

#include <numeric>

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Ids/eString.h"
#include "engine/base/Random.h"

namespace ClubLeagueRules {

Visit PlanVisit(const Season& season) {
    using enum eLobbyState;
    if (season.state == eClubLeagueState::Close) return {.state = Disable};
    if (season.state == eClubLeagueState::Reserve) {
        const eLobbyState entered = season.sawEntry ? Wait : Enter;
        return {season.sawOpening ? Announcement::None : Announcement::EntriesOpen, season.isEntered ? entered : Ready};
    }
    if (!season.isEntered) return {.state = NoJoin};
    if (season.state == eClubLeagueState::WaitPlayable) return {.state = WaitStart};
    if (season.state == eClubLeagueState::EndAdjustment) return {.state = EndAdjustment};
    return season.sawStart ? Visit{.state = Ing} : Visit{Announcement::PlayOpens, Start};
}

std::optional<Day> DayOf(eClubLeagueState state, TimeSpan sinceStateStart, int entryDays, int matchDays) {
    const int days = static_cast<int>(sinceStateStart.TotalDays());
    switch (state) {
    case eClubLeagueState::Reserve: return Day{false, Clamp(days, 0, entryDays - 1)};
    case eClubLeagueState::WaitPlayable: return Day{false, entryDays - 1};
    case eClubLeagueState::Playable: return Day{true, Clamp(days, 0, matchDays - 1)};
    case eClubLeagueState::EndAdjustment: return Day{true, matchDays - 1};
    default: return std::nullopt;
    }
}

std::optional<eString> EntryRefusal(PacketData::eClubRole role, int members, int minMembers) {
    if (role < PacketData::eClubRole::Elder) return eString::Club_League_Lobby_Enter_Msg_start;
    if (members < minMembers) return eString::Club_League_Lobby_Enter_Msg_10;
    return std::nullopt;
}

std::vector<Arrival> DrawArrivals(uint32_t seed, size_t buses, size_t slots) {
    constexpr float ShortestGap = 0.3f, LongestGap = 0.8f;  // seconds between two buses
    Random dice(seed);
    std::vector<size_t> free(slots);
    std::iota(free.begin(), free.end(), size_t{0});
    std::vector<Arrival> arrivals(std::min(buses, slots));
    for (Arrival& arrival : arrivals) {
        const auto drawn = free.begin() + dice.Below(static_cast<int>(free.size()));
        arrival.slot = *drawn;
        free.erase(drawn);
    }
    for (size_t i = 1; i < arrivals.size(); ++i)
        arrivals[i].delay = arrivals[i - 1].delay + dice.Between(ShortestGap, LongestGap);
    return arrivals;
}

std::string RankSprite(int rank) { return Format("icon_rank_{0:D2}", rank); }
std::string ChestSprite(int rank) { return KXUtil::Get_BoxSpriteName(KXUtil::GetClubLeagueChestType(rank)); }

}  // namespace ClubLeagueRules
