#pragma once
// The level boosts that run now. A boosted card plays at the level of the account's highest card.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"

namespace ClientGameData {

class PlayersBoost : public BaseData {
public:
    struct BoostInfo {
        int mPlayerIDN = 0;
        DateTime mEndTime;
    };

    void SetData(ConnectAck& answer) override;

    const BoostInfo* GetBoostInfo(int playerIDN) const;  // or none; valid until a boost ends
    bool IsNewLevelBoost() const;                        // an owned card has a boost that the player hasn't seen
    void SetNewLevelBoost() const;                       // marks all as seen

    std::vector<BoostInfo> mlstCharacters;
    int mBoostLevel = 0;

private:
    void WaitForNextEnd();
    void OnBoostEnded();

    ServerAlarm m_nextEnd;
};

}  // namespace ClientGameData
