#pragma once
// The day's ladder of rewarded adverts outside matches.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Rewards.h"

namespace ClientGameData {

class AD : public BaseData {
public:
    void SetData(ConnectAck& answer) override;  // also turns CheckSumData off, if the server says so

    // Reloads the ladder when it has expired, then runs the action. A failed request doesn't run it.
    void UpdatInfo(Callback<> onFinish);
    // Takes over the ladder that an answer has brought.
    void UpdatInfo(std::shared_ptr<PacketData::pd_OutGameAdsInfo> info, bool notify);

    void AddHandler_OnTimeout(Callback<> action) { m_timedOut.Add(std::move(action)); }

    std::shared_ptr<PacketData::pd_OutGameAdsInfo> Data;  // or none

private:
    Routine<> Reload(Callback<> onFinish);
    void OnExpired();

    bool m_isReloadDue = false;
    ServerAlarm m_expiry;
    Event<> m_timedOut{this};
};

}  // namespace ClientGameData
