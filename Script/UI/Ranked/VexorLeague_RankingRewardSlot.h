#pragma once
// One tier of the ranked mode's rewards: its ranks, its grade and the first item that it gives.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace StaticData {
struct sd_VexorReward;
}
namespace engine {
class Label;
class Sprite;
class StateLooks;
}  // namespace engine

class VexorLeague_RankingRewardSlot : public ScreenPart {
public:
    int rankFirstSize = 46, rankDefaultSize = 34;  // font sizes
    Ref<SceneObject> m_myReward;
    Ref<Label> m_grade, m_rank, m_rewardCount;
    Ref<Sprite> m_rewardIcon;
    Ref<StateLooks> m_gradeSprite;  // the grade's tag, with a look for each grade
    FIELDS_AFTER(ScreenPart, rankFirstSize, rankDefaultSize, m_myReward, m_grade, m_rank, m_rewardCount, m_rewardIcon,
                 m_gradeSprite)

    void Set(const StaticData::sd_VexorReward* previous, const StaticData::sd_VexorReward& tier);
    void Refresh_MyReward(bool isOwn);

private:
    void ShowGrade(const std::string& tierKey);
};
