#pragma once
// Shows the goods that a shop item gives, or a profile picture or frame.
#include "Script/UI/Controls/Control_Base.h"

namespace engine {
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
    Ref<Sprite> m_goods, m_appearance;
    FIELDS_AFTER(Control_Base, m_goods, m_appearance)

    void Set(const PacketData::pd_ShopItemInfo& item, float scale);
    void Set(const StaticData::sd_Appearance& appearance, float scale);

private:
    void Show(const Sprite& picture, float scale);
};
