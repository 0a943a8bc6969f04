#pragma once
// One uniform that is promised or offered somewhere else, tried on by two players. An offer of the daily shop can be
// bought here. The modeless screens are hidden while it shows.
#include "Script/UI/Framework/BaseUI.h"

class Uniform_BaseUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace PacketData {
struct pd_DailyShopUniformEmojiData;
}
namespace StaticData {
struct sd_UniformInfo;
}

class UniformInfoUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/UniformInven/UniformInfo", .IsCheckBackKey = true};
    using DailyOffer = std::shared_ptr<PacketData::pd_DailyShopUniformEmojiData>;

    void Set_Info(const StaticData::sd_UniformInfo& uniform, std::string_view message);
    // `onConfirmBuy` runs when the screen closes after a purchase.
    void Set(int uniformIDN, std::string_view message, DailyOffer offer, Callback<> onConfirmBuy);

    void Hide() override;
    void OnCreate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<Uniform_BaseUI> UniformBase;
    Ref<Label> Label_Info;
    Ref<Sprite> m_patch;
    FIELDS(UniformBase, Label_Info, m_patch)

private:
    void OnBuy();
    void OnBought();
    void OnUserChanged();

    DailyOffer mDailyShopInfo;
    Callback<> OnConfirmBuy;
    bool m_bought = false;
};
