#pragma once
// One line of a chest's contents: how many cards of a grade it gives, and how likely.
#include "Script/Game.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_RewardChest;
}

class CardInfo : public Control {
public:
    NAMED_ENUM(eShow, Plus = 0, Percent, Point)  // "+8"; "8" and "50%"; "8" and "2.5%"

    Ref<SceneObject> Target;  // the line
    Ref<Sprite> m_icon;
    Ref<Label> m_count, m_rate;
    FIELDS_AFTER(Control, Target, m_icon, m_count, m_rate)

    void Set(eCardGrade grade, const StaticData::sd_RewardChest& chest, eShow show);  // hidden when it gives none
    void Set(eCardGrade grade, int count, float ratePercent, eShow show);
    void Hide() { Target->SetActive(false); }
};
