#include "Script/ClientGameData/BundlePackage.h"

#include "Script/ClientGameData/PackageStore.h"
#include "Script/Session/ServerInfo.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

void BundlePackage::SetData(ConnectAck& answer) {
    for (const Entry& entry : answer.bp_data) KXUtil::LogObject(*entry);
    Notify();
}

const std::vector<BundlePackage::Entry>& BundlePackage::bp_data() const { return Login().bp_data; }

BundlePackage::Entry BundlePackage::GetData(int idn) const {
    return FindRecord(bp_data(), &pd_BundlePackageData::bp_idn, idn);
}

void BundlePackage::Purchase(int packageIDN, int productIDN, Callback<> onComplete, Callback<> onFailed, From from) {
    const Entry entry = GetData(packageIDN);
    const sd_BundlePackageProduct* product = TableOf<BundlePackageTable>().GetProduct(productIDN);
    const auto* storeProduct = product ? TableOf<ShopInfoTable>().Get_ExternalPackage(product->IAP_IDN) : nullptr;
    if (!entry || Contains(entry->purchased_package_idn, productIDN) || !storeProduct) return onFailed();
    Start(Buy(storeProduct, packageIDN, productIDN, {onComplete, onFailed, from}));
}

void BundlePackage::PurchaseAll(int packageIDN, Callback<> onComplete, Callback<> onFailed, From from) {
    const Entry entry = GetData(packageIDN);
    const sd_BundlePackage* package = TableOf<BundlePackageTable>().GetBundlePackage(packageIDN);
    const auto* storeProduct = package ? TableOf<ShopInfoTable>().Get_ExternalPackage(package->BuyAll) : nullptr;
    if (!entry || !entry->IsEnableBuyAll() || !storeProduct) return onFailed();
    Start(Buy(storeProduct, packageIDN, std::nullopt, {onComplete, onFailed, from}));
}

Routine<> BundlePackage::Buy(const StaticData::sd_ExternalPackage* storeProduct, int packageIDN,
                             std::optional<int> productIDN, Ending ending) {
    const PackageStore::Outcome outcome = co_await PackageStore::Instance().Buy(storeProduct, packageIDN);
    if (!outcome.isGranted) {
        Notify();
        ending.onFailed();
        if (outcome.storeError) KXUtil::LogError("BundlePacage Purchase Failed. code : {0}", *outcome.storeError);
        co_return;
    }
    if (productIDN) {
        AddPurchasePackageIDN(packageIDN, *productIDN);
    } else {
        AddAllPurchasePackageIDN(packageIDN);
    }
    ReceiveOffer(outcome.items, ending.from, ending.onComplete);
}

void BundlePackage::CompleteReward(int packageIDN, Callback<> onComplete, Callback<> onFailed, From from) {
    const BundlePackageTable& table = TableOf<BundlePackageTable>();
    const Entry entry = GetData(packageIDN);
    const sd_BundlePackage* package = table.GetBundlePackage(packageIDN);
    if (!entry || !package || std::ssize(entry->purchased_package_idn) < package->CompleteRewardNeed ||
        Contains(entry->purchased_package_idn, package->CompleteRewardIDN) ||
        !table.GetProduct(package->CompleteRewardIDN))
        return onFailed();
    Start(Claim(packageIDN, package->CompleteRewardIDN, {onComplete, onFailed, from}));
}

Routine<> BundlePackage::Claim(int packageIDN, int rewardIDN, Ending ending) {
    BundlePackageCompleteRewardRequest request;
    request.bundle_package_idn = packageIDN;
    request.reward_package_idn = rewardIDN;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return ending.onFailed();
    AddPurchasePackageIDN(packageIDN, rewardIDN);
    ReportClaim(*answer);  // first: the presentation takes the results apart
    ReceiveOffer(answer->result, ending.from, ending.onComplete);
}

void BundlePackage::AddPurchasePackageIDN(int bundleIDN, int productIDN) {
    const Entry entry = GetData(bundleIDN);
    if (entry && !Contains(entry->purchased_package_idn, productIDN)) {
        entry->purchased_package_idn.push_back(productIDN);
        PrintLogBundlePackage(*entry);
    } else {
        KXUtil::LogError("purchased_package_idn ADD FAILED {0} {1}", bundleIDN, productIDN);
    }
    Notify();
}

void BundlePackage::AddAllPurchasePackageIDN(int bundleIDN) {
    if (const sd_BundlePackage* package = TableOf<BundlePackageTable>().GetBundlePackage(bundleIDN))
        for (int productIDN : package->productList)
            if (productIDN != package->CompleteRewardIDN) AddPurchasePackageIDN(bundleIDN, productIDN);
    Notify();
}

void BundlePackage::PrintLogBundlePackage(const pd_BundlePackageData& entry) {
    std::vector<std::string> ids;
    for (int id : entry.purchased_package_idn) ids.push_back(std::to_string(id));
    KXUtil::Log("Pinnt BundlePackage {0}", entry.bp_idn);
    KXUtil::Log("BundlePackage IDN: {0}", Join(ids, ", "));
}
