#include "Script/UI/Rewards/ChestSlots.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"

using ClientGameData::GameDataManager;
using ClientGameData::Model;
using ClientGameData::SeasonInfo;

ChestSlotFacts ChestSlotFacts::Of(const PacketData::pd_RewardSlotData& slot) {
    const SeasonInfo& season = Model<SeasonInfo>();
    ChestSlotFacts facts{.slotNumber = slot.slot_idn,
                         .hasChest = slot.chest_idn != 0,
                         .isReady = slot.is_progress && slot.complete_at <= ServerInfo::ServerTime(),
                         .pass = season.IsPlatinumPass() ? ePass::Platinum
                                 : season.IsGoldenPass() ? ePass::Golden
                                                         : ePass::None};
    const ServerInfo& session = *ServerInfo::Instance();
    for (auto running = session.Get_ProgressBox(); running; running = session.Get_QueuedBox(facts.timers - 1)) {
        if (running->slot_idn == slot.slot_idn) facts.place = facts.timers;
        ++facts.timers;
    }
    return facts;
}

eSlotState ChestSlotFacts::State() const {
    const bool needsPlatinum = slotNumber == PacketData::pd_RewardSlotData::PlatinumSlot;
    if (!hasChest) return needsPlatinum && pass != ePass::Platinum ? eSlotState::Locked : eSlotState::Empty;
    if (isReady) return eSlotState::Ready;
    if (place >= 0) return place == 0 ? eSlotState::Unlocking : eSlotState::Queued;
    if (timers == 0) return eSlotState::Startable;
    const int queueLength = pass == ePass::Platinum ? 2 : pass == ePass::Golden ? 1 : 0;
    return timers <= queueLength ? eSlotState::Queueable : eSlotState::Waiting;
}

bool ChestSlotFacts::CanTakePlace(int queuePlace) const {
    if (place == queuePlace) return false;
    const int othersQueued = timers - 1 - (place > 0 ? 1 : 0);
    return queuePlace == 1 || othersQueued > 0;  // the second place lies behind another chest
}

std::string ChestSlotFacts::QueueText() const {
    if (pass != ePass::Platinum && timers <= 2) return Extensions::Get(eString::Common_Chest_Queued);
    return Extensions::Get(place == 1 ? eString::Seasonpass_Plat_Lobby_Que1 : eString::Seasonpass_Plat_Lobby_Que2);
}

TimeSpan UnlockTimeLeft(const PacketData::pd_RewardSlotData& slot, const StaticData::sd_RewardChest& chest) {
    constexpr int FullRate = 100;
    if (ChestSlotFacts::Of(slot).place == 0) return slot.complete_at - ServerInfo::ServerTime();
    if (slot.is_progress) return BoostedUnlockTime(chest.CoolTime, slot.is_boost ? slot.boost_rate : FullRate);
    const bool isTutorial = Extensions::GetChestType(chest.ChestType) == eChestType::Tutorial_Chest;
    return BoostedUnlockTime(chest.CoolTime,
                             isTutorial ? FullRate : Model<ClientGameData::RewardSlotBoost>().BoostRate());
}

void StoreChestSlots(std::shared_ptr<PacketData::pd_RewardSlot> slots) {
    if (slots) GameDataManager::StoredAnswer().reward_slot = std::move(slots);
}

void OpenPassOffer(Callback<> afterPurchase) {
    if (Shop_BuyChoicePass* offer = Model<SeasonInfo>().OpenShopBuyChoice()) offer->Set(std::move(afterPurchase));
}
