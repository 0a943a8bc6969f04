#pragma once
// The boost that shortens the time chests take to unlock. Notifies when it starts and when it ends.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Rewards.h"

namespace ClientGameData {

class RewardSlotBoost : public BaseData {
public:
    void SetData(ConnectAck& answer) override;

    bool isBoost() const;
    TimeSpan RemainTime() const;  // to the boost's end
    int BoostRate() const;        // percent of the full time; 100 while no boost runs

private:
    void OnChanged();

    std::shared_ptr<PacketData::pd_ChestBoost> m_boost;
    ServerAlarm m_nextChange;
};

}  // namespace ClientGameData
