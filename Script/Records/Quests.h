#pragma once

// Quests, achievements, attendance and gifts.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_Goods;
struct pd_QuestSlot;
}  // namespace PacketData

namespace PacketData {

// A quest design row (also a design-table row).
struct pd_QuestInfo : Record {
    int32_t QuestIDN{};      // the quest's key
    std::string QuestID;     // localization key of the quest's title
    eQuestType QuestType{};  // an Event quest shows the event title and a count-down to QuestAvailableEnd
    bool QuestEnable{};
    bool ReplaceQuest{};  // the quest may be exchanged for another
    int32_t TutorialQuestOrder{}, LeagueConMin{}, LeagueConMax{};
    DateTime QuestAvailableStart;
    DateTime QuestAvailableEnd;   // for an Event quest, the end of the count-down, taken against the server time
    eQuestCondition Condition{};  // what the quest counts
    pe_ItemType ConditionItemType{};
    std::string ConditionParam1;
    int32_t ConditionCount{};  // the count to reach
    std::string Thumb;
    pe_ItemType FixRewardType{};
    int32_t RewardIDN{}, RewardValue{}, RewardMedal{};
    std::string Description;  // localization key of the quest's description
    FIELDS(QuestIDN, QuestID, QuestType, QuestEnable, ReplaceQuest, TutorialQuestOrder, LeagueConMin, LeagueConMax,
           QuestAvailableStart, QuestAvailableEnd, Condition, ConditionItemType, ConditionParam1, ConditionCount, Thumb,
           FixRewardType, RewardIDN, RewardValue, RewardMedal, Description)
};

// The user's quests.
struct pd_QuestData : Record {
    std::vector<std::shared_ptr<pd_QuestSlot>> slots;
    eChestType reward_chest_type{};
    int32_t chest_league{}, need_medal{};
    int32_t refresh_count{};        // quests replaced today
    int32_t today_refresh_count{};  // quests bought today
    DateTime last_changed_at;
    FIELDS(slots, reward_chest_type, chest_league, need_medal, refresh_count, today_refresh_count, last_changed_at)
};

// One quest slot.
struct pd_QuestSlot : Record {
    int64_t quest_seq{};
    int32_t quest_idn{};
    pe_ItemType reward_type{};
    int32_t reward_idn{}, reward_value{};
    std::shared_ptr<pd_Goods> quest_medal_reward;
    int32_t score_point{}, now_progress{};
    FIELDS(quest_seq, quest_idn, reward_type, reward_idn, reward_value, quest_medal_reward, score_point, now_progress)
};

// Progress made on a quest instance.
struct pd_QuestResultData : Record {
    int64_t quest_seq{};
    int32_t progress_count{};
    FIELDS(quest_seq, progress_count)
};

// An achievement counter.
struct pd_AchievementCount : Record {
    int32_t achievement_type{};
    int64_t achievement_count{};
    std::string completed_condition;
    FIELDS(achievement_type, achievement_count, completed_condition)
};

// An achievement whose reward was taken.
struct pd_AchievementRewardedData : Record {
    int32_t achievement_idn{};
    FIELDS(achievement_idn)
};

// The attendance state.
struct pd_AttendanceReward : Record {
    DateTime last_login_at;
    eAttendanceRewardActiveType attendance_type{};
    eAttendanceReward new_user_reward_active{}, new_user_reward_received{};
    DateTime new_user_reward_refresh_at;
    eAttendanceReward returning_user_reward_active{}, returning_user_reward_received{};
    DateTime returning_user_reward_refresh_at;
    int32_t returning_user_reward_elo_point{}, loginDiff{}, connectRotateCount{};
    eAttendanceReward originalActive{}, addedActive{};
    FIELDS(last_login_at, attendance_type, new_user_reward_active, new_user_reward_received, new_user_reward_refresh_at,
           returning_user_reward_active, returning_user_reward_received, returning_user_reward_refresh_at,
           returning_user_reward_elo_point, loginDiff, connectRotateCount, originalActive, addedActive)
};

// One gift.
struct pd_GiftInfo : Record {
    int64_t gift_seq{};
    std::string title, body;
    pe_ItemType item_type{};
    std::string item_idn;
    int32_t item_value{};
    bool is_rewarded{};
    ShortCutType shortcut_type{};
    std::string shortcut;
    DateTime created_at;
    FIELDS(gift_seq, title, body, item_type, item_idn, item_value, is_rewarded, shortcut_type, shortcut, created_at)
};

}  // namespace PacketData
