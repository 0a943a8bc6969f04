#pragma once
// A chest's name and picture with what it is sure to give. A layout may leave out any of the parts.
#include "Script/Game.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_RewardChest;
}

class ChestSummary : public Control {
public:
    Ref<Sprite> m_chest;
    Ref<Label> m_chestName, m_goldRange, m_gemRange, m_cardTotal;
    Ref<SceneObject> m_goods, m_gems;           // m_goods holds gold and gems
    std::vector<Ref<SceneObject>> m_sureCards;  // from Common to Legendary; each has a label below it
    FIELDS_AFTER(Control, m_chest, m_chestName, m_goldRange, m_gemRange, m_cardTotal, m_goods, m_gems, m_sureCards)

    void Set(const StaticData::sd_RewardChest& chest);
    static std::string Range(int least, int most);  // "900~1,200", or one number when the two are equal
};
