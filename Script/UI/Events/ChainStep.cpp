#include "Script/UI/Events/ChainStep.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/ShopInfoTable.h"

OfferPrice ChainStep::PriceOfProduct(int packageIDN) {
    const auto* product = ClientGameData::TableOf<ShopInfoTable>().Get_ExternalPackage(packageIDN);
    return product ? OfferPrice::InStore(product->AosInappID) : OfferPrice();
}

Offer ChainStep::ToOffer() const {
    const auto onEnd = [onFailed = onFailed](PurchaseEnd end) {
        if (end != PurchaseEnd::Bought) onFailed();
    };
    return {.price = price, .promotionIDN = chainID, .endsAt = endsAt, .isSoldOnce = true, .onEnd = onEnd};
}

void ChainStep::Receive(const Record& answer, const KXUtilReward::Results& items) const {
    KXUtilReward::Update_PurchaseItem(items, eUpdateItem::Default);
    onTaken(answer);
    KXUtilReward::Play_PurchaseItem(items, from, eTicker::OnlyShow, onPresented);
}
