#pragma once
// The bundle packages on offer: store products that are bought one by one or all at once, with a free reward for
// whoever has bought enough of them.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Packages.h"

class BundlePackage : public ClientGameData::BaseData {
public:
    using Entry = std::shared_ptr<PacketData::pd_BundlePackageData>;

    void SetData(ClientGameData::ConnectAck& answer) override;

    const std::vector<Entry>& bp_data() const;
    bool IsActive() const { return !bp_data().empty(); }
    Entry GetData(int idn) const;  // or none

    // These only record what the server has granted.
    void AddPurchasePackageIDN(int bundleIDN, int productIDN);
    void AddAllPurchasePackageIDN(int bundleIDN);

    static void PrintLogBundlePackage(const PacketData::pd_BundlePackageData& entry);
};
