#include "Script/Data/Tables/LeagueTables.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"

// ---- leagues by trophies

void LeagueInfoTable::Read(KXTableFile& file) {
    auto rows = file.Rows<StaticData::sd_LeagueInfo>();
    std::erase_if(rows, [](const StaticData::sd_LeagueInfo& row) { return row.Hidden(); });
    m_Data = std::move(rows);
}

const std::vector<StaticData::sd_LeagueInfo>& LeagueInfoTable::Get_LeagueInfoList() { return *m_Data; }

const StaticData::sd_LeagueInfo* LeagueInfoTable::Get_League(int trophies) {
    const auto& list = Get_LeagueInfoList();
    for (size_t i = 0; i + 1 < list.size(); ++i)
        if (list[i].CutLine <= trophies && trophies < list[i + 1].CutLine) return &list[i];
    return list.empty() ? nullptr : &list.back();
}

int LeagueInfoTable::Get_LeagueTier(int trophies) {
    const auto* league = Get_League(trophies);
    return league ? league->LeagueIDN : 0;
}

const StaticData::sd_LeagueInfo* LeagueInfoTable::Get_LeagueByIDN(int leagueIDN) const {
    return FindRow(m_Data, &StaticData::sd_LeagueInfo::LeagueIDN, leagueIDN);
}

// ---- the ranked league

void VexorLeagueTable::Read(KXTableFile& file) {
    auto rewards = file.Sheet<StaticData::sd_VexorReward>("VexorReward");
    for (StaticData::sd_VexorReward& reward : rewards) {
        reward.SetProvideItemList();
        if (reward.IsPercent) GetRewardPercent = std::max(GetRewardPercent, reward.Rank);
    }
    auto seasons = file.Sheet<StaticData::sd_VexorLeagueSeason>("VexorLeagueSeasonInfo");
    std::stable_sort(seasons.begin(), seasons.end(), [](const auto& a, const auto& b) {
        return a.VexorLeagueSeasonStartTime < b.VexorLeagueSeasonStartTime;
    });
    auto matchings = file.Sheet<StaticData::sd_VexorLeagueMatching>("VexorLeagueMatching");
    std::stable_sort(matchings.begin(), matchings.end(),
                     [](const auto& a, const auto& b) { return a.AccumulateVLMP < b.AccumulateVLMP; });
    m_Rewards = std::move(rewards);
    m_Seasons = std::move(seasons);
    m_Matchings = std::move(matchings);
    m_Slots = file.Sheet<StaticData::sd_VexorLeagueSlotInfo>("VexorLeagueSlotInfo");
    file.Drop({"VexorLeagueSeasonDetailInfo"});
}

const std::vector<StaticData::sd_VexorReward>& VexorLeagueTable::Rewards() { return *m_Rewards; }

int64_t VexorLeagueTable::TopPercent(int64_t rank, int64_t members) {
    return members < 1 ? 0 : (100 * rank + members - 1) / members;
}

// The rows for places come before those for percentages.
const StaticData::sd_VexorReward* VexorLeagueTable::RewardFor(int64_t rank, int64_t members) const {
    for (const auto& row : m_Rewards)
        if (const int64_t own = row.IsPercent ? TopPercent(rank, members) : rank; own > 0 && own <= row.Rank)
            return &row;
    return nullptr;
}

const StaticData::sd_VexorLeagueSeason* VexorLeagueTable::GetSeason(DateTime now) const {
    for (const auto& season : m_Seasons)
        if (now < season.VexorLeagueSeasonEndTime || now < season.VexorLeagueSeasonStartTime) return &season;
    return nullptr;
}

const StaticData::sd_VexorLeagueSeason*
VexorLeagueTable::GetSeasonByNext_State_Change_at(DateTime nextStateChangeAt) const {
    for (const auto& season : m_Seasons) {
        const DateTime start = season.VexorLeagueSeasonStartTime, calculate = season.VexorLeagueCalculateTime,
                       end = season.VexorLeagueSeasonEndTime;
        if (nextStateChangeAt != start && nextStateChangeAt != calculate && nextStateChangeAt != end) continue;
        KXUtil::Log("SUCESS IDN: {0} next_state_change_at {1} S {2} C {3} E {4}", season.VexorLeagueSeasonIDN,
                    nextStateChangeAt, start, calculate, end);
        return &season;
    }
    return nullptr;
}

const StaticData::sd_VexorLeagueMatching* VexorLeagueTable::GetMatching(int rankingPoint) const {
    for (size_t i = 0; i + 1 < m_Matchings->size(); ++i)
        if ((*m_Matchings)[i].AccumulateVLMP <= rankingPoint && rankingPoint < (*m_Matchings)[i + 1].AccumulateVLMP)
            return &(*m_Matchings)[i];
    return m_Matchings->empty() ? nullptr : &m_Matchings->back();
}

