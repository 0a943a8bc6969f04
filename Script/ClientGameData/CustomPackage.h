#pragma once
// The timed offers that are made for single cards: when a legendary card is found (the unlock kind), or when a card
// reaches a level (the level kind).
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Packages.h"

namespace ClientGameData {

class PlayerInfo;

class CustomPackage : public BaseData {
public:
    using Package = std::shared_ptr<PacketData::pd_CustomPackageData>;
    static constexpr int64_t NoPackage = -1;
    static constexpr int NextReward = -1;

    void SetData(ConnectAck& answer) override;

    const std::vector<Package>& list_CustomPackage() const;  // by expiry, the earliest first
    Package Get(int64_t customSeq) const;                    // or none

    // These see only the live packages: not expired, and not bought to the end.
    std::vector<Package> GetUnlock() const { return Live(true); }
    std::vector<Package> GetLevel() const { return Live(false); }
    Package GetFirstUnlock() const;
    Package GetFirstLevel() const;
    Package GetLastUnlock() const;
    Package GetLastLevel() const;

    void AddRewardIndex(int64_t customSeq, int32_t rewardIDN);  // marks a step as taken; NextReward: the next one
    void UpdatePackage(const PlayerInfo& card, bool isUnlock);  // reloads, and notes a new package for the card
    void RenewPackages() { Start(Reload(0, false)); }           // only reloads
    void ShowLobbyPackage(bool isUnlock);                       // opens the noted package's screen, once

    // Called with the custom_seq of a package that has expired, while Get still finds it.
    void AddHandler_TimeOver(Callback<int64_t> action) { m_timeOver.Add(std::move(action)); }

    int64_t ShowLobbyPackage_Unlock = NoPackage, ShowLobbyPackage_Level = NoPackage;

private:
    void TakeOver(std::vector<Package> packages);  // a copy: at a login they are the held list itself
    Routine<> Reload(int cardID, bool isUnlock);
    std::vector<Package> Live(bool isUnlock) const;
    int64_t& Note(bool isUnlock) { return isUnlock ? ShowLobbyPackage_Unlock : ShowLobbyPackage_Level; }
    void WaitForNextExpiry();
    void OnExpired();

    ServerAlarm m_nextExpiry;
    Event<int64_t> m_timeOver{this};
};

}  // namespace ClientGameData
