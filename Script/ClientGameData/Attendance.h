#pragma once
// The two attendance books, for new and for returning players. Opens their further days as time passes.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Quests.h"

namespace ClientGameData {

class Attendance : public BaseData {
public:
    using Track = PacketData::eAttendanceRewardActiveType;
    static constexpr int MAX_DAY = 7;

    void SetData(ConnectAck& answer) override;
    void Update_RecvieReward(Track track, std::shared_ptr<PacketData::pd_AttendanceReward> state);

    // Called when a further day of the track has opened.
    void AddHandler_ActiveReward(Callback<Track> action) { m_dayOpened.Add(std::move(action)); }
    void AddHandler_ReceiveReward(Callback<Track> action) { m_rewardReceived.Add(std::move(action)); }

    std::shared_ptr<PacketData::pd_AttendanceReward> pd_Attendance;   // or none
    int32_t ActiveLastDay_NewUser = 0, ActiveLastDay_ReturnUser = 0;  // the last day that has opened

private:
    void Refresh();
    void OnDayDue();

    ServerAlarm m_nextDay;
    Event<Track> m_dayOpened{this}, m_rewardReceived{this};
};

}  // namespace ClientGameData
