#include "Script/UI/Leagues/Control_WorldRewardInfoBubble.h"

#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Leagues/Control_WorldRankListItem.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

void Control_WorldRewardInfoBubble::ShowAt(Control_WorldRankListItem& row) {
    const auto* reward = TableOf<WorldClassTable>().Get_RankRewardInfoByRank(row.RankingData().rank);
    if (!reward) return;
    const BaseUI& screen = *row.Object().GetUp<BaseUI>();
    auto& bubble = *Control_Base::Get<Control_WorldRewardInfoBubble>(&screen.Object());
    bubble.Set(*reward, screen.GetHighestPanelDepth() + 1);
    bubble.PointAt(row.WorldPosition_RewardInfo());
}

void Control_WorldRewardInfoBubble::Set(const WorldClass_RewardUI::Reward& reward, int panelDepth) {
    constexpr int Border = 12;
    Object().Get<Panel>()->depth = panelDepth;
    WorldClass_RewardUI::SetAll(List_RewardUI, &reward, true);
    const auto items = static_cast<int>(std::min(reward.ProvideItems.size(), List_RewardUI.size()));
    sheet->SetHeight(items * List_RewardUI.front()->Object().Get<Widget>()->Height() + 2 * Border);
}

// The sheet stands on the side that has more room and keeps within the screen; the tail stays at the point.
void Control_WorldRewardInfoBubble::PointAt(Vec3 worldPosition) {
    constexpr float OriginPos = 42;                   // of the tail, from the sheet's middle
    constexpr float TailMin = -144, TailMax = 145;    // how far it may move along the sheet
    constexpr float Distance = 40, ScreenMargin = 8;  // from the point; from the screen's edge
    Place().SetPosition(worldPosition);
    const Vec3 at = Place().LocalPosition();
    const float reach = (ScreenSize(Object()).x - static_cast<float>(sheet->Width())) / 2 - ScreenMargin;
    const float tail = Clamp(at.x - Clamp(at.x - OriginPos, -reach, reach), TailMin, TailMax);
    const float up = at.y > 0 ? -1 : 1;
    sheet->Place().SetLocalPosition({-tail, up * (Distance + static_cast<float>(sheet->Height()) / 2), 0});
    Tail->Place().SetLocalPosition({0, up * Distance, 0});
}

DESCRIBE(Control_WorldRewardInfoBubble)
