#include "Script/UI/Shop/OfferPrice.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferItem.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {

void ShowOnButton(MenuButton& button, std::string_view caption, std::string_view icon, std::string_view goods,
                  std::string_view formerPrice) {
    const SceneObject& face = button.Object();
    button.SetCaption(caption);
    face.Below("Icon")->Get<Sprite>()->sprite = icon;
    face.Below("Goods")->Get<Sprite>()->sprite = goods;
    face.Below("Was")->Get<Label>()->SetText(formerPrice);
    face.Below("Was")->SetActive(!formerPrice.empty());
}

}  // namespace

bool OfferPrice::IsFree() const {
    return currency == eGoodsType::None || currency == eGoodsType::AD || (!IsCash() && amount < 1);
}

std::string OfferPrice::Text() const {
    if (IsCash()) return LumoSDKObject::Instance()->GetPriceText(inAppID);
    return IsFree() ? Extensions::Get(eString::Common_BT_Free) : Format("{0:n0}", amount);
}

void OfferPrice::ShowOn(MenuButton& button, std::string_view formerPrice) const {
    const bool isSold = !IsCash() || LumoSDKObject::IsStoreOpen();
    ShowOnButton(button, Text(), currency == eGoodsType::AD ? "Play" : "None",
                 IsCash() || IsFree() ? "None" : OfferItem::CoinOf(currency), isSold ? formerPrice : "");
    if (!isSold) button.SetStyle(ButtonStyle::Second);
    else if (button.Style() != ButtonStyle::Sun) button.SetStyle(IsFree() ? ButtonStyle::Leaf : ButtonStyle::Ink);
}

void OfferPrice::ShowWord(MenuButton& button, std::string_view word, std::string_view icon) {
    ShowOnButton(button, word, icon, "None", {});
}
