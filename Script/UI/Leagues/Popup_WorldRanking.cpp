#include "Script/UI/Leagues/Popup_WorldRanking.h"

#include "Script/Records/SampleWorld.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Leagues/Control_WorldRankListItem.h"
#include "Script/UI/Leagues/Control_WorldRewardInfoBubble.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueInfo_RankingList.h"

using Entry = RankerView::Entry;

void Popup_WorldRanking::Set(const PlayerPrefsInfo::WorldClassRanking& record) {
    Entries entries = record.RankList();
    const bool isListed = std::ranges::count(entries, ServerInfo::Instance()->AccountIdx, &Entry::account_idx) > 0;
    Set(std::move(entries));
    if (!isListed) rows->ScrollToEnd();
}

void Popup_WorldRanking::Set(Entries entries) {
    std::ranges::stable_sort(entries, {}, &Entry::rank);
    const bool isCurrentSeason = entries.empty() || entries.front()->season_idn == LeagueUI::Rankings().Season;
    rows->Show<Control_WorldRankListItem>(entries, [isCurrentSeason](auto& row, const auto& entry, size_t /*index*/) {
        row.Set(entry, isCurrentSeason);
        row.OnRewardInfo = {nullptr, "ShowAt", Control_WorldRewardInfoBubble::ShowAt};
    });
    const auto own = std::ranges::find(entries, ServerInfo::Instance()->AccountIdx, &Entry::account_idx);
    if (own != entries.end()) rows->ScrollTo(static_cast<size_t>(own - entries.begin()));
}

DESCRIBE(Popup_WorldRanking)
SAMPLE("Popup_WorldRanking", [] {
    SampleWorld::Enter(SampleWorld::Scene::WorldClass);
    Run(LeagueInfo_RankingList::OpenWholeRanking());
})
