#pragma once
// One chain of achievements: its current step with progress and reward, a star for each step taken, and on its other
// face what the step asks for.
#include "Script/UI/Quests/AchievementChain.h"
#include "engine/ui/Screen.h"

class AchievementPopup;
namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

class AchievementCard : public ScreenPart {
public:
    void Set(AchievementChain chain, AchievementPopup& popup);
    bool IsCanGetReward() const { return m_chain.IsClaimable(); }
    const AchievementChain& Chain() const { return m_chain; }

    void OnClick_QuestionMark();
    void OnClick_GetReward();
    void OnClick_Uniform();

    Ref<Label> label_Title, label_goal, label_desc, label_progress, label_rewardAmount;
    Ref<ProgressBar> slider_progress;
    Ref<Sprite> sprite_land, sprite_icon, sprite_rewardicon, sprite_aType;
    Ref<SceneObject> rewardTile, go_UniformInfo;
    std::vector<Ref<SceneObject>> gos_child;       // the card's face, and the description
    std::vector<Ref<SceneObject>> gos_activestar;  // one for each step
    FIELDS_AFTER(ScreenPart, label_Title, label_goal, label_desc, label_progress, label_rewardAmount, slider_progress,
                 sprite_land, sprite_icon, sprite_rewardicon, sprite_aType, rewardTile, go_UniformInfo, gos_child,
                 gos_activestar)
    METHODS(OnClick_QuestionMark, OnClick_GetReward, OnClick_Uniform)

private:
    void ShowFace();
    void Set_RewardIcon();
    void OnPopupClosed(bool isCollect);

    AchievementChain m_chain;
    Ref<AchievementPopup> m_AchievementPopup;
};
