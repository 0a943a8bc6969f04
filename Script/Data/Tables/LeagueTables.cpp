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

const StaticData::sd_LeagueInfo* LeagueInfoTable::Get_League(int _cutline) {
    const auto& list = Get_LeagueInfoList();
    for (size_t i = 0; i + 1 < list.size(); ++i)
        if (list[i].CutLine <= _cutline && _cutline < list[i + 1].CutLine) return &list[i];
    return list.empty() ? nullptr : &list.back();
}

int LeagueInfoTable::Get_LeagueTier(int _cutline) {
    const auto* pLeague = Get_League(_cutline);
    return pLeague ? pLeague->LeagueIDN : 0;
}

const StaticData::sd_LeagueInfo* LeagueInfoTable::Get_LeagueByIDN(int _leagueIDN) const {
    return FindRow(m_Data, &StaticData::sd_LeagueInfo::LeagueIDN, _leagueIDN);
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
VexorLeagueTable::GetSeasonByNext_State_Change_at(DateTime next_state_change_at) const {
    for (const auto& season : m_Seasons) {
        const DateTime start = season.VexorLeagueSeasonStartTime, calculate = season.VexorLeagueCalculateTime,
                       end = season.VexorLeagueSeasonEndTime;
        if (next_state_change_at != start && next_state_change_at != calculate && next_state_change_at != end) continue;
        KXUtil::Log("SUCESS IDN: {0} next_state_change_at {1} S {2} C {3} E {4}", season.VexorLeagueSeasonIDN,
                    next_state_change_at, start, calculate, end);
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
                                                                         eVexorLeagueBenchSlotType _slotType) const {
    for (const auto& slot : m_Slots)
        if (slot.SlotType == _slotType && std::find(openSlot.begin(), openSlot.end(), slot.SlotIDN) == openSlot.end())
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
WorldClassTable::Get_RankRewardInfoByReward(pe_ItemType _itemType, std::string_view _itemIdn) const {
    std::vector<const RewardInfo*> list;
    for (const RewardInfo& info : mListRankRewardInfo)
        if (std::any_of(info.ProvideItems.begin(), info.ProvideItems.end(), [&](const auto& pItem) {
                return pItem->itemType == _itemType &&
                       std::find(pItem->itemIDNs.begin(), pItem->itemIDNs.end(), _itemIdn) != pItem->itemIDNs.end();
            }))
            list.push_back(&info);
    return list;
}

std::string WorldClassTable::Get_StadiumName(int _id) const {
    const auto* pStadium = FindRow(mListStadiumInfo, &StaticData::sd_WorldClassStadiumInfo::StadiumIDN, _id);
    const std::string strName = pStadium ? pStadium->StadiumName : "";
    return KFSLocalization::Get(strName == "Golden Stadium"   ? eString::Lobby_World_Reward_Stadium_1
                                : strName == "Silver Stadium" ? eString::Lobby_World_Reward_Stadium_2
                                : strName == "Bronze Stadium" ? eString::Lobby_World_Reward_Stadium_3
                                                              : eString::Lobby_World_Reward_Stadium_4);
}

eStadium WorldClassTable::Get_Stadium(int _id) {
    return _id >= 40001 && _id <= 40004 ? static_cast<eStadium>(40025 - _id) : eStadium::ST_011;
}

std::string WorldClassTable::Get_StadiumIcon(int _id) const {
    const auto* pStadium = FindRow(mListStadiumInfo, &StaticData::sd_WorldClassStadiumInfo::StadiumIDN, _id);
    return pStadium ? pStadium->Icon : "";
}

std::string WorldClassTable::Get_RewardName(const RewardInfo& _rewardInfo, int index, bool isRankText) const {
    if (index < 0 || static_cast<size_t>(index) >= _rewardInfo.ProvideItems.size()) return {};
    const PacketData::ProvideItem& item = *_rewardInfo.ProvideItems[static_cast<size_t>(index)];
    const std::string strRank = isRankText ? ToString_RankInfo(_rewardInfo) + " " : " ";
    switch (item.itemType) {
    case pe_ItemType::Frame:
        return std::string(Trim(strRank + KFSLocalization::Get(eString::Lobby_World_Reward_Frame)));
    case pe_ItemType::Badge:
        return std::string(Trim(strRank + KFSLocalization::Get(eString::Lobby_World_Reward_Badge)));
    case pe_ItemType::Stadium:
        return std::string(Trim(
            Get_StadiumName(item.itemIDNs.empty() ? 0 : static_cast<int>(ReadInt(item.itemIDNs.front()).value_or(0)))));
    default: return {};
    }
}

std::string WorldClassTable::ToString_RankInfo(const RewardInfo& _rewardInfo) {
    return ToString_RankInfo(std::vector<const RewardInfo*>{&_rewardInfo});
}

std::string WorldClassTable::ToString_RankInfo(const std::vector<const RewardInfo*>& list_rewardInfo) {
    int iFirst = list_rewardInfo.empty() ? 0 : list_rewardInfo.front()->RankRangeMin, iLast = 0;
    for (const RewardInfo* pInfo : list_rewardInfo) {
        iFirst = std::min(iFirst, pInfo->RankRangeMin);
        iLast = std::max(iLast, pInfo->RankRangeMax);
    }
    return iFirst == iLast ? Format("#{0}", iFirst) : Format("#{0}~{1}", iFirst, iLast);
}
