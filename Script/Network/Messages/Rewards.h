#pragma once

// Requests about rewards, quests and progress.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct pd_AchievementCount;
struct pd_AchievementRewardedData;
struct pd_AttendanceReward;
struct pd_ChanceRewardInfo;
struct pd_EventPromotion;
struct pd_EventPromotionQuestData;
struct pd_GetItemResult;
struct pd_GiftInfo;
struct pd_Goods;
struct pd_OutGameAdsInfo;
struct pd_QuestData;
struct pd_QuestSlot;
struct pd_RewardSlot;
struct pd_SeasonPassData;
struct pd_ShopPackageItemInfo;
}  // namespace PacketData

namespace Tcp::Session::Game {

using namespace PacketData;

struct RewardSlotStartAck : Network::TcpAck {
    std::shared_ptr<pd_RewardSlot> slot_data;
    FIELDS_AFTER(Network::TcpAck, slot_data)
};

// Starts opening the chest in a slot (also into the golden-pass queue).
struct RewardSlotStart : Network::TcpInvoke<RewardSlotStartAck> {
    int32_t slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, slot_idn)
};

struct RewardSlotStartPlatinumOnlyAck : Network::TcpAck {
    std::shared_ptr<pd_RewardSlot> slot_data;
    FIELDS_AFTER(Network::TcpAck, slot_data)
};

// Starts a slot in the queue that only the platinum pass has.
struct RewardSlotStartPlatinumOnly : Network::TcpInvoke<RewardSlotStartPlatinumOnlyAck> {
    int32_t slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, slot_idn)
};

struct RewardSlotEndAck : Network::TcpAck {
    std::shared_ptr<pd_Goods> use_goods;
    std::shared_ptr<pd_GetItemResult> result;
    std::shared_ptr<pd_RewardSlot> slot_data;
    FIELDS_AFTER(Network::TcpAck, use_goods, result, slot_data)
};

// Opens a slot's chest and takes its reward.
struct RewardSlotEnd : Network::TcpInvoke<RewardSlotEndAck> {
    int32_t slot_idn{};
    bool use_goods{};
    FIELDS_AFTER(Network::ITcpInvoke, slot_idn, use_goods)
};

struct RewardSlotReserveSwapAck : Network::TcpAck {
    std::shared_ptr<pd_RewardSlot> slot_data;
    FIELDS_AFTER(Network::TcpAck, slot_data)
};

// Swaps the reserved slot into the running queue (platinum-queue buttons).
struct RewardSlotReserveSwap : Network::TcpInvoke<RewardSlotReserveSwapAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct RewardChestStartAck : Network::TcpAck {
    int32_t progress_slot_idn{};
    DateTime complete_at;
    FIELDS_AFTER(Network::TcpAck, progress_slot_idn, complete_at)
};

struct RewardChestStart : Network::TcpInvoke<RewardChestStartAck> {
    int32_t slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, slot_idn)
};

struct RewardChestCompleteAck : Network::TcpAck {
    std::shared_ptr<pd_Goods> use_goods;
    std::shared_ptr<pd_GetItemResult> result;
    int32_t progress_slot_idn{};
    DateTime complete_at;
    int32_t reserve_slot_idn{};
    DateTime reserve_complete_at;
    FIELDS_AFTER(Network::TcpAck, use_goods, result, progress_slot_idn, complete_at, reserve_slot_idn,
                 reserve_complete_at)
};

struct RewardChestComplete : Network::TcpInvoke<RewardChestCompleteAck> {
    bool use_goods{};
    FIELDS_AFTER(Network::ITcpInvoke, use_goods)
};

struct RewardChestReserveAck : Network::TcpAck {
    int32_t enqueue_slot_idn{};
    DateTime reserve_complete_at;
    FIELDS_AFTER(Network::TcpAck, enqueue_slot_idn, reserve_complete_at)
};

struct RewardChestReserve : Network::TcpInvoke<RewardChestReserveAck> {
    int32_t reserve_slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, reserve_slot_idn)
};

struct RewardChestReservedCompleteAck : Network::TcpAck {
    std::shared_ptr<pd_Goods> use_goods;
    std::shared_ptr<pd_GetItemResult> result;
    int32_t progress_slot_idn{};
    DateTime complete_at;
    int32_t reserve_slot_idn{};
    DateTime reserve_complete_at;
    FIELDS_AFTER(Network::TcpAck, use_goods, result, progress_slot_idn, complete_at, reserve_slot_idn,
                 reserve_complete_at)
};

struct RewardChestReservedComplete : Network::TcpInvoke<RewardChestReservedCompleteAck> {
    int32_t slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, slot_idn)
};

struct QuestCreateAck : Network::TcpAck {
    bool is_success{};
    DateTime next_slot_add_at;
    std::shared_ptr<pd_QuestData> quest_data;
    FIELDS_AFTER(Network::TcpAck, is_success, next_slot_add_at, quest_data)
};

