#pragma once
// One mission of the event promotion: running, complete, or taken and waiting to come back. Its view fills it anew
// whenever a mission changes.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class TimerUI;
namespace ClientGameData {
struct EventPromotionMissionData;
}
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class EventPromotion_MissionItem : public ScreenPart {
public:
    void Set(const ClientGameData::EventPromotionMissionData& mission);
    int QuestIDN() const { return Object().ActiveSelf() ? m_questIDN : -1; }
    void OnClick_GetReward();

    Ref<Label> Label_Desc, Label_Count, Label_NormalRewardCount, Label_RareRewardCount;
    Ref<ProgressBar> Progress_Count;
    Ref<TimerUI> Go_ReSpawnTime;
    Ref<SceneObject> Button_GetReward;
    FIELDS_AFTER(ScreenPart, Label_Desc, Label_Count, Label_NormalRewardCount, Label_RareRewardCount, Progress_Count,
                 Go_ReSpawnTime, Button_GetReward)
    METHODS(OnClick_GetReward)

private:
    int m_questIDN = -1;
};
