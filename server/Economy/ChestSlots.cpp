#include "server/Economy/ChestSlots.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Common.h"
#include "Script/Records/GameConfig.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr int NoBoost = 100;
constexpr int BoostDays = 2;
constexpr size_t SecondPlace = 2;  // in a Queue

// The started chests that aren't ready, by their end: the one that unlocks now, then the queue's places 1 and 2. The
// client derives the same order from the times alone.
using Queue = std::vector<pd_RewardSlotData*>;

Queue QueueOf(Call& call) {
    Queue queue;
    for (pd_RewardSlotData& slot : call.account.chestSlots)
        if (slot.is_progress && !call.IsDue(slot.complete_at)) queue.push_back(&slot);
    std::stable_sort(queue.begin(), queue.end(), [](auto* a, auto* b) { return a->complete_at < b->complete_at; });
    return queue;
}

size_t QueueCapacity(const Account& account) {
    return account.pass.is_platinumpass ? 3 : account.pass.is_goldenpass ? 2 : 1;
}

const StaticData::sd_RewardChest& ChestIn(const pd_RewardSlotData& slot) {
    return Table<RewardBoxTable>().Get_RewardBoxInfo(slot.chest_idn);
}

// A started chest keeps the rate that it was started with.
int BoostRateOf(const Call& call, const pd_RewardSlotData& slot) {
    if (slot.is_progress) return slot.is_boost ? slot.boost_rate : NoBoost;
    const pd_ChestBoost boost = ChestBoost(call);
    const bool boosted =
        call.IsRunning(boost.started_at, boost.expired_at) && ChestTypeOf(ChestIn(slot)) != eChestType::Tutorial_Chest;
    return boosted ? boost.boost_rate : NoBoost;
}

TimeSpan UnlockTime(const Call& call, const pd_RewardSlotData& slot) {
    return BoostedUnlockTime(ChestIn(slot).CoolTime, BoostRateOf(call, slot));
}

void Unstart(pd_RewardSlotData& slot) {
    slot.is_progress = slot.is_boost = false;
    slot.boost_rate = 0;
    slot.complete_at = {};
}

// Gives the chests from place `first` on their ends, each after the one before it.
void Chain(const Call& call, const Queue& queue, size_t first) {
    for (size_t place = first; place < queue.size(); ++place)
        queue[place]->complete_at =
            (place == 0 ? call.now : queue[place - 1]->complete_at) + UnlockTime(call, *queue[place]);
}

// Starts a waiting chest at a place of the queue. Those behind it move back; what no longer fits waits again.
void Enqueue(Call& call, Queue queue, pd_RewardSlotData& slot, size_t place) {
    slot.boost_rate = BoostRateOf(call, slot);
    slot.is_boost = slot.boost_rate != NoBoost;
    slot.is_progress = true;
    queue.insert(queue.begin() + static_cast<std::ptrdiff_t>(place), &slot);
    for (; queue.size() > QueueCapacity(call.account); queue.pop_back()) Unstart(*queue.back());
    Chain(call, queue, place);
}

pd_RewardSlotData* FilledSlot(Call& call, int32_t slotIdn) {
    pd_RewardSlotData* slot = FindBy(call.account.chestSlots, &pd_RewardSlotData::slot_idn, slotIdn);
    return slot && slot->chest_idn != 0 ? slot : nullptr;
}

template<class Ack> Ack WithSlots(const Call& call) {
    Ack ack;
    ack.slot_data = ChestSlotsInfo(call.account);
    return ack;
}

RewardSlotStartAck Handle(Call& call, const RewardSlotStart& request) {
    pd_RewardSlotData* slot = FilledSlot(call, request.slot_idn);
    const Queue queue = QueueOf(call);
    const size_t place = queue.empty() ? 0 : 1;
    if (slot && !slot->is_progress && place < QueueCapacity(call.account)) Enqueue(call, queue, *slot, place);
    return WithSlots<RewardSlotStartAck>(call);
}

RewardSlotStartPlatinumOnlyAck Handle(Call& call, const RewardSlotStartPlatinumOnly& request) {
    pd_RewardSlotData* slot = FilledSlot(call, request.slot_idn);
    const Queue queue = QueueOf(call);
    if (slot && !slot->is_progress && call.account.pass.is_platinumpass && queue.size() >= SecondPlace)
        Enqueue(call, queue, *slot, SecondPlace);
    return WithSlots<RewardSlotStartPlatinumOnlyAck>(call);
}

RewardSlotReserveSwapAck Handle(Call& call, const RewardSlotReserveSwap&) {
    if (Queue queue = QueueOf(call); call.account.pass.is_platinumpass && queue.size() > SecondPlace) {
        std::swap(queue[1], queue[SecondPlace]);
        Chain(call, queue, 1);
    }
    return WithSlots<RewardSlotReserveSwapAck>(call);
}

RewardSlotEndAck Handle(Call& call, const RewardSlotEnd& request) {
    pd_RewardSlotData* slot = FilledSlot(call, request.slot_idn);
    if (!slot) throw Stale();
    if (!slot->is_progress || !call.IsDue(slot->complete_at)) {
        if (!request.use_goods) throw Stale();
        Queue queue = QueueOf(call);
        const bool unlocking = !queue.empty() && queue.front() == slot;
        call.Pay(eGoodsType::GEM,
                 GetChestCostByTime(unlocking ? slot->complete_at - call.now : UnlockTime(call, *slot)));
        std::erase(queue, slot);
        Chain(call, queue, unlocking ? 0 : 1);
    }
    const int32_t chestIdn = std::exchange(slot->chest_idn, 0);
    Unstart(*slot);
    slot->origin.clear();

    auto ack = WithSlots<RewardSlotEndAck>(call);
    ack.result = call.GrantMerged({{pe_ItemType::Chest, chestIdn}});
    return ack;
}

}  // namespace

void StartChestSlots(Call& call) {
    for (int idn = 1; idn <= pd_RewardSlotData::PlatinumSlot; ++idn)
        call.account.chestSlots.emplace_back().slot_idn = idn;
    PutChestInSlot(call, Rules().StartChest);
}

pd_RewardSlotData* PutChestInSlot(Call& call, int32_t chestIdn) {
    pd_RewardSlotData* slot = FindBy(call.account.chestSlots, &pd_RewardSlotData::chest_idn, 0);
    if (!slot || (slot->slot_idn == slot->PlatinumSlot && !call.account.pass.is_platinumpass)) return nullptr;
    slot->chest_idn = chestIdn;
    return slot;
}

std::shared_ptr<pd_RewardSlot> ChestSlotsInfo(const Account& account) {
    auto info = std::make_shared<pd_RewardSlot>();
    info->slot_data = SharedList(account.chestSlots);
    return info;
}

pd_ChestBoost ChestBoost(const Call& call) {
    pd_ChestBoost boost;
    boost.boost_rate = Rules().ChestBoostRate;
    for (DateTime month = DateTime::Of(call.now.Year(), call.now.Month(), 1); call.IsDue(boost.expired_at);
         month = month.AddMonths(1)) {
        boost.started_at = pd_Common::GetNextWeekday(month, pd_Common::Saturday);
        boost.expired_at = boost.started_at + TimeSpan::Days(BoostDays);
    }
    return boost;
}

void AddChestSlotHandlers(HandlerTable& table) {
    table.Add<RewardSlotStart>(Handle);
    table.Add<RewardSlotStartPlatinumOnly>(Handle);
    table.Add<RewardSlotReserveSwap>(Handle);
    table.Add<RewardSlotEnd>(Handle);
}

}  // namespace Server
