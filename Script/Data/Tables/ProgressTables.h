#pragma once
// What a player earns by playing and by coming back: levels, the trophy road, quests, achievements, attendance.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Quests.h"

class UserLevelTable : public KXFileTable<UserLevelTable> {
public:
    UserLevelTable() : KXFileTable("User_Lv") {}
    void Read(KXTableFile& file);
    const StaticData::sd_UserLevel* Get_UserLevelInfo(int level);  // the last one above the table's end
    // What the highest level of the range adds to every card; not a sum.
    PacketData::pd_PlayerStatData Get_AddStat(int endLevel, int startLevel) const;
    RowList<StaticData::sd_UserLevel> m_Data;
};

class UserLevelRewardTable : public KXFileTable<UserLevelRewardTable> {
public:
    using Reward = StaticData::sd_UserLevelReward;
    using Rewards = std::vector<const Reward*>;

    UserLevelRewardTable() : KXFileTable("UserLv_Reward") {}
    void Read(KXTableFile& file);
    const std::vector<Reward>& GetNormal();
    const std::vector<Reward>& GetSpecial();  // for holders of the growth fund
    const Reward* GetNormal(int userLevel) const { return FindRow(m_Normal, &Reward::RewardUserLv, userLevel); }
    const Reward* GetSpecial(int userLevel) const { return FindRow(m_Special, &Reward::RewardUserLv, userLevel); }
    Rewards GetAll_Below(int userLevel, bool isUnlockSpecial) const {
        return GetAll_Below(userLevel, true, isUnlockSpecial);
    }
    RowList<Reward> m_Normal, m_Special;  // by rising level

private:
    Rewards GetAll_Below(int userLevel, bool withNormal, bool withSpecial) const;

public:
    // Not called by the game itself.
    Rewards GetNormal_Below(int userLevel) const { return GetAll_Below(userLevel, true, false); }
    Rewards GetSpecial_Below(int userLevel) const { return GetAll_Below(userLevel, false, true); }
};

class TrophyRewardTable : public KXFileTable<TrophyRewardTable> {
public:
    using Reward = StaticData::sd_TrophyReward;
    using Rewards = std::vector<const Reward*>;

    TrophyRewardTable() : KXFileTable("TrophyReward") {}
    void Read(KXTableFile& file);
    bool IsActiveUpperReward(int rewardIDN) const;  // of the set that runs now
    Rewards Get_UpperTrophyRewardSet() const;
    bool IsUpperRewardIDN(int rewardIDN) const;
    // These two compare addresses: a copy of the row isn't found.
    bool IsSpecialReward(const Reward* reward) const { return Holds(*m_SpecialTrophyRewardData, reward); }
    bool IsUpperReward(const Reward* reward) const { return Holds(*m_UpperTrophyRewardData, reward); }
    Rewards GetDataAll();     // by rising score
    Rewards GetRewardData();  // without the special ones
    const std::vector<Reward>& GetSpecialRewardData();
    RowList<Reward> m_TrophyRewardData, m_SpecialTrophyRewardData, m_UpperTrophyRewardData;
    RowList<StaticData::sd_TrophyRewardSet> m_UpperTrophyRewardSet;

private:
    static bool Holds(const std::vector<Reward>& rows, const Reward* reward) {
        return !rows.empty() && reward >= &rows.front() && reward <= &rows.back();
    }
    Rewards Gather(bool withSpecial) const;
};

class QuestInfoTable : public KXFileTable<QuestInfoTable> {
public:
    QuestInfoTable() : KXFileTable("QuestInfo") {}
    void Read(KXTableFile& file);
    const PacketData::pd_QuestInfo* Get_Questinfo(int idn);
    const StaticData::sd_QuestReplace* Get_MoneyInfo() const;  // the price of another quest
    const StaticData::sd_QuestCreate* Get_CreateInfo(int league) const {
        return FindRow(m_CreateInfoList, &StaticData::sd_QuestCreate::League_condition, league);
    }
    RowList<PacketData::pd_QuestInfo> m_QuestList;
    RowList<StaticData::sd_QuestReplace> m_MoneyInfoList;
    RowList<StaticData::sd_QuestCreate> m_CreateInfoList;
};

class AchievementTable : public KXFileTable<AchievementTable> {
public:
    using Achievements = OrderedMap<int, StaticData::sd_Achievement>;
    AchievementTable() : KXFileTable("AchievementInfo") {}
    void Read(KXTableFile& file);
    const Achievements& GetTableDictionary() { return *m_Data; }
    TableRows<Achievements> m_Data;

    // Not called by the game itself.
    const StaticData::sd_Achievement* Get_AchievementData(int key) { return GetTableDictionary().Find(key); }
};

class AttendanceTable : public KXFileTable<AttendanceTable> {
public:
    AttendanceTable() : KXFileTable("AttendanceReward") {}
    void Read(KXTableFile& file);
    // The nearest league with a book.
    std::vector<const StaticData::sd_AttendanceRewardInfo*> Get_ReturnUser(int league) const;
    const std::vector<StaticData::sd_AttendanceRewardInfo>& Get_NewUser() const { return *mNew; }
    RowList<StaticData::sd_AttendanceRewardInfo> mReturning, mNew;
    int mMaxLeague = 0;
};
