/*
 * Shows one range of ranks with its rewards and answers a tap on a slot with a bubble. Set fills
 * the slots and points their onClick here. The tapped slot comes along with the call and supplies
 * the bubble's name and place.
 */
#include "Script/UI/Leagues/Control_WorldRank_RewardInfo.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Leagues/Control_RewardInfoBubble.h"
#include "Script/UI/Leagues/RankBadge.h"

void Control_WorldRank_RewardInfo::Set(const WorldClass_RewardUI::Reward& reward) {
    rank->Set(reward.RankRangeMin, Format("#{0} ~ {1}", reward.RankRangeMin, reward.RankRangeMax));
    WorldClass_RewardUI::SetAll(List_RewardUI, &reward, false);
    for (const auto& slot : List_RewardUI)
        slot->onClick = Call<&Control_WorldRank_RewardInfo::OnClick_RewardInfo>(this);
}

void Control_WorldRank_RewardInfo::OnClick_RewardInfo(WorldClass_RewardUI& slot) {
    const BaseUI& screen = *Object().GetUp<BaseUI>();
    auto& bubble = *Control_Base::Get<Control_RewardInfoBubble>(&screen.Object());
    bubble.Set(WorldClass_RewardUI::WithNextSeason(slot.Name()));
    // One above the screen's highest panel, so that the bubble isn't covered by it.
    bubble.SetDepth(screen.GetHighestPanelDepth() + 1);
    bubble.Place().SetPosition(slot.BubblePosition());
}

DESCRIBE(Control_WorldRank_RewardInfo)
