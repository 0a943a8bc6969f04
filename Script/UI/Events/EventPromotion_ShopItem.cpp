#include "Script/UI/Events/EventPromotion_ShopItem.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Events/EventPromotion_BuyPopup.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/Purchases.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace Tcp::Session::Game;
using EventFacts::Promotion;
using Platform::Analytics;

namespace {

std::string ContextOf(const pd_ShopItemInfo& item) {
    const auto& event = Promotion().Info;
    if (!event) return item.ShopItemID;
    const auto* card = EventFacts::FeaturedCard();
    const std::string player =
        card && !card->PlayerName.empty() ? card->PlayerName : std::to_string(event->PromotionPlayerIdn);
    return Format("{0}_{1}_{2:D2}{3:D2}", item.ShopItemID, player, event->BannerStartAt.Year() % 100,
                  event->BannerStartAt.Month());
}

void Report(const pd_ShopItemInfo& item, const KXUtil::Tokens& tokens) {
    const int price = static_cast<int>(std::nearbyint(item.Price));  // halves go to the even number
    const std::string context = ContextOf(item);
    for (const auto& token : tokens) {
        const std::string_view word = EventFacts::TokenWord(token->token_type);
        Analytics::CustomEvent("sinked_gems", "virtual_currency_purchase", price, word);
        Analytics::CustomEvent("VirtualCurrencyPurchase", context, "gem", static_cast<double>(price), word);
        Analytics::CustomEvent("currency_flow", word, "source", "virtual_currency_purchase", item.GiveItemCount,
                               context);
    }
}

}  // namespace

void EventPromotion_ShopItem::Set(const pd_ShopItemInfo& item) {
    shopItemData = &item;
    m_picture->sprite = item.Thumb;
    m_name->SetText(KFSLocalization::Get(item.ShopItemID));
    Label_GiveCount->SetText(Format("x{0:n0}", item.GiveItemCount));
    OfferPrice::Of(item).ShowOn(*m_buy);
    EventFacts::UsePromotionAtlas(Object());
}

void EventPromotion_ShopItem::OnClick_Buy() {
    KXUIManager::Instance()->OpenUI<EventPromotion_BuyPopup>()->Set(*shopItemData,
                                                                    Call<&EventPromotion_ShopItem::Buy>(this));
}

void EventPromotion_ShopItem::Buy() {
    ShopItemPurchase request;
    request.item_idn = shopItemData->ShopItemIDN;
    const auto apply = [item = *shopItemData](const ShopItemPurchaseAck& answer) {
        Report(item, answer.result->add_event_tokens);
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::UpdateGoods);
    };
    const auto present = [](const ShopItemPurchaseAck& answer) { KXUtil::Play_PurchaseItem(answer.result, {}); };
    Purchases::Buy<ShopItemPurchaseAck>(
        {.price = OfferPrice::Of(*shopItemData), .endsAt = Promotion().BuyProductEndAt()},
        {Purchases::Request(request), apply, present});
}

DESCRIBE(EventPromotion_ShopItem)