const StaticData::sd_VexorLeagueSlotInfo* VexorLeagueTable::NextOpenSlot(std::span<const int> openSlot,
                                                                         eVexorLeagueBenchSlotType slotType) const {
    for (const auto& slot : m_Slots)
        if (slot.SlotType == slotType && std::find(openSlot.begin(), openSlot.end(), slot.SlotIDN) == openSlot.end())
            return &slot;
    return nullptr;
}

// ---- the ranking of the world

void WorldClassTable::Read(KXTableFile& file) {
    auto rewards = file.Sheet<RewardInfo>("RankReward");
    for (RewardInfo& reward : rewards) reward.SetProvideItemList();
    mListRankRewardInfo = std::move(rewards);
    mListStadiumInfo = file.Sheet<StaticData::sd_WorldClassStadiumInfo>("Stadium");
}

const std::vector<WorldClassTable::RewardInfo>& WorldClassTable::Get_RankRewardInfoList() {
    return *mListRankRewardInfo;
}

const WorldClassTable::RewardInfo* WorldClassTable::Get_RankRewardInfoByRank(int64_t rank) const {
    for (const RewardInfo& info : mListRankRewardInfo)
        if (info.RankRangeMin <= rank && rank <= info.RankRangeMax) return &info;
    return nullptr;
}

std::vector<const WorldClassTable::RewardInfo*>
WorldClassTable::Get_RankRewardInfoByReward(pe_ItemType itemType, std::string_view itemIdn) const {
    std::vector<const RewardInfo*> list;
    for (const RewardInfo& info : mListRankRewardInfo)
        if (std::any_of(info.ProvideItems.begin(), info.ProvideItems.end(), [&](const auto& item) {
                return item->itemType == itemType &&
                       std::find(item->itemIDNs.begin(), item->itemIDNs.end(), itemIdn) != item->itemIDNs.end();
            }))
            list.push_back(&info);
    return list;
}

std::string WorldClassTable::Get_StadiumName(int id) const {
    const auto* stadium = FindRow(mListStadiumInfo, &StaticData::sd_WorldClassStadiumInfo::StadiumIDN, id);
    const std::string name = stadium ? stadium->StadiumName : "";
    return KFSLocalization::Get(name == "Golden Stadium"   ? eString::Lobby_World_Reward_Stadium_1
                                : name == "Silver Stadium" ? eString::Lobby_World_Reward_Stadium_2
                                : name == "Bronze Stadium" ? eString::Lobby_World_Reward_Stadium_3
                                                           : eString::Lobby_World_Reward_Stadium_4);
}

eStadium WorldClassTable::Get_Stadium(int id) {
    constexpr int Gold = 40001, Plain = 40004;  // silver and bronze between them: the enumeration counts the other way
    return id >= Gold && id <= Plain ? static_cast<eStadium>(static_cast<int>(eStadium::ST_011_gold) + Gold - id)
                                     : eStadium::ST_011;
}

std::string WorldClassTable::Get_StadiumIcon(int id) const {
    const auto* stadium = FindRow(mListStadiumInfo, &StaticData::sd_WorldClassStadiumInfo::StadiumIDN, id);
    return stadium ? stadium->Icon : "";
}

std::string WorldClassTable::Get_RewardName(const RewardInfo& rewardInfo, int index, bool isRankText) const {
    if (index < 0 || static_cast<size_t>(index) >= rewardInfo.ProvideItems.size()) return {};
    const PacketData::ProvideItem& item = *rewardInfo.ProvideItems[static_cast<size_t>(index)];
    const std::string rank = isRankText ? ToString_RankInfo(rewardInfo) + " " : " ";
    switch (item.itemType) {
    case pe_ItemType::Frame: return std::string(Trim(rank + KFSLocalization::Get(eString::Lobby_World_Reward_Frame)));
    case pe_ItemType::Badge: return std::string(Trim(rank + KFSLocalization::Get(eString::Lobby_World_Reward_Badge)));
    case pe_ItemType::Stadium:
        return std::string(Trim(
            Get_StadiumName(item.itemIDNs.empty() ? 0 : static_cast<int>(ReadInt(item.itemIDNs.front()).value_or(0)))));
    default: return {};
    }
}

std::string WorldClassTable::ToString_RankInfo(const RewardInfo& rewardInfo) {
    return ToString_RankInfo(std::vector<const RewardInfo*>{&rewardInfo});
}

std::string WorldClassTable::ToString_RankInfo(const std::vector<const RewardInfo*>& rewards) {
    int first = rewards.empty() ? 0 : rewards.front()->RankRangeMin, last = 0;
    for (const RewardInfo* info : rewards) {
        first = std::min(first, info->RankRangeMin);
        last = std::max(last, info->RankRangeMax);
    }
    return first == last ? Format("#{0}", first) : Format("#{0}~{1}", first, last);
}
