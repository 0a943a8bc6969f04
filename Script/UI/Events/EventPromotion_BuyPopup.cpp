#include "Script/UI/Events/EventPromotion_BuyPopup.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void EventPromotion_BuyPopup::Set(const PacketData::pd_ShopItemInfo& item, Callback<> onBuy) {
    OnBuy = std::move(onBuy);
    const bool givesTokens = item.ShopItemType == pe_ItemType::EventPromotion;
    const OfferItem tokens{KXUtil::Get_PromotionBaseSpriteName(item.ShopItem == "Normal"),
                           Format("{0:n0}", item.GiveItemCount)};
    m_title->SetText(KFSLocalization::Get(item.ShopItemID));
    Sprite_Item->sprite = givesTokens ? item.Thumb : "None";
    m_contents->Set(givesTokens ? std::vector{tokens} : std::vector<OfferItem>());
    OfferPrice::Of(item).ShowOn(*m_buy);
    EventFacts::UsePromotionAtlas(Object());
    m_ends->Play(EventFacts::Promotion().BuyProductEndAt(), Call<&EventPromotion_BuyPopup::OnTimeOver>(this));
}

void EventPromotion_BuyPopup::OnClick_Buy() {
    Hide();
    std::exchange(OnBuy, {})();
}

void EventPromotion_BuyPopup::OnTimeOver() { Purchases::EndOffer(Call<&EventPromotion_BuyPopup::Hide>(this)); }

DESCRIBE(EventPromotion_BuyPopup)
