#pragma once
// The rules of the five chest slots. One chest unlocks at a time; a season pass lets others queue behind it. The server
// sends no state: it follows from the slots' records, the time and the passes.
#include "Script/Game.h"

namespace PacketData {
struct pd_RewardSlot;
struct pd_RewardSlotData;
}  // namespace PacketData
namespace StaticData {
struct sd_RewardChest;
}

// Startable, Waiting and Queueable chests have not been started: no chest unlocks; one does; one does and the queue
// has a place for this one.
NAMED_ENUM(eSlotState, Empty = 0, Locked, Startable, Waiting, Queueable, Queued, Unlocking, Ready)

struct ChestSlotFacts {
    enum class ePass { None, Golden, Platinum };

    static ChestSlotFacts Of(const PacketData::pd_RewardSlotData& slot);  // for the account, now

    int slotNumber = 1;
    bool hasChest = false, isReady = false;
    int timers = 0;  // chests in all slots that are unlocking or queued
    int place = -1;  // of this chest among them: 0 unlocks, 1 and 2 are the queue; -1: it is none of them
    ePass pass = ePass::None;

    eSlotState State() const;
    // With the platinum pass: whether the button of a queue place does anything. A queued chest swaps with the other.
    bool CanTakePlace(int queuePlace) const;
    std::string QueueText() const;  // of a queued chest
};

// The time that gems can skip: what is left of the unlock, or all of it, boosted, while it has not begun.
TimeSpan UnlockTimeLeft(const PacketData::pd_RewardSlotData& slot, const StaticData::sd_RewardChest& chest);
void StoreChestSlots(std::shared_ptr<PacketData::pd_RewardSlot> slots);  // from an answer; none changes nothing
void OpenPassOffer(Callback<> afterPurchase);
