#pragma once
// The schedule of the event modes, and the account's wins and losses in them.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Events.h"

namespace Tcp::PVP {
struct EndGameAck;
}

namespace ClientGameData {

class EventMode : public BaseData {
public:
    void SetData(ConnectAck& answer) override;

    std::shared_ptr<PacketData::pd_EventMode> CurEventMode() const;          // the running or next one, or none
    std::shared_ptr<PacketData::pd_EventModeData> CurEventModeData() const;  // none until SetEventModeData has it
    DateTime GetEndAt_EnterBattle() const;                                   // the last moment to enter a match
    bool AlramNewEvnetMode() const;  // an event runs that the player hasn't seen
    void UpdateAlram() const;        // he has seen those that run now

    // Loads the event's progress when it is missing, then runs the action. A failed request doesn't run it.
    void SetEventModeData(int eventIDN, Callback<> onFinish);
    void RenewProgress();  // loads it again if it is loaded, then sends the change notice
    void UpdateEventModeReward(int eventIDN, PacketData::EventModeRewardFlags slot);
    void UpdateEndGame(const Tcp::PVP::EndGameAck& result);

    // For the event screen's animations. Each remembers what it has reported.
    int UpdatePrevWinCount();  // the wins since the last call; -1 when there is nothing to animate
    bool IsPlayLoseAni();

    void AddHandler_GetReward(Callback<PacketData::EventModeRewardFlags> action) {
        m_rewardTaken.Add(std::move(action));
    }
    // Called with the ids of the events that have ended, while they are still in the schedule.
    void AddHandler_FinishEventMode(Callback<const std::vector<int>&> action) { m_finished.Add(std::move(action)); }

private:
    std::shared_ptr<PacketData::pd_EventModeData> ProgressOf(int eventIDN) const;
    Routine<> LoadProgress(int eventIDN, Callback<> onFinish);
    std::vector<int> RunningEvents() const;
    void WaitForNextEnd();
    void OnEventEnded();

    Records<PacketData::pd_EventModeData> m_progress;
    int m_seenWins = 0, m_seenLosses = 0;
    ServerAlarm m_nextEnd;
    Event<PacketData::EventModeRewardFlags> m_rewardTaken{this};
    Event<const std::vector<int>&> m_finished{this};
};

}  // namespace ClientGameData
