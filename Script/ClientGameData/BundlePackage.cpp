#include "Script/ClientGameData/BundlePackage.h"

#include "Script/Data/Tables/OfferTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"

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
