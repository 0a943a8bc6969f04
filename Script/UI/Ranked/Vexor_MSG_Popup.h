#pragma once
// The ranked mode's popup, in three forms: a message, the confirmation of a purchase, and a gift of coins. Each form's
// callback runs once, when the popup closes, with true for OK.
#include "Script/UI/Framework/BaseUI.h"

namespace PacketData {
struct pd_Goods;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class Vexor_MSG_Popup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/Vexor_MSG_Popup",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = 11,
                                            .IsCheckBackKey = true};
    enum class Buttons { One, Two };

    static Vexor_MSG_Popup& Open() { return *KXUIManager::Instance()->OpenUI<Vexor_MSG_Popup>(); }

    void Show(std::string_view message, Buttons buttons, Callback<bool> onAnswer = {});
    Answer<bool> ShowAsync(std::string_view message, Buttons buttons);
    void Show_Purcahse(std::string_view message, eGoodsType goodsType, int64_t price, Callback<bool> onAnswer);
    void Show(const PacketData::pd_Goods& gift);  // the account has it; the money shows it when the popup closes

    void OnClick_OK() { Close(true); }
    void OnClick_Close() { Close(false); }
    void Hide() override { Close(false); }

    Ref<Label> label_Msg, label_Price, label_GiftCoin;
    Ref<Sprite> label_GoodsType;
    Ref<SceneObject> go_OK, go_Cancel;
    FIELDS(label_Msg, label_Price, label_GiftCoin, label_GoodsType, go_OK, go_Cancel)
    METHODS(OnClick_OK, OnClick_Close)

private:
    void ShowForm(std::string_view form, std::string_view message, Callback<bool> onAnswer);
    void Close(bool isOK);

    Callback<bool> onClose;
};
