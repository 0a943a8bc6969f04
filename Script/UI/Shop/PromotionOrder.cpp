#include "Script/UI/Shop/PromotionOrder.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/UI/Framework/KXUtil_Reward.h"

OfferPrice PromotionOrder::PriceOfProduct(int packageIDN) {
    const auto* product = TableOf<ShopInfoTable>().Get_ExternalPackage(packageIDN);
    return product ? OfferPrice::InStore(product->AosInappID) : OfferPrice();
}

void PromotionOrder::Pay() const {
    using Payment = Tcp::Session::Game::PurchaseIAPPackageAck;
    Buy<Payment>({}, &Payment::purchased_item);
}

Offer PromotionOrder::ToOffer() const {
    const auto onEnd = [onFailed = onFailed](PurchaseEnd end) {
        if (end != PurchaseEnd::Bought) onFailed();
    };
    return {.price = price, .promotionIDN = promotionIDN, .endsAt = endsAt, .isSoldOnce = true, .onEnd = onEnd};
}

void PromotionOrder::Receive(const Record& answer, const KXUtil::Results& items) const {
    KXUtil::Update_PurchaseItem(items, eUpdateItem::Default);
    onTaken(answer);
    KXUtil::Play_PurchaseItem(items, from, eTicker::OnlyShow, onPresented);
}
