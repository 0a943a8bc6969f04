#pragma once
// The state of the ranked league. Moves its season on as time passes, and notifies at every change of state.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Rankings.h"

namespace StaticData {
struct sd_VexorLeagueSeason;
}
namespace Tcp::Session::Game {
struct VexorLeagueLobbyAck;
}

namespace ClientGameData {

class VexorLeague : public BaseData {
public:
    // The ranked lobby stores MyRankPercentage here, by account.
    static constexpr std::string_view CurrentRankKey = "VEXOR_LEAGUE_CURRENT_RANK_{0}";

    void SetData(ConnectAck& answer) override;
    // Also keeps the member count of the running season, and books the goods that the answer grants.
    void SetLobbyAck(std::shared_ptr<Tcp::Session::Game::VexorLeagueLobbyAck> answer);

    bool IsOnSeason(int seasonID = -1) const;  // -1: any season
    bool IsCalculateTime() const;
    bool IsLeagueClose() const;
    bool IsReward() const { return m_Data->reward_exist; }  // a settled season's reward waits to be shown
    void IsReward(bool waits) { m_Data->reward_exist = waits; }
    bool FirstEnter() const { return m_Data->is_vexorleague_first_enter; }
    void FirstEnter(bool first) { m_Data->is_vexorleague_first_enter = first; }
    float MyRankPercentage() const;
    eVexorLeagueSeasonType GetNextSeasonType() const;
    std::string GetMinLeagueString() const;
    std::string CalculateSeasonTimeToString() const;  // until the season's end or, between seasons, the next start

    std::shared_ptr<PacketData::pd_VexorLeague> m_Data = std::make_shared<PacketData::pd_VexorLeague>();  // never none
    std::shared_ptr<Tcp::Session::Game::VexorLeagueLobbyAck> m_LobbyAck;
    int64_t MyRank = 0, MyRankPoint = 0, Total_week_member = 0;

private:
    void WaitForNextState();
    void OnStateEnded();
    void MoveToNextState();
    bool HasEarnedReward() const;

    const StaticData::sd_VexorLeagueSeason* m_season = nullptr;  // the running or next one
    ServerAlarm m_stateEnd;
};

}  // namespace ClientGameData
