#include "Script/ClientGameData/PackageStore.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Data/Tables/Records/Shop.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/Packages.h"

namespace ClientGameData {

Routine<PackageStore::Outcome> PackageStore::Buy(const StaticData::sd_ExternalPackage* product,
                                                 int promotionIDN) const {
    if (!Purchase_Item_New) co_return Outcome{.storeError = "no store is connected"};
    const Answer<Outcome> outcome;
    const OnAnswer onAnswer(nullptr, "OnAnswer", [outcome](const auto& answer) {
        const auto verdict = answer ? answer->purchase_iap_result : nullptr;
        const bool isGranted = verdict && verdict->is_success && !verdict->is_duplicated;
        outcome.Set(isGranted ? Outcome{.isGranted = true, .items = answer->purchased_item} : Outcome());
    });
    const OnFailure onFailure(nullptr, "OnFailure",
                              [outcome](std::string code) { outcome.Set({.storeError = std::move(code)}); });
    Purchase_Item_New(product->AosInappID, promotionIDN, onAnswer, onFailure);
    co_return co_await outcome;
}

std::string PackageStore::PriceOf(const StaticData::sd_ExternalPackage& product) const {
    return GetPriceText ? GetPriceText(product.AosInappID) : std::string();
}

void ReceiveOffer(const KXUtilReward::Results& items, KXUtilReward::From from, Callback<> onPresented) {
    KXUtilReward::Update_PurchaseItem(items, eUpdateItem::Default);
    KXUtilReward::Play_PurchaseItem(items, from, eTicker::OnlyShow, std::move(onPresented));
}

void ReportClaim(const Record& answer) {
    OnRewardClaimed report;
    report.answer = &answer;
    EventManager::Instance().TriggerEvent(report);
}

}  // namespace ClientGameData
