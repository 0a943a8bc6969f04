#include "Script/UI/Leagues/LeagueInfo_RankingList.h"

#include "Script/Network/Messages/Matches.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Leagues/Control_WorldRankListItem.h"
#include "Script/UI/Leagues/Control_WorldRewardInfoBubble.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/Popup_WorldRanking.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Grid.h"

using namespace LeagueUI;
using namespace Tcp::Session::Game;

Routine<bool> LeagueInfo_RankingList::RefreshRanking() {
    constexpr int ListedRanks = 1000;
    if (!Rankings().IsRefreshRankingList()) co_return true;
    WorldClassRankingGet request;
    request.start_rank = 1;
    request.rank_count = ListedRanks;
    const auto answer = co_await ServerInfo::IC2S_Send(request, [](const WorldClassRankingGetAck& list) {
        Rankings().UpdateRefreshTime();
        Rankings().Set_Ranking(*list.wc_data);
    });
    co_return answer != nullptr;
}

Routine<> LeagueInfo_RankingList::OpenWholeRanking() {
    if (co_await RefreshRanking())
        KXUIManager::Instance()->OpenUI<Popup_WorldRanking>()->Set(*Rankings().WorldClassRankData);
}

void LeagueInfo_RankingList::Show(bool isNew) {
    Go_DisableRanking->SetActive(!HasRankingBegun());
    if (isNew)
        for (SceneObject* part : {Go_ShowMore.Get(), Go_NothingRanking.Get(), &m_Grid->Object()})
            part->SetActive(false);
    m_TimerUI->Object().SetActive(HasRankingBegun());
    if (HasRankingBegun()) m_TimerUI->Play(Season().SeasonCalcurateEndAt());
}

void LeagueInfo_RankingList::UpdateRankList(const PlayerPrefsInfo::WorldClassRanking::Entries& entries) {
    Go_ShowMore->SetActive(!entries.empty());
    Go_NothingRanking->SetActive(HasRankingBegun() && entries.empty());
    Go_DisableRanking->SetActive(!HasRankingBegun());

    m_Grid->Object().SetActive(true);
    while (mList_RankingItem.size() < entries.size()) {
        auto* row = Control_Base::Get<Control_WorldRankListItem>(&m_Grid->Object());
        row->OnRewardInfo = {nullptr, "ShowAt", Control_WorldRewardInfoBubble::ShowAt};
        mList_RankingItem.emplace_back(row);
    }
    for (size_t i = 0; i < mList_RankingItem.size(); ++i) {
        mList_RankingItem[i]->Object().SetActive(i < entries.size());
        if (i < entries.size()) mList_RankingItem[i]->Set(entries[i], true);
    }
    m_Grid->Reposition();
}

void LeagueInfo_RankingList::OnClick_ShowMore() {
    if (!m_opening.Running()) m_opening = Start(OpenWholeRanking());
}

DESCRIBE(LeagueInfo_RankingList)
