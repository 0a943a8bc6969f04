#pragma once
// The piggy bank, which won matches fill.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Packages.h"

namespace ClientGameData {

class PiggyBank : public BaseData {
public:
    void SetData(ConnectAck& answer) override;
    void SetData(std::shared_ptr<PacketData::pd_PiggyBankInfo> info, bool notify);

    // Both in the currency that the bank pays out.
    int64_t ConvertChargePoint() const;  // what it holds
    int64_t ConvertTotalPoint() const;   // its capacity
    bool IsMax() const { return m_Data && m_Data->current_charge_point >= m_Data->total_charge_point; }

    void AddHandler_OnTimeout(Callback<> action) { m_timedOut.Add(std::move(action)); }

    std::shared_ptr<PacketData::pd_PiggyBankInfo> m_Data;  // or none

private:
    void OnExpired() { m_timedOut.Raise(); }

    ServerAlarm m_expiry;
    Event<> m_timedOut{this};
};

}  // namespace ClientGameData
