#include "Script/UI/Ranked/Vexor_MSG_Popup.h"

#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

// A form that is replaced before its answer counts as cancelled.
void Vexor_MSG_Popup::ShowForm(std::string_view form, std::string_view message, Callback<bool> onAnswer) {
    Object().Get<StateLooks>()->Set(form);
    label_Msg->SetText(message);
    go_OK->Get<MenuButton>()->SetStyle(ButtonStyle::Sun);
    label_GoodsType->sprite = "None";
    label_Price->SetText(Extensions::Get(eString::Common_BT_OK));
    std::exchange(onClose, std::move(onAnswer))(false);
}

void Vexor_MSG_Popup::Show(std::string_view message, Buttons buttons, Callback<bool> onAnswer) {
    ShowForm(buttons == Buttons::Two ? "Question" : "Message", message, std::move(onAnswer));
}

Answer<bool> Vexor_MSG_Popup::ShowAsync(std::string_view message, Buttons buttons) {
    Answer<bool> answer;
    Show(message, buttons, {this, "ShowAsync", [answer](bool isOK) { Answer<bool>(answer).Set(isOK); }});
    return answer;
}

void Vexor_MSG_Popup::Show_Purcahse(std::string_view message, eGoodsType goodsType, int64_t price,
                                    Callback<bool> onAnswer) {
    ShowForm("Question", message, std::move(onAnswer));
    go_OK->Get<MenuButton>()->SetStyle(ButtonStyle::Ink);
    label_GoodsType->sprite = KXUtil::Get_MoneySpriteName(goodsType);
    label_Price->SetText(Format("{0:n0}", price));
}

void Vexor_MSG_Popup::Show(const PacketData::pd_Goods& gift) {
    const auto showTotal = [](bool) { Ranked::Model<ClientGameData::Goods>().SetGoodsData({}, true); };
    ShowForm("CoinGift", Extensions::Get(eString::Vexor_MainLobby_Event_Coin_Popup), {this, "ShowTotal", showTotal});
    label_GiftCoin->SetText(Format("x{0}", gift.goods_value));
}

void Vexor_MSG_Popup::Close(bool isOK) {
    BaseUI::Hide();
    std::exchange(onClose, {})(isOK);
}

DESCRIBE(Vexor_MSG_Popup)
