#include "Script/UI/Pass/Shop_Package_Bundle.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/OfferPrice.h"

void Shop_Package_Bundle::Set(const sd_BundlePackage& bundle) {
    constexpr int PlaceOnShelf = 9;
    SetName(PlaceOnShelf);
    bp_idn = bundle.BundlePackageIDN;
    Face().SetTitle(Extensions::Get(eString::Package_Shop_Common_Bundle_Shop_Title));
    Face().SetLines(Extensions::Get(eString::Package_Shop_Common_Bundle_Shop_SubTitle));
    const auto* present = TableOf<BundlePackageTable>().GetProduct(bundle.CompleteRewardIDN);
    const std::vector<OfferItem> goods = present ? OfferItem::AllOf(*present) : std::vector<OfferItem>();
    Face().SetPoster("Poster." + OfferItem::PosterOf(goods));
    Face().contents->Set(goods);
    OfferPrice::ShowWord(*Face().buy, Extensions::Get(eString::Common_BT_More));
    CountDownTo(bundle.BundlePackageEndAt);
}

void Shop_Package_Bundle::OnClick_Buy() { BundlePackageMain::Open(bp_idn); }
