#include "Script/UI/Leagues/LeagueInfo_RewardList.h"

#include "Script/UI/Leagues/Control_WorldRank_RewardInfo.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/Popup_WorldReward.h"
#include "engine/ui/Grid.h"

void LeagueInfo_RewardList::Show() {
    const auto& rewards = TableOf<WorldClassTable>().Get_RankRewardInfoList();
    for (size_t i = 0; i < std::min(rewards.size(), MAX_COUNT); ++i) {
        if (i == mList_RewardInfoItem.size())
            mList_RewardInfoItem.emplace_back(Control_Base::Get<Control_WorldRank_RewardInfo>(&m_Grid->Object()));
        mList_RewardInfoItem[i]->Set(rewards[i]);
    }
    m_Grid->Reposition();
}

void LeagueInfo_RewardList::OnClick_ShowMore() { KXUIManager::Instance()->OpenUI<Popup_WorldReward>(); }

DESCRIBE(LeagueInfo_RewardList)
