#include "Script/UI/Leagues/Popup_WorldReward.h"

#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Leagues/Control_WorldRank_RewardInfo.h"
#include "Script/UI/Leagues/LeagueAccess.h"

void Popup_WorldReward::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    const auto& rewards = TableOf<WorldClassTable>().Get_RankRewardInfoList();
    rows->Fill<Control_WorldRank_RewardInfo>(rewards.size(), [&](auto& row, size_t index) { row.Set(rewards[index]); });
    rows->ScrollToStart();
}

DESCRIBE(Popup_WorldReward)
SCREEN(Popup_WorldReward)
