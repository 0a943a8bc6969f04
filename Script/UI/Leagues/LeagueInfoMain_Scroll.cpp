// The league screen's scrolling, and the arrows that point to the marker while it is out of view.
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Leagues/LeagueInfo_RankingList.h"
#include "Script/UI/Leagues/LeagueInfo_World.h"
#include "Script/UI/Leagues/LeagueRules.h"
#include "Script/UI/Leagues/LeagueTrophy.h"
#include "Script/UI/Leagues/TrophyPartition.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"
#include "engine/ui/StateLooks.h"

namespace {

constexpr int LayoutFrames = 2;  // until the list has settled after opening

}  // namespace

// Brings the point to the middle of the window, as far as the list's ends allow.
void LeagueInfoMain::ScrollToPos(Vec3 worldPoint, Move move) {
    ScrollView& list = *m_leagueScroll;
    const Rect window = list.GetPanel()->View();
    const Bounds content = list.ContentBounds();
    float way = window.Center().x - list.Place().ToLocal(worldPoint).x;
    way += ConstrainAxis(content.Min().x + way, content.Max().x + way, window.x, window.x + window.width);

    Spring::Stop(list.Object());
    list.momentum = {};
    if (move == Move::AtOnce) return list.MoveRelative({way, 0});
    Spring::StartPanel(list.Object(), list.Place().LocalPosition() + Vec3{way, 0, 0}, Spring::UsualStrength);
}

void LeagueInfoMain::SetScrollPos(int leagueIDN) {
    ScrollToPos(mlstLeague[LeagueRules::EntryIndex(leagueIDN, mlstLeague.size())]->ScrollPos(), Move::AtOnce);
}

void LeagueInfoMain::OnClick_Trophy() { ScrollToPos(m_trophy->TrophySprite->Place().Position()); }

// The list starts at a neighbouring league and glides to the player's place.
Routine<> LeagueInfoMain::CoScrollAni() {
    const StaticData::sd_LeagueInfo& league = *mCurrentLeague->GetLeagueInfo();
    SetScrollPos(league.LeagueIDN - 1);
    co_await Frames(LayoutFrames);
    if (!league.IsWorldLeague()) co_return OnClick_Trophy();
    ScrollToPos((m_worldLeague->ScrollPos() + m_LeagueInfoRankingList->Place().Position()) / 2);
}

void LeagueInfoMain::MoveScrollToReward(int trophyRewardIdn) {
    m_scrolling.Stop();
    m_scrolling = Start(ScrollToReward(trophyRewardIdn));
}

Routine<> LeagueInfoMain::ScrollToReward(int trophyRewardIdn) {
    co_await Frames(LayoutFrames);
    for (const auto& entry : mlstLeague)
        for (const auto& partition : entry->PartitionList())
            if (partition->Reward() && partition->Reward()->RewardIDN == trophyRewardIdn)
                co_return ScrollToPos(partition->Place().Position());
}

Routine<> LeagueInfoMain::ScrollAndWait(Vec3 worldPoint) {
    m_scrolling.Stop();
    ScrollToPos(worldPoint);
    while (m_leagueScroll->Object().Get<Spring>()->Active()) co_await NextFrame();
}

Routine<LeagueInfoMain::Targets> LeagueInfoMain::IScroll_TuorialWorldClass_LeagueInfo() {
    constexpr float TowardsRanking = 300;
    co_await ScrollAndWait(m_worldLeague->Place().ToWorld({TowardsRanking, 0, 0}));
    co_return Targets{&m_worldLeague->Object(), &m_LeagueInfoRankingList->Object()};
}

Routine<LeagueInfoMain::Targets> LeagueInfoMain::IScroll_TuorialWorldClass_Reward() {
    co_await ScrollAndWait(m_GoRewardStadium->place.Position());
    co_return Targets{m_GoRewardStadium};
}

void LeagueInfoMain::UpdateArrows() const {
    const Panel& window = *m_leagueScroll->GetPanel();
    const Widget& marker = *m_trophy->TrophySprite;
    const float side = window.Shows(marker) ? 0 : window.Outside(marker.Place().Position()).x;
    m_trophyLeft->SetActive(side < 0);
    m_trophyRight->SetActive(side > 0);
}

// The season's text stands at the left of the foot, and steps aside for the marker and its score.
void LeagueInfoMain::PlaceSeasonText() const {
    constexpr float TextAndHalfScore = 458;  // units from the foot's left edge
    const Widget& foot = *m_helpDescription->Object().Parent()->Parent()->Get<Widget>();
    const float marker = foot.Place().ToLocal(m_trophy->TrophySprite->Place().Position()).x - foot.LocalRect().x;
    SetLookIfAny(foot.Object(), marker < TextAndHalfScore ? "Middle" : "Left");
}
