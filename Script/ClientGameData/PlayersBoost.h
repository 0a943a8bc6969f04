#pragma once
// The level boosts that run now. A boosted card plays at the level of the account's highest card.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"

namespace PacketData {
struct pd_PlayerLevelBoosting;
}

namespace ClientGameData {

class PlayersBoost : public BaseData {
public:
    struct BoostInfo {
        int mPlayerIDN = 0;
        DateTime mEndTime;
    };

    void SetData(ConnectAck& answer) override;

    const BoostInfo* GetBoostInfo(int playerIDN) const;  // or none; valid until a boost begins or ends
    bool IsNewLevelBoost() const;                        // an owned card has a boost that the player hasn't seen
    void SetNewLevelBoost() const;                       // marks all as seen

    std::vector<BoostInfo> mlstCharacters;
    int mBoostLevel = 0;  // the highest level of any owned card

private:
    void FindRunning();
    void OnChanged();  // one begins or ends

    std::vector<std::shared_ptr<PacketData::pd_PlayerLevelBoosting>> m_schedule;  // also those to come
    ServerAlarm m_nextChange;
};

}  // namespace ClientGameData
