#include "Script/Data/Model/Economy.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"

int GameConfig::GetChestCostByTime(TimeSpan left) {
    return ChestGemPrice(left, std::max(ChestGemPricePerSeconds(), 1));
}

int GameConfig::GetChestCostByCompleteTime(DateTime completeAt) {
    return GetChestCostByTime(completeAt - ServerTime());
}
