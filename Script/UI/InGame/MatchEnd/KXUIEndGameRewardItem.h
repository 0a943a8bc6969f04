#pragma once
// One reward on the result screen.
#include "Script/UI/InGame/MatchEnd/MatchOutcome.h"
#include "engine/ui/Screen.h"

namespace engine {
class DrawShift;
class Label;
class Sprite;
}  // namespace engine

class KXUIEndGameRewardItem : public ScreenPart {
public:
    void Set(const MatchOutcome::Reward& reward);  // it stays invisible until PlayAni
    Routine<> PlayAni();
    void SetOdalisGold(int percent);                   // a badge: what a skill has added to the gold
    Routine<> PlayCounting(int boost, float seconds);  // shows the trophy boost and adds it to the amount
    MatchOutcome::Reward::Kind Kind() const { return m_reward.kind; }

    Ref<Sprite> m_sprite;
    Ref<Label> m_name, badgeText;
    Ref<SceneObject> badge;
    Ref<DrawShift> motion;
    FIELDS_AFTER(ScreenPart, m_sprite, m_name, badgeText, badge, motion)

private:
    void ShowBadge(std::string_view text);

    MatchOutcome::Reward m_reward;
};
