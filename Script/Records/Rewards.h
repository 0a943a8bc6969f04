#pragma once

// Rewards, chests, and the adverts that give them.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_AppearanceWithType;
struct pd_ChanceRewardData;
struct pd_ChanceRewardInfo;
struct pd_ChanceRewardPlayers;
struct pd_EventToken;
struct pd_Goods;
struct pd_OutGameAdsReward;
struct pd_PlayerReward;
struct pd_QuestResultData;
struct pd_RewardSlotData;
}  // namespace PacketData

namespace PacketData {

// What a reward or purchase gave. Its result_goods are the account's new totals.
struct pd_GetItemResult : Record {
    bool is_separationType{};
    std::vector<std::shared_ptr<pd_Goods>> result_goods, add_goods;
    std::vector<std::shared_ptr<pd_PlayerReward>> add_players;
    std::vector<std::shared_ptr<pd_AppearanceWithType>> add_appearance;
    std::vector<int32_t> add_emojis;
    std::vector<std::shared_ptr<pd_EventToken>> add_event_tokens;
    std::vector<std::shared_ptr<pd_QuestResultData>> update_quests;
    int64_t unique_value{};  // the id of an opened chest
    std::shared_ptr<pd_ChanceRewardInfo> add_chanceReward;
    eChestType chestType = eChestType::None;
    int32_t order_idn{};
    FIELDS(is_separationType, result_goods, add_goods, add_players, add_appearance, add_emojis, add_event_tokens,
           update_quests, unique_value, add_chanceReward, chestType, order_idn)
};

// A chest's content.
struct pd_Reward : Record {
    eChestType chestType = eChestType::None;
    std::vector<std::shared_ptr<pd_Goods>> Goods;
    std::vector<std::shared_ptr<pd_PlayerReward>> Players;
    FIELDS(chestType, Goods, Players)
};

// An amount of one event-token kind.
struct pd_EventToken : Record {
    eEventTokenType token_type{};
    int64_t token_value{};
    FIELDS(token_type, token_value)
};

// A chest.
struct pd_RewardChest : Record {
    int32_t idn{};
    eChestType chestType{};
    int32_t coolTime{};
    FIELDS(idn, chestType, coolTime)
};

// The reward slots.
struct pd_RewardSlot : Record {
    std::vector<std::shared_ptr<pd_RewardSlotData>> slot_data;
    FIELDS(slot_data)
};

// One slot for a chest.
struct pd_RewardSlotData : Record {
    static constexpr int PlatinumSlot = 5;  // the last one needs the platinum pass

    int32_t slot_idn{}, chest_idn{};
    DateTime complete_at;
    bool is_progress{}, is_boost{};
    int32_t boost_rate{};
    std::string origin;
    FIELDS(slot_idn, chest_idn, complete_at, is_progress, is_boost, boost_rate, origin)
};

// A chest-opening boost.
struct pd_ChestBoost : Record {
    int32_t boost_rate{};
    DateTime started_at, expired_at;
    FIELDS(boost_rate, started_at, expired_at)
};

// A chance chest.
struct pd_ChanceRewardInfo : Record {
    std::shared_ptr<pd_ChanceRewardData> reward_data;
    std::vector<std::shared_ptr<pd_Goods>> reward_goods;
    std::vector<std::shared_ptr<pd_ChanceRewardPlayers>> reward_players;
    FIELDS(reward_data, reward_goods, reward_players)
};

// The state of a chance chest.
struct pd_ChanceRewardData : Record {
    int64_t reward_idn{};
    eChestType chest_type{};
    Tcp::Session::Game::eChanceBuyType buy_type{};
    int32_t remain_refresh_count{};
    std::string exclude_player;
    int32_t total_refresh_count{};
    FIELDS(reward_idn, chest_type, buy_type, remain_refresh_count, exclude_player, total_refresh_count)
};

// One player slot of a chance chest.
struct pd_ChanceRewardPlayers : Record {
    int32_t slot_idn{}, player_idn{}, player_count{};
    FIELDS(slot_idn, player_idn, player_count)
};

// A chance chest in flat form.
struct pd_ChanceReward : Record {
    int64_t reward_idx{};
    int32_t shop_item_idn{}, chest_idn{}, league{};
    Tcp::Session::Game::eChanceRewardState reward_state{};
    Tcp::Session::Game::eChanceBuyType buy_type{};
    int32_t slot1_goods_idn{};
    int64_t slot1_goods_value{};
    int32_t slot2_goods_idn{};
    int64_t slot2_goods_value{};
    int32_t slot3_goods_idn{};
    int64_t slot3_goods_value{};
    int32_t slot1_player_idn{}, slot1_player_count{}, slot2_player_idn{}, slot2_player_count{}, slot3_player_idn{},
        slot3_player_count{}, slot4_player_idn{}, slot4_player_count{}, slot5_player_idn{}, slot5_player_count{},
        slot6_player_idn{}, slot6_player_count{}, slot7_player_idn{}, slot7_player_count{}, slot8_player_idn{},
        slot8_player_count{}, slot9_player_idn{}, slot9_player_count{}, slot10_player_idn{}, slot10_player_count{},
        remain_refresh_count{};
    std::string exclude_player;
    FIELDS(reward_idx, shop_item_idn, chest_idn, league, reward_state, buy_type, slot1_goods_idn, slot1_goods_value,
           slot2_goods_idn, slot2_goods_value, slot3_goods_idn, slot3_goods_value, slot1_player_idn, slot1_player_count,
           slot2_player_idn, slot2_player_count, slot3_player_idn, slot3_player_count, slot4_player_idn,
           slot4_player_count, slot5_player_idn, slot5_player_count, slot6_player_idn, slot6_player_count,
           slot7_player_idn, slot7_player_count, slot8_player_idn, slot8_player_count, slot9_player_idn,
           slot9_player_count, slot10_player_idn, slot10_player_count, remain_refresh_count, exclude_player)
};

// The rewarded adverts outside matches: which steps are open, and their rewards.
struct pd_OutGameAdsInfo : Record {
    eOutGameAdsStatusType progress_state{};
    DateTime expired_at;
    std::vector<std::shared_ptr<pd_OutGameAdsReward>> rewards;
    FIELDS(progress_state, expired_at, rewards)
};

// The reward of one step of the rewarded adverts.
struct pd_OutGameAdsReward : Record {
    int32_t slot_idn{}, slot_value{};
    FIELDS(slot_idn, slot_value)
};

}  // namespace PacketData
