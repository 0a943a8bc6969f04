#pragma once
// Announces the characters of the next player promotion until it starts.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"

namespace ClientGameData {

class PromotionBanner : public BaseData {
public:
    void SetData(ConnectAck& answer) override;

    int PromotionIDN = 0;
    std::vector<int> mlstPlayer;  // card ids; empty when nothing is announced
    DateTime PromotionStartAt;

private:
    void OnStarted();

    ServerAlarm m_start;
};

}  // namespace ClientGameData
