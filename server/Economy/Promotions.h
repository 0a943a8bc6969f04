#pragma once
// Offers of several parts: bundles with a reward for buying enough of them, and two kinds of chains that are taken step
// by step, the linked promotions of the calendar and the custom packages made for one card.
#include "Script/Data/Tables/Records/Shop.h"
#include "server/Call.h"

namespace Server {

std::vector<std::shared_ptr<pd_BundlePackageData>> RunningBundles(const Call& call);
std::vector<int32_t> RunningChains(const Call& call);
std::vector<std::shared_ptr<pd_CustomPackageData>> LiveCustomPackages(const Call& call);
void OpenCustomPackage(Call& call, const StaticData::sd_CustomPackageInfo* row, int32_t card);  // nothing without a row

// Delivers a store product of the bundle, linked promotion or custom package `promotionIdn`; none when it is bought
// already, not the next step, or not on offer.
std::optional<Results> DeliverPromotionProduct(Call& call, const StaticData::sd_ExternalPackage& product,
                                               int32_t promotionIdn);

}  // namespace Server
