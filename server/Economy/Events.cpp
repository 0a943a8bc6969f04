#include "server/Economy/Events.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/GameConfig.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using Mission = pd_EventPromotionQuestData;
using StaticData::sd_EventMode;

// ---- the event promotion

const StaticData::sd_EventPromotionQuest& RowOf(const Mission& mission) {
    return *Table<EventPromotionTable>().Get_EventPromotionQuest(mission.quest_idn);
}

bool AreMissionsOpen(const Call& call) {
    const pd_EventPromotion* event = RunningEvent(call);
    return event && !call.IsDue(event->ProgressEndAt);
}

void JoinEvent(Call& call, const pd_EventPromotion& event) {
    EventState& state = call.account.events;
    state.startedAt = event.BannerStartAt;
    state.tokens = {};
    state.tokens.promotion_idn = event.EventIDN;
    state.missions.clear();
    for (int idn : KXUtil::Get_StringtoList(event.ActivatedQuestIDN)) {
        Mission& mission = state.missions.emplace_back();
        mission.quest_idn = idn;
        mission.created_at = call.now;
    }
}

EventPromotionQuestCompleteAck Handle(Call& call, const EventPromotionQuestComplete& request) {
    EventPromotionQuestCompleteAck ack;
    ack.is_event_end = !AreMissionsOpen(call);
    if (ack.is_event_end) return ack;
    Mission* mission = FindBy(call.account.events.missions, &Mission::quest_idn, request.quest_idn);
    if (!mission || mission->is_rewarded || mission->progress_value < RowOf(*mission).ConditionCount) throw Stale();
    mission->is_rewarded = true;
    mission->created_at = call.now;
    const auto& row = RowOf(*mission);
    ack.result = call.GrantMerged({{pe_ItemType::EventPromotion, row.RewardIDN, row.RewardValue},
                                   {pe_ItemType::EventPromotion, row.Reward2IDN, row.Reward2Value}});
    return ack;
}

EventPromotionPurchaseChestAck Handle(Call& call, const EventPromotionPurchaseChest& request) {
    const pd_EventPromotion* event = RunningEvent(call);
    if (!event) throw Stale();
    if (request.is_rare_chest) call.Pay(eGoodsType::EVENT_TOKEN_RARE, event->RareChestCost);
    else call.Pay(eGoodsType::EVENT_TOKEN_COMMON, event->CommonChestCost);
    const int32_t chestIdn = EventChest(*event, request.is_rare_chest, call.account.League());
    EventPromotionPurchaseChestAck ack;
    ack.result = call.GrantMerged({Item::ChestFeaturing(chestIdn, event->PromotionPlayerIdn)});
    return ack;
}

// ---- the event mode

const sd_EventMode* RunningOrNextMode(const Call& call) {
    for (const sd_EventMode& mode : Table<EventModeTable>().m_Schedule)
        if (!call.IsDue(mode.EndAt)) return &mode;
    return nullptr;
}

const sd_EventMode& NamedRunningMode(const Call& call, int32_t eventIdn) {
    const sd_EventMode* mode = RunningEventMode(call);
    if (!mode || mode->EventIDN != eventIdn) throw Stale();
    return *mode;
}

// The column reads "[[1,Gold,500],[2,Common_Chest,1]]": wins, kind, amount.
std::vector<pd_EventModeReward> RewardsOf(const sd_EventMode& mode) {
    const std::string text = Replace(Replace(mode.Rewards, "[", ""), "]", "");
    const std::vector<std::string_view> cells = Split(text, ',');
    std::vector<pd_EventModeReward> rewards;
    for (size_t i = 0; i + 2 < cells.size(); i += 3) {
        pd_EventModeReward& reward = rewards.emplace_back();
        reward.condition_count = static_cast<int32_t>(ReadInt(cells[i]).value());
        reward.type = ValueOf<eEventModeRewardType>(cells[i + 1]).value();
        reward.count = static_cast<int32_t>(ReadInt(cells[i + 2]).value());
    }
    return rewards;
}

Item ItemOf(const pd_EventModeReward& reward) {
    if (reward.type == eEventModeRewardType::Gold) return {eGoodsType::GOLD, reward.count};
    if (reward.type == eEventModeRewardType::Gem) return {eGoodsType::GEM, reward.count};
    return {pe_ItemType::Chest, NameOf(reward.GetChestType()), reward.count};
}

EventModeDataRequestAck Handle(Call& call, const EventModeDataRequest& request) {
    const pd_EventModeData* progress =
        FindBy(call.account.events.modes, &pd_EventModeData::event_idn, request.event_idn);
    EventModeDataRequestAck ack;
    ack.data = Shared(progress ? *progress : pd_EventModeData());
    ack.data->event_idn = request.event_idn;
    return ack;
}

