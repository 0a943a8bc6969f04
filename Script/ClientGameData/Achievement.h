#pragma once
// The achievement counters, and which achievements have been claimed.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Network/Messages/Rewards.h"

namespace ClientGameData {

class Achievement : public BaseData {
public:
    using BaseData::SetData;
    void SetData(const Tcp::Session::Game::AchievementDataRequestAck& answer) { Data = answer; }

    int64_t GetCount(eAchievementCondition condition) const;
    void UpdateLeagueWinCount(bool add);  // after a trophy match; add: it was won

    Tcp::Session::Game::AchievementDataRequestAck Data;
    int64_t BeforeLeagueWinCount = 0;  // the wins before the last trophy match
};

}  // namespace ClientGameData
