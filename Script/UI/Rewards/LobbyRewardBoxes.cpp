#include "Script/UI/Rewards/LobbyRewardBoxes.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "engine/data/Preferences.h"

using ClientGameData::GameDataManager;
using ClientGameData::Model;

void LobbyRewardBoxes::Set() {
    PlayVictorySound();
    Set_Boxes();
    const int wonSlot = std::exchange(ServerInfo::Instance()->EndGameGetBoxID, 0);
    if (wonSlot < 1 || wonSlot > std::ssize(list_LobbyRewardBox)) return;
    const float seconds = list_LobbyRewardBox[static_cast<size_t>(wonSlot) - 1]->PlayArrival();
    if (Lobby* lobby = Lobby::InFront()) lobby->LongestAnimTime = std::max(lobby->LongestAnimTime, seconds);
}

void LobbyRewardBoxes::PlayVictorySound() const {
    constexpr std::string_view WonChestKey = "Sound_GetBoxOfVictory";  // written after a match: an eChestType
    const auto type = static_cast<eChestType>(ThePreferences().Int(WonChestKey, 0));
    if (type < eChestType::Common_Chest) return;
    ThePreferences().Set(WonChestKey, 0);
    PlayRewardSound(ChestLook::Of(type <= eChestType::Legendary_Chest ? type : eChestType::Common_Chest).landing,
                    *this);
}

void LobbyRewardBoxes::Set_Boxes() {
    const std::shared_ptr<PacketData::pd_RewardSlot> slots = GameDataManager::StoredAnswer().reward_slot;
    if (!slots) return;
    for (size_t i = 0; i < std::min(list_LobbyRewardBox.size(), slots->slot_data.size()); ++i) {
        list_LobbyRewardBox[i]->Set(slots->slot_data[i], Call<&LobbyRewardBoxes::Set_Boxes>(this));
        list_LobbyRewardBox[i]->Update_Box();
    }
}

Routine<> LobbyRewardBoxes::ShowPassUnlocks() {
    constexpr size_t LastCommonSlot = 3;
    auto& season = Model<ClientGameData::SeasonInfo>();
    if (std::exchange(season.IsPlay_PlatinumAddSlot, false)) {
        LobbyRewardBox& fifth = *list_LobbyRewardBox.back();
        if (fifth.State() == eSlotState::Empty) co_await fifth.UnLock_PlatinumSlot_Coroutine();
    } else if (std::exchange(season.IsPlay_GoldenAddQueue, false)) {
        co_await list_LobbyRewardBox[LastCommonSlot]->UnLock_GoldenSlot_Coroutine();
    }
}

DESCRIBE(LobbyRewardBoxes)