EventModeRewardRequestAck Handle(Call& call, const EventModeRewardRequest& request) {
    const auto step = OnlyBit(request.reward_slot);
    if (!step) throw Bad("Name one reward");
    const std::vector<pd_EventModeReward> rewards = RewardsOf(NamedRunningMode(call, request.event_idn));
    if (*step >= std::ssize(rewards)) throw Bad("There is no such reward");
    const pd_EventModeReward& reward = rewards[static_cast<size_t>(*step)];
    pd_EventModeData& progress = EventModeProgress(call.account, request.event_idn);
    if (progress.success_count < reward.condition_count || HasBits(progress.reward_state, request.reward_slot))
        throw Stale();
    SetBits(progress.reward_state, request.reward_slot);
    EventModeRewardRequestAck ack;
    ack.result = call.GrantMerged({ItemOf(reward)});
    return ack;
}

EventModeFailedCountResetAck Handle(Call& call, const EventModeFailedCountReset& request) {
    const sd_EventMode& mode = NamedRunningMode(call, request.event_idn);
    pd_EventModeData& progress = EventModeProgress(call.account, mode.EventIDN);
    if (progress.failed_count < mode.LifeCount || !IsEntryOpen(call, mode)) throw Stale();
    call.Pay(eGoodsType::GEM, EventResetPrice(GameConfig::EventModeFailedResetDefault(),
                                              GameConfig::EventModeFailedResetLoop(), progress.reset_count));
    progress.failed_count = 0;
    ++progress.reset_count;
    EventModeFailedCountResetAck ack;
    ack.result_goods = call.account.GoodsTotals();
    return ack;
}

}  // namespace

const pd_EventPromotion* RunningEvent(const Call& call) {
    const auto* event = Table<EventPromotionTable>().Get_EventPromotion(call.account.events.tokens.promotion_idn);
    return event && call.IsRunning(event->BannerStartAt, event->BannerEndAt) ? event : nullptr;
}

void AdvanceEvent(Call& call) {
    if (call.account.IsNewUser()) return;
    for (const pd_EventPromotion& event : Table<EventPromotionTable>().Get_EventPromotionList())
        if (event.BannerStartAt > call.account.events.startedAt &&
            call.IsRunning(event.BannerStartAt, event.BannerEndAt))
            JoinEvent(call, event);
    for (Mission& mission : call.account.events.missions) {
        if (!mission.is_rewarded || !call.IsDue(mission.created_at + TimeSpan::Days(RowOf(mission).QuestDurationDay)))
            continue;
        mission.is_rewarded = false;
        mission.progress_value = 0;
    }
}

void MoveMissions(Call& call, eQuestCondition condition, int amount, int32_t card) {
    if (amount <= 0 || !AreMissionsOpen(call)) return;
    if (condition == eQuestCondition::Use_Player_Win && card != RunningEvent(call)->PromotionPlayerIdn) return;
    for (Mission& mission : call.account.events.missions) {
        const auto& row = RowOf(mission);
        if (ValueOf<eQuestCondition>(row.Condition) != condition || mission.progress_value >= row.ConditionCount)
            continue;
        mission.progress_value = std::min(mission.progress_value + amount, row.ConditionCount);
        call.news.movedMissions.push_back(mission.quest_idn);
    }
}

const sd_EventMode* RunningEventMode(const Call& call) {
    const sd_EventMode* mode = RunningOrNextMode(call);
    return mode && call.IsDue(mode->StartAt) ? mode : nullptr;
}

bool IsEntryOpen(const Call& call, const sd_EventMode& mode) {
    return call.IsRunning(mode.StartAt, mode.EndAt - TimeSpan::Minutes(Rules().EventEntryClosesMinutes));
}

pd_EventModeData& EventModeProgress(Account& account, int32_t eventIdn) {
    if (auto* progress = FindBy(account.events.modes, &pd_EventModeData::event_idn, eventIdn)) return *progress;
    pd_EventModeData& progress = account.events.modes.emplace_back();
    progress.event_idn = eventIdn;
    return progress;
}

std::vector<std::shared_ptr<pd_EventMode>> EventModeSchedule(const Call& call) {
    const sd_EventMode* row = RunningOrNextMode(call);
    if (!row) return {};
    pd_EventMode mode;
    mode.event_idn = row->EventIDN;
    mode.type = row->EventType;
    mode.started_at = row->StartAt;
    mode.ended_at = row->EndAt;
    mode.life_count = row->LifeCount;
    mode.condition = row->Condition;
    mode.rewards = SharedList(RewardsOf(*row));
    return {Shared(mode)};
}

void AddEventHandlers(HandlerTable& table) {
    table.Add<EventPromotionQuestComplete>(Handle);
    table.Add<EventPromotionPurchaseChest>(Handle);
    table.Add<EventModeDataRequest>(Handle);
    table.Add<EventModeRewardRequest>(Handle);
    table.Add<EventModeFailedCountReset>(Handle);
}

}  // namespace Server
