#pragma once
// An amount of a currency as a card, of the size of a player card.
#include "Script/UI/Controls/Control_Base.h"

namespace PacketData {
struct pd_Goods;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class GoodsCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "GoodsCard", Path = "UI/Prefab/GoodsCard";
    static constexpr int FullWidth = 300;

    Ref<SceneObject> face;
    Ref<Sprite> sprite_goodsimg;
    Ref<Label> label_goodsname, label_goodscount;
    FIELDS_AFTER(Control_Base, face, sprite_goodsimg, label_goodsname, label_goodscount)

    // With a duration in seconds the amount counts up from that of the last Set, starting in the next frame.
    void Set(const PacketData::pd_Goods& goods, float durationCount = 0);
    void SetWidth(int width);  // it comes out of its pool at FullWidth
    eGoodsType GoodsType() const { return m_type; }
    int64_t GoodsValue() const { return m_value; }

    void ReturnPool() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void SetColor(eGoodsType type) const;
    void ShowAmount(const std::string& text) const;

    eGoodsType m_type = eGoodsType::None;
    int64_t m_value = 0, startCounting = 0;
    float m_duration = 0;
    bool isCounting = false;  // a count-up starts in the next frame
};
