#include "Script/UI/Leagues/LeagueTrophy.h"

#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueInfo_Base.h"
#include "Script/UI/Leagues/TrophyPartition.h"
#include "Script/UI/Widgets/CustomSplitProgress.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"

using namespace LeagueUI;

void LeagueTrophy::Set(const std::vector<Ref<LeagueInfo_Base>>& entries) {
    constexpr int RoomForBestMarker = 150;  // nearer to the present score, its label would lie under the marker's
    if (entries.size() < 2) return LogWarning("LeagueTrophy - if( lstLeagueInfo.Count < 2 ) ");

    std::vector<CustomSplitProgress::PartitionInfo> points;
    for (const auto& entry : entries)
        for (const auto& partition : entry->PartitionList())
            points.push_back({partition->Place().Position(), partition->LP()});
    const Vec3 start = Place().ToLocal(points.front().worldPosition);
    const int width = ToInt(Place().ToLocal(points.back().worldPosition).x - start.x);
    for (CustomSplitProgress* bar : {m_track.Get(), m_BestScoreProgress.Get(), m_currentProgress.Get()})
        bar->Init(points, width);

    const int score = Season().MatchInfo() ? Season().MatchInfo()->elo_point : 0,
              best = Season().TrophyReward_EloPoint();
    m_currentProgress->SetValue(score);
    m_BestScoreProgress->SetValue(best);
    m_currentScoreLabel->SetText(Format("{0:n0}", score));
    m_bestScoreLabel->SetText(Format("{0:n0}", best));

    const auto endOf = [&](const CustomSplitProgress& bar) {
        return start + Vec3{static_cast<float>(bar.Width()), 0, 0};
    };
    TrophySprite->Place().SetLocalPosition(endOf(*m_currentProgress));
    m_bestMarker->place.SetLocalPosition(endOf(*m_BestScoreProgress));
    m_bestMarker->SetActive(m_BestScoreProgress->Width() - m_currentProgress->Width() >= RoomForBestMarker);

    isShowRank = TableOf<LeagueInfoTable>().Get_League(score)->IsRankLeague();
    m_WorldRankLabel->Object().SetActive(isShowRank);
    UpdateRank();
}

void LeagueTrophy::UpdateRank() {
    const int64_t rank = Rankings().WorldClassRankData->my_rank;
    if (isShowRank) m_WorldRankLabel->SetText(rank >= 1 ? Format("#{0}", rank) : "-");
}

void LeagueTrophy::FadeSignsBefore(std::initializer_list<const SceneObject*> covers) const {
    constexpr float FadeWay = 24;
    for (const auto& sign : m_signs) {
        const Bounds bounds = WidgetBounds(sign->Object(), &Object());
        sign->opacity = 1;
        for (const SceneObject* cover : covers) {
            if (!cover->ActiveSelf()) continue;
            const Bounds covered = WidgetBounds(*cover, &Object());
            const float gap = std::max(covered.Min().x - bounds.Max().x, bounds.Min().x - covered.Max().x);
            sign->opacity = std::min(sign->opacity, Clamp01(gap / FadeWay));
        }
    }
}

DESCRIBE(LeagueTrophy)
