#pragma once
// A tile that shows what a shop item gives, or a profile picture or frame.
#include "Script/UI/Controls/Control_Base.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace PacketData {
struct pd_ShopItemInfo;
}
namespace StaticData {
struct sd_Appearance;
}

class Control_RewardCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_RewardCard", Path = "UI/Prefab/Control/Control_RewardCard";
    Ref<SceneObject> m_goods;
    Ref<Sprite> m_icon, m_appearance;
    Ref<Label> m_amount;
    FIELDS_AFTER(Control_Base, m_goods, m_icon, m_appearance, m_amount)

    void Set(const PacketData::pd_ShopItemInfo& item, float scale);
    void Set(const StaticData::sd_Appearance& appearance, float scale);

private:
    void Show(const SceneObject& part, float scale);
};
