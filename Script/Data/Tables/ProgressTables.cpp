#include "Script/Data/Tables/ProgressTables.h"

#include "Script/Data/Tables/YearlyRows.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Records/ServerTime.h"

void UserLevelTable::Read(KXTableFile& file) { m_Data = file.Rows<StaticData::sd_UserLevel>(); }

const StaticData::sd_UserLevel* UserLevelTable::Get_UserLevelInfo(int level) {
    const auto* row = FindRow(m_Data, &StaticData::sd_UserLevel::PlayerLv, level);
    return row || m_Data->empty() ? row : &m_Data->back();
}

PacketData::pd_PlayerStatData UserLevelTable::Get_AddStat(int endLevel, int startLevel) const {
    const StaticData::sd_UserLevel* best = nullptr;
    for (const auto& row : m_Data)
        if (row.PlayerLv >= startLevel && row.PlayerLv <= endLevel && row.PlayerLv > (best ? best->PlayerLv : 0))
            best = &row;
    PacketData::pd_PlayerStatData stat;
    if (!best) return stat;
    stat.Power = static_cast<float>(best->AddPower);
    stat.Contact = static_cast<float>(best->AddContact);
    stat.RunSpeed = static_cast<float>(best->AddRunspeed);
    stat.Throwing = static_cast<float>(best->AddThrow);
    stat.Defend = static_cast<float>(best->AddDefend);
    stat.Control = static_cast<float>(best->AddControl);
    stat.Stamina = static_cast<float>(best->AddStamina);
    stat.Velocity = static_cast<float>(best->AddVelocity);
    stat.Movement = static_cast<float>(best->AddMovement);
    stat.Spin = static_cast<float>(best->AddSpin);
    return stat;
}

void UserLevelRewardTable::Read(KXTableFile& file) {
    auto ByLevel = [](std::vector<Reward> rows) {
        std::stable_sort(rows.begin(), rows.end(),
                         [](const Reward& a, const Reward& b) { return a.RewardUserLv < b.RewardUserLv; });
        return rows;
    };
    m_Normal = ByLevel(file.Sheet<Reward>("LevelReward"));
    m_Special = ByLevel(file.Sheet<Reward>("LevelRewardSpecial"));
}

const std::vector<UserLevelRewardTable::Reward>& UserLevelRewardTable::GetNormal() { return *m_Normal; }

const std::vector<UserLevelRewardTable::Reward>& UserLevelRewardTable::GetSpecial() { return *m_Special; }

UserLevelRewardTable::Rewards UserLevelRewardTable::GetAll_Below(int userLevel, bool withNormal,
                                                                 bool withSpecial) const {
    Rewards list;
    auto Add = [&](const RowList<Reward>& rows) {
        for (const Reward& reward : rows)
            if (reward.RewardUserLv <= userLevel) list.push_back(&reward);
    };
    if (withNormal) Add(m_Normal);
    if (withSpecial) Add(m_Special);
    return list;
}

void TrophyRewardTable::Read(KXTableFile& file) {
    m_TrophyRewardData = file.Sheet<Reward>("Trophy_Reward");
    m_SpecialTrophyRewardData = file.Sheet<Reward>("Trophy_Reward_Special");
    m_UpperTrophyRewardData = file.Sheet<Reward>("Trophy_Reward_Upperleague");
    m_UpperTrophyRewardSet = file.Sheet<StaticData::sd_TrophyRewardSet>("Trophy_Reward_Set");
}

bool TrophyRewardTable::IsActiveUpperReward(int rewardIDN) const {
    const DateTime now = ServerTime();
    for (const auto& set : m_UpperTrophyRewardSet) {
        if (now < set.StartDate || set.EndDate < now) continue;
        const std::vector<int> idns = KXUtil::Get_StringtoList(set.RewardIdnList);
        return std::find(idns.begin(), idns.end(), rewardIDN) != idns.end();
    }
    return false;
}

TrophyRewardTable::Rewards TrophyRewardTable::Get_UpperTrophyRewardSet() const {
    Rewards list;
    for (const Reward& reward : m_UpperTrophyRewardData)
        if (IsActiveUpperReward(reward.RewardIDN)) list.push_back(&reward);
    return list;
}

bool TrophyRewardTable::IsUpperRewardIDN(int rewardIDN) const {
    return FindRow(m_UpperTrophyRewardData, &Reward::RewardIDN, rewardIDN) && IsActiveUpperReward(rewardIDN);
}

TrophyRewardTable::Rewards TrophyRewardTable::Gather(bool withSpecial) const {
    Rewards list;
    for (const Reward& reward : m_TrophyRewardData) list.push_back(&reward);
    if (withSpecial)
        for (const Reward& reward : m_SpecialTrophyRewardData) list.push_back(&reward);
    for (const Reward* upperReward : Get_UpperTrophyRewardSet()) list.push_back(upperReward);
    std::stable_sort(list.begin(), list.end(),
                     [](const Reward* a, const Reward* b) { return a->SeasonLP < b->SeasonLP; });
    return list;
}

TrophyRewardTable::Rewards TrophyRewardTable::GetDataAll() { return Gather(true); }

TrophyRewardTable::Rewards TrophyRewardTable::GetRewardData() { return Gather(false); }

const std::vector<TrophyRewardTable::Reward>& TrophyRewardTable::GetSpecialRewardData() {
    return *m_SpecialTrophyRewardData;
}

void QuestInfoTable::Read(KXTableFile& file) {
    using Quest = PacketData::pd_QuestInfo;
    // Only event quests begin in the sheet's last year, so only they are repeated.
    m_QuestList = RepeatYearly(file.Sheet<Quest>("Quest"), &Quest::QuestIDN, &Quest::QuestAvailableStart,
                               &Quest::QuestAvailableEnd);
    m_MoneyInfoList = file.Sheet<StaticData::sd_QuestReplace>("Quest_Replace");
    m_CreateInfoList = file.Sheet<StaticData::sd_QuestCreate>("Create");
    file.Drop({"Quest_Reward", "Chest_Cycle", "Chest_Point"});
}

const PacketData::pd_QuestInfo* QuestInfoTable::Get_Questinfo(int idn) {
    return FindRow(m_QuestList, &PacketData::pd_QuestInfo::QuestIDN, idn);
}

const StaticData::sd_QuestReplace* QuestInfoTable::Get_MoneyInfo() const {
    for (const auto& row : m_MoneyInfoList)
        if (row.ReplaceCurrent != eGoodsType::None) return &row;
    return nullptr;
}

void AchievementTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<StaticData::sd_Achievement>(), &StaticData::sd_Achievement::AchieveIDN);
}

void AttendanceTable::Read(KXTableFile& file) {
    mReturning = file.Sheet<StaticData::sd_AttendanceRewardInfo>("Returning_User");
    mNew = file.Sheet<StaticData::sd_AttendanceRewardInfo>("New_User");
    for (const auto& day : mReturning) mMaxLeague = std::max(mMaxLeague, day.League_Condition);
}

std::vector<const StaticData::sd_AttendanceRewardInfo*> AttendanceTable::Get_ReturnUser(int league) const {
    std::vector<const StaticData::sd_AttendanceRewardInfo*> list;
    const int knownLeague = std::min(std::max(league, 1), mMaxLeague);
    for (const auto& day : mReturning)
        if (day.League_Condition == knownLeague) list.push_back(&day);
    return list;
}
