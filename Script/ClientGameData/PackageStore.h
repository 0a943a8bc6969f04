#pragma once
// The store as the offer models need it. The layers above them fill in the two functions.
#include "Script/Framework/KXUtil_Reward.h"

namespace StaticData {
struct sd_ExternalPackage;
}
namespace Tcp::Session::Game {
struct PurchaseIAPPackageAck;
}

namespace ClientGameData {

struct PackageStore {
    using OnAnswer = Callback<std::shared_ptr<Tcp::Session::Game::PurchaseIAPPackageAck>>;
    using OnFailure = Callback<std::string>;  // with the store's response code

    struct Outcome {
        bool isGranted = false;  // the payment is new, and the server has accepted it
        KXUtilReward::Results items;
        std::optional<std::string> storeError;
    };

    static PackageStore& Instance() { return Runtime::Current().Service<PackageStore>(); }

    Routine<Outcome> Buy(const StaticData::sd_ExternalPackage* product, int promotionIDN) const;
    std::string PriceOf(const StaticData::sd_ExternalPackage& product) const;

    // Pays in the store and reports to the server; ends in exactly one of the two callbacks.
    std::function<void(const std::string& inAppID, int promotionIDN, OnAnswer, OnFailure)> Purchase_Item_New;
    std::function<std::string(const std::string& inAppID)> GetPriceText;
};

// Applies what an offer has granted to the models, then presents it.
void ReceiveOffer(const KXUtilReward::Results& items, KXUtilReward::From from, Callback<> onPresented);
void ReportClaim(const Record& answer);

}  // namespace ClientGameData
