#pragma once
// The bar along the trophy road: the present score with its marker, and behind it the best score.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class CustomSplitProgress;
class LeagueInfo_Base;
namespace engine {
class DrawShift;
class Label;
class Widget;
}  // namespace engine

class LeagueTrophy : public ScreenPart {
public:
    void Set(const std::vector<Ref<LeagueInfo_Base>>& entries);  // once they stand in their places
    void UpdateRank();
    void FadeSignsBefore(std::initializer_list<const SceneObject*> covers) const;  // they would slide under them

    Ref<Widget> TrophySprite;  // the marker
    Ref<CustomSplitProgress> m_track, m_BestScoreProgress, m_currentProgress;
    Ref<Label> m_currentScoreLabel, m_bestScoreLabel, m_WorldRankLabel;
    Ref<SceneObject> m_bestMarker;
    std::vector<Ref<DrawShift>> m_signs;  // the scores below the two markers
    FIELDS_AFTER(ScreenPart, TrophySprite, m_track, m_BestScoreProgress, m_currentProgress, m_currentScoreLabel,
                 m_bestScoreLabel, m_WorldRankLabel, m_bestMarker, m_signs)

private:
    bool isShowRank = false;
};