// Buys a new quest for an empty slot.
struct QuestCreate : Network::TcpInvoke<QuestCreateAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct QuestInfoReloadAck : Network::TcpAck {
    std::shared_ptr<pd_QuestData> quest_data;
    DateTime questslot_add_at;
    FIELDS_AFTER(Network::TcpAck, quest_data, questslot_add_at)
};

// Reloads the quests when a quest timer of the quest screens runs out.
struct QuestInfoReload : Network::TcpRepeatableInvoke<QuestInfoReloadAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct QuestSlotChangeAck : Network::TcpAck {
    std::shared_ptr<pd_QuestSlot> change_quest_slot;
    int32_t refresh_count{};
    DateTime last_changed_at;
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    FIELDS_AFTER(Network::TcpAck, change_quest_slot, refresh_count, last_changed_at, result_goods)
};

// Replaces the quest of a slot.
struct QuestSlotChange : Network::TcpInvoke<QuestSlotChangeAck> {
    int64_t quest_seq{};
    FIELDS_AFTER(Network::ITcpInvoke, quest_seq)
};

struct QuestSlotCompleteAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Completes a finished quest and takes its reward.
struct QuestSlotComplete : Network::TcpInvoke<QuestSlotCompleteAck> {
    int64_t quest_seq{};
    FIELDS_AFTER(Network::ITcpInvoke, quest_seq)
};

struct QuestRewardChestCompleteAck : Network::TcpAck {
    std::shared_ptr<pd_QuestData> quest_info;
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, quest_info, result)
};

// Takes the quest reward chest once enough quest medals are collected.
struct QuestRewardChestComplete : Network::TcpInvoke<QuestRewardChestCompleteAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct AchievementDataRequestAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_AchievementRewardedData>> reward_data;
    std::vector<std::shared_ptr<pd_AchievementCount>> count;
    FIELDS_AFTER(Network::TcpAck, reward_data, count)
};

// Asks for the achievement progress.
struct AchievementDataRequest : Network::TcpRepeatableInvoke<AchievementDataRequestAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct AchievementCompleteAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_AchievementCount>> update_achievement;
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, update_achievement, result)
};

// Takes an achievement's reward.
struct AchievementComplete : Network::TcpRepeatableInvoke<AchievementCompleteAck> {
    int32_t achievement_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, achievement_idn)
};

struct AttendanceRewardGetAck : Network::TcpAck {
    std::shared_ptr<pd_AttendanceReward> attendance_reward_info;
    FIELDS_AFTER(Network::TcpAck, attendance_reward_info)
};

struct AttendanceRewardGet : Network::TcpInvoke<AttendanceRewardGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct AttendanceRewardReceiveAck : Network::TcpAck {
    std::shared_ptr<pd_AttendanceReward> attendance_reward_info;
    std::vector<std::shared_ptr<pd_GetItemResult>> results;
    FIELDS_AFTER(Network::TcpAck, attendance_reward_info, results)
};

// Takes the attendance reward of one day of the new-user or returning-user calendar.
struct AttendanceRewardReceive : Network::TcpRepeatableInvoke<AttendanceRewardReceiveAck> {
    eAttendanceRewardActiveType attendance_type{};
    eAttendanceReward receive_reward_day{};
    FIELDS_AFTER(Network::ITcpInvoke, attendance_type, receive_reward_day)
};

struct TrophyRewardGetAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    pe_ItemType appearance_type{};
    int32_t appearance_idn{};
    std::vector<int32_t> emoji_list;
    FIELDS_AFTER(Network::TcpAck, result, appearance_type, appearance_idn, emoji_list)
};

// Takes a trophy-road reward.
struct TrophyRewardGet : Network::TcpRepeatableInvoke<TrophyRewardGetAck> {
    int32_t reward_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, reward_idn)
};

struct SeasonpassNewRewardGetAck : Network::TcpAck {
    std::shared_ptr<pd_SeasonPassData> seasonpass_data;
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, seasonpass_data, result)
};

// Takes a season-pass reward.
struct SeasonpassNewRewardGet : Network::TcpInvoke<SeasonpassNewRewardGetAck> {
    eSeasonPassRewardType reward_type{};
    eSeasonPassRewardFlag reward_slot{};
    int32_t plus_rewarded_count{};
    FIELDS_AFTER(Network::ITcpInvoke, reward_type, reward_slot, plus_rewarded_count)
};

struct SeasonpassSkipAck : Network::TcpAck {
    std::shared_ptr<pd_SeasonPassData> seasonpass_data;
    FIELDS_AFTER(Network::TcpAck, seasonpass_data)
};

// Buys the next season-pass tier.
struct SeasonpassSkip : Network::TcpInvoke<SeasonpassSkipAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ChanceRewardPurchaseAck : Network::TcpAck {
    std::shared_ptr<PacketData::pd_ChanceRewardInfo> pd_ChanceRewardInfo;
    FIELDS_AFTER(Network::TcpAck, pd_ChanceRewardInfo)
};

