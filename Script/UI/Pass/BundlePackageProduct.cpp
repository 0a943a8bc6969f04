#include "Script/UI/Pass/BundlePackageProduct.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

void BundlePackageProduct::Set(const sd_BundlePackageProduct& product, bool isBought,
                               Callback<BundlePackageProduct&> onBuy) {
    productIDN = product.BundleIDN;
    m_onBuy = std::move(onBuy);
    saleObj->SetActive(!isBought);
    soldObj->SetActive(isBought);
    title->SetText(KFSLocalization::Get(product.BundleID));
    WriteOnPill(*discount, product.Discount);
    if (const auto* inStore = TableOf<ShopInfoTable>().Get_ExternalPackage(product.IAP_IDN))
        OfferPrice::InStore(inStore->AosInappID).ShowOn(*price);

    const std::vector<OfferItem> items = OfferItem::AllOf(product);
    for (size_t i = 0; i < ItemUIs.size(); ++i) {
        ItemUIs[i]->SetActive(i < items.size());
        if (i >= items.size()) continue;
        ItemUIs[i]->Below("Icon")->Get<Sprite>()->sprite = items[i].picture;
        ItemUIs[i]->GetDown<Label>(true)->SetText(items[i].amount);
    }
    const auto chest = std::ranges::find(product.ProvideItems, pe_ItemType::Chest, &PacketData::ProvideItem::itemType);
    if (chest != product.ProvideItems.end() && !(*chest)->itemIDNs.empty())
        picture->sprite = OfferItem::Of(pe_ItemType::Chest, (*chest)->itemIDNs.front(), 1).picture;
    else if (!items.empty()) picture->sprite = items.front().picture;
}

void BundlePackageProduct::PlayAnim() const {
    saleObj->SetActive(false);
    soldObj->SetActive(true);
    anim->Reset();
    anim->PlayForward();
}

DESCRIBE(BundlePackageProduct)
