#include "Script/UI/Pass/BundleOrders.h"

#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Shop/PromotionOrder.h"

using namespace ClientGameData;

namespace {

PromotionOrder OrderFrom(const sd_BundlePackage& package, Callback<> onComplete, Callback<> onFailed,
                         KXUtil::From from) {
    return {.promotionIDN = package.BundlePackageIDN,
            .endsAt = package.BundlePackageEndAt,
            .from = from,
            .onTaken = {},
            .onPresented = std::move(onComplete),
            .onFailed = std::move(onFailed)};
}

}  // namespace

void BundleOrders::Purchase(int packageIDN, int productIDN, Callback<> onComplete, Callback<> onFailed,
                            KXUtil::From from) {
    const BundlePackage::Entry entry = Model<BundlePackage>().GetData(packageIDN);
    const sd_BundlePackage* package = TableOf<BundlePackageTable>().GetBundlePackage(packageIDN);
    const sd_BundlePackageProduct* product = TableOf<BundlePackageTable>().GetProduct(productIDN);
    if (!entry || !package || !product || Contains(entry->purchased_package_idn, productIDN)) return onFailed();

    PromotionOrder order = OrderFrom(*package, onComplete, onFailed, from);
    order.price = PromotionOrder::PriceOfProduct(product->IAP_IDN);
    order.onTaken = [=](const Record& /*answer*/) {
        Model<BundlePackage>().AddPurchasePackageIDN(packageIDN, productIDN);
    };
    order.price.IsCash() ? order.Pay() : onFailed();
}

void BundleOrders::PurchaseAll(int packageIDN, Callback<> onComplete, Callback<> onFailed, KXUtil::From from) {
    const BundlePackage::Entry entry = Model<BundlePackage>().GetData(packageIDN);
    const sd_BundlePackage* package = TableOf<BundlePackageTable>().GetBundlePackage(packageIDN);
    if (!entry || !package || !entry->IsEnableBuyAll()) return onFailed();

    PromotionOrder order = OrderFrom(*package, onComplete, onFailed, from);
    order.price = PromotionOrder::PriceOfProduct(package->BuyAll);
    order.onTaken = [=](const Record& /*answer*/) { Model<BundlePackage>().AddAllPurchasePackageIDN(packageIDN); };
    order.price.IsCash() ? order.Pay() : onFailed();
}

void BundleOrders::CompleteReward(int packageIDN, Callback<> onComplete, Callback<> onFailed, KXUtil::From from) {
    const BundlePackage::Entry entry = Model<BundlePackage>().GetData(packageIDN);
    const sd_BundlePackage* package = TableOf<BundlePackageTable>().GetBundlePackage(packageIDN);
    if (!entry || !package || std::ssize(entry->purchased_package_idn) < package->CompleteRewardNeed ||
        Contains(entry->purchased_package_idn, package->CompleteRewardIDN) ||
        !TableOf<BundlePackageTable>().GetProduct(package->CompleteRewardIDN))
        return onFailed();

    Tcp::Session::Game::BundlePackageCompleteRewardRequest claim;
    claim.bundle_package_idn = packageIDN;
    claim.reward_package_idn = package->CompleteRewardIDN;
    PromotionOrder order = OrderFrom(*package, onComplete, onFailed, from);
    order.onTaken = [claim](const Record& answer) {
        Model<BundlePackage>().AddPurchasePackageIDN(claim.bundle_package_idn, claim.reward_package_idn);
        Platform::Analytics::CustomEvent_Result(&answer);
    };
    order.Take(claim);
}
