#include "Script/UI/Shop/RunningOffers.h"

#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/OfferTables.h"

using namespace ClientGameData;

std::vector<const sd_BundlePackage*> RunningBundles() {
    std::vector<const sd_BundlePackage*> bundles;
    for (const auto& entry : Model<BundlePackage>().bp_data()) {
        const sd_BundlePackage* row = TableOf<BundlePackageTable>().GetBundlePackage(entry->bp_idn);
        if (row && row->isShowShop() && row->BundlePackageStartAt <= ServerTime() &&
            ServerTime() < row->BundlePackageEndAt && !Contains(entry->purchased_package_idn, row->CompleteRewardIDN))
            bundles.push_back(row);
    }
    return bundles;
}
