#pragma once
// The bundle packages on offer: store products that are bought one by one or all at once, with a free reward for
// whoever has bought enough of them.
//
// A purchase or claim ends in exactly one of its actions: onComplete when the items have been presented, else onFailed.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Framework/KXUtil_Reward.h"
#include "Script/Records/Packages.h"

namespace StaticData {
struct sd_ExternalPackage;
}

class BundlePackage : public ClientGameData::BaseData {
public:
    using Entry = std::shared_ptr<PacketData::pd_BundlePackageData>;
    using From = KXUtilReward::From;

    void SetData(ClientGameData::ConnectAck& answer) override;

    const std::vector<Entry>& bp_data() const;
    bool IsActive() const { return !bp_data().empty(); }
    Entry GetData(int idn) const;  // or none

    void Purchase(int packageIDN, int productIDN, Callback<> onComplete, Callback<> onFailed, From from = {});
    void PurchaseAll(int packageIDN, Callback<> onComplete, Callback<> onFailed, From from = {});
    void CompleteReward(int packageIDN, Callback<> onComplete, Callback<> onFailed = {}, From from = {});

    // These only record what the server has granted.
    void AddPurchasePackageIDN(int bundleIDN, int productIDN);
    void AddAllPurchasePackageIDN(int bundleIDN);

    static void PrintLogBundlePackage(const PacketData::pd_BundlePackageData& entry);

private:
    struct Ending {
        Callback<> onComplete, onFailed;
        From from;
    };
    // Without a product id, the store product buys the whole bundle.
    Routine<> Buy(const StaticData::sd_ExternalPackage* storeProduct, int packageIDN, std::optional<int> productIDN,
                  Ending ending);
    Routine<> Claim(int packageIDN, int rewardIDN, Ending ending);
};
