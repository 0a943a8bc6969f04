#pragma once

// Event promotions and event modes.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_EventModeReward;
}

namespace PacketData {

// An event promotion, also a row of its table.
struct pd_EventPromotion : Record {
    int32_t EventIDN{};      // the event's key
    DateTime BannerStartAt;  // start of the event's banner
    DateTime ProgressEndAt;  // end of the event's play
    DateTime BannerEndAt;    // end of the event's banner
    std::string EventName;   // names the event's view resource
    std::string AtlasName;   // name of the sprite atlas that holds the event's images
    std::string ActivatedQuestIDN;
    int32_t CommonChestIDN{};      // id of the common chest, less the player's reward tier
    int32_t CommonChestCost{};     // price of the common chest in normal event tokens
    int32_t RareChestIDN{};        // the same for the rare chest
    int32_t RareChestCost{};       // price of the rare chest in rare event tokens
    int32_t PromotionPlayerIdn{};  // player card id of the event's featured player
    FIELDS(EventIDN, BannerStartAt, ProgressEndAt, BannerEndAt, EventName, AtlasName, ActivatedQuestIDN, CommonChestIDN,
           CommonChestCost, RareChestIDN, RareChestCost, PromotionPlayerIdn)
};

// The user's normal and rare tokens in a promotion.
struct pd_EventPromotionData : Record {
    int32_t promotion_idn{};
    int64_t normal_value{}, rare_value{};
    FIELDS(promotion_idn, normal_value, rare_value)
};

// The user's progress in a mission of an event promotion.
struct pd_EventPromotionQuestData : Record {
    int32_t quest_idn{}, progress_value{};
    bool is_rewarded{};
    DateTime created_at;
    FIELDS(quest_idn, progress_value, is_rewarded, created_at)
};

// A scheduled event mode.
struct pd_EventMode : Record {
    int32_t event_idn{};
    eEventModeType type{};
    DateTime started_at, ended_at;
    int32_t life_count{};
    eEventModeCondition condition{};
    std::vector<std::shared_ptr<pd_EventModeReward>> rewards;
    FIELDS(event_idn, type, started_at, ended_at, life_count, condition, rewards)
};

// The user's progress in an event mode.
struct pd_EventModeData : Record {
    int32_t event_idn{}, success_count{}, failed_count{};
    EventModeRewardFlags reward_state{};
    int32_t reset_count{};
    FIELDS(event_idn, success_count, failed_count, reward_state, reset_count)
};

// A reward step.
struct pd_EventModeReward : Record {
    int32_t condition_count{};
    eEventModeRewardType type{};
    int32_t count{};
    FIELDS(condition_count, type, count)

    eChestType GetChestType() const;
};

}  // namespace PacketData