// Buys a chance chest from the shop.
struct ChanceRewardPurchase : Network::TcpInvoke<ChanceRewardPurchaseAck> {
    int32_t item_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, item_idn)
};

struct ChanceRewardReplaceAck : Network::TcpAck {
    int32_t replace_player_idn{}, remain_refresh_count{};
    FIELDS_AFTER(Network::TcpAck, replace_player_idn, remain_refresh_count)
};

// Re-rolls one player slot.
struct ChanceRewardReplace : Network::TcpInvoke<ChanceRewardReplaceAck> {
    int64_t reward_idx{};
    int32_t replace_slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, reward_idx, replace_slot_idn)
};

struct ChanceRewardCompleteAck : Network::TcpAck {
    eChanceBuyType buy_type{};
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, buy_type, result)
};

// Completes the chest and takes its players.
struct ChanceRewardComplete : Network::TcpInvoke<ChanceRewardCompleteAck> {
    int64_t reward_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, reward_idx)
};

struct UnfinishedChanceRewardInfoAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_ChanceRewardInfo>> pd_ChanceRewardInfos;
    FIELDS_AFTER(Network::TcpAck, pd_ChanceRewardInfos)
};

// Asks for chance chests left unfinished.
struct UnfinishedChanceRewardInfo : Network::TcpRepeatableInvoke<UnfinishedChanceRewardInfoAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct OutGameAdsInfoGetAck : Network::TcpAck {
    std::shared_ptr<pd_OutGameAdsInfo> out_game_ads_infos;
    FIELDS_AFTER(Network::TcpAck, out_game_ads_infos)
};

// Asks for the rewarded-ad ladder outside matches.
struct OutGameAdsInfoGet : Network::TcpInvoke<OutGameAdsInfoGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct OutGameAdsProgressCompleteAck : Network::TcpAck {
    std::shared_ptr<pd_OutGameAdsInfo> out_game_ads_infos;
    std::shared_ptr<pd_GetItemResult> result;
    bool isUpdateSuccess{};
    eOutGameAdsUpdateCode updateCode{};
    FIELDS_AFTER(Network::TcpAck, out_game_ads_infos, result, isUpdateSuccess, updateCode)
};

// Reports a watched ad.
struct OutGameAdsProgressComplete : Network::TcpInvoke<OutGameAdsProgressCompleteAck> {
    eOutGameAdsStatusType change_progress_status{};
    DateTime start_watching_time, referenceTime;
    FIELDS_AFTER(Network::ITcpInvoke, change_progress_status, start_watching_time, referenceTime)
};

struct EventPromotionPurchaseChestAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Buys the event promotion's rare chest (true) or normal chest (false) with event tokens.
struct EventPromotionPurchaseChest : Network::TcpInvoke<EventPromotionPurchaseChestAck> {
    bool is_rare_chest{};
    FIELDS_AFTER(Network::ITcpInvoke, is_rare_chest)
};

struct EventPromotionQuestCompleteAck : Network::TcpAck {
    bool is_event_end{};
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, is_event_end, result)
};

// Takes the reward of an event-promotion mission.
struct EventPromotionQuestComplete : Network::TcpInvoke<EventPromotionQuestCompleteAck> {
    int32_t quest_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, quest_idn)
};

struct EventPromotionQuestRefreshAck : Network::TcpAck {
    std::shared_ptr<pd_EventPromotion> event_promotion_data;
    std::vector<std::shared_ptr<pd_EventPromotionQuestData>> event_promotion_quest_data;
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> added_package_infos;
    FIELDS_AFTER(Network::TcpAck, event_promotion_data, event_promotion_quest_data, added_package_infos)
};

struct EventPromotionQuestRefresh : Network::TcpInvoke<EventPromotionQuestRefreshAck> {
    int32_t now_promotion_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, now_promotion_idn)
};

struct GiftListGetAck : Network::TcpAck {
    bool refresh_wait{};
    std::vector<std::shared_ptr<pd_GiftInfo>> gift_list;
    FIELDS_AFTER(Network::TcpAck, refresh_wait, gift_list)
};

// Asks for the gift box (from the lobby's mail button).
struct GiftListGet : Network::TcpRepeatableInvoke<GiftListGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct GiftUseAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_GetItemResult>> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Claims one gift.
struct GiftUse : Network::TcpRepeatableInvoke<GiftUseAck> {
    int64_t gift_seq{};
    FIELDS_AFTER(Network::ITcpInvoke, gift_seq)
};

// Sets or clears the achievement badge.
struct S2C_AchievementNotify : Network::TcpS2C {
    bool is_notify{};
    FIELDS_AFTER(Network::TcpS2C, is_notify)
};

// Progress of event-promotion missions made during play.
struct S2C_EventPromotionQuest : Network::TcpS2C {
    std::vector<std::shared_ptr<pd_EventPromotionQuestData>> progress_list;
    FIELDS_AFTER(Network::TcpS2C, progress_list)
};

}  // namespace Tcp::Session::Game
