#include "server/Economy/Promotions.h"

#include "Script/Data/Tables/OfferTables.h"
#include "Script/Network/Messages/Shop.h"
#include "engine/data/Json.h"
#include "server/Economy/Payments.h"
#include "server/Handlers.h"

namespace Server {
namespace {

using StaticData::sd_CustomPackageRewardInfo;

constexpr int32_t FreeStep = 0;  // in place of a store product

// A free part can be taken until the offer's end, one that has been paid for a little longer.
bool IsOpen(const Call& call, DateTime start, DateTime end, int32_t product) {
    return !call.account.IsNewUser() && call.IsDue(start) &&
           (product == FreeStep ? !call.IsOver(end) : HonoursPayment(call, end));
}

template<class Step> int32_t ProductOf(const Step& step) { return step.isIAP ? step.IAP_IDN : FreeStep; }

std::vector<int32_t> FirstSteps(const std::vector<int32_t>& steps, int count) {
    return {steps.begin(), steps.begin() + std::min<std::ptrdiff_t>(count, std::ssize(steps))};
}

// ---- bundles

const sd_BundlePackage* OpenBundle(const Call& call, int32_t idn, int32_t product) {
    const sd_BundlePackage* bundle = Table<BundlePackageTable>().GetBundlePackage(idn);
    return bundle && IsOpen(call, bundle->BundlePackageStartAt, bundle->BundlePackageEndAt, product) ? bundle : nullptr;
}

Results GrantBundleParts(Call& call, const sd_BundlePackage& bundle, const std::vector<int32_t>& parts) {
    Items items;
    for (int32_t part : parts) {
        call.account.offers.bundleProducts[bundle.BundlePackageIDN].push_back(part);
        for (const Item& item : ItemsOf(*Table<BundlePackageTable>().GetProduct(part))) items.push_back(item);
    }
    return call.Grant(items);
}

std::optional<Results> DeliverBundleProduct(Call& call, int32_t bundleIdn, int32_t product) {
    const sd_BundlePackage* bundle = OpenBundle(call, bundleIdn, product);
    if (!bundle) return std::nullopt;
    const std::vector<int32_t> bought = call.account.offers.bundleProducts.Get(bundleIdn);
    if (product == bundle->BuyAll && bought.empty()) return GrantBundleParts(call, *bundle, bundle->productList);
    const sd_BundlePackageProduct* part = Table<BundlePackageTable>().GetProductByIAP(product);
    if (!part || !Contains(bundle->productList, part->BundleIDN) || Contains(bought, part->BundleIDN))
        return std::nullopt;
    return GrantBundleParts(call, *bundle, {part->BundleIDN});
}

BundlePackageCompleteRewardRequestAck Handle(Call& call, const BundlePackageCompleteRewardRequest& request) {
    const sd_BundlePackage* bundle = OpenBundle(call, request.bundle_package_idn, FreeStep);
    const std::vector<int32_t> bought = call.account.offers.bundleProducts.Get(request.bundle_package_idn);
    if (!bundle || request.reward_package_idn != bundle->CompleteRewardIDN ||
        std::ssize(bought) < bundle->CompleteRewardNeed || Contains(bought, bundle->CompleteRewardIDN))
        throw Stale();
    BundlePackageCompleteRewardRequestAck ack;
    ack.result = GrantBundleParts(call, *bundle, {bundle->CompleteRewardIDN});
    return ack;
}

// ---- linked promotions

// The chain's next step, when `product` buys it.
const sd_LinkedPromotionReward* NextChainStep(const Call& call, int32_t chainIdn, int32_t product) {
    const sd_LinkedPromotionInfo* chain = Table<LinkedPromotionTable>().Get_Promotion(chainIdn);
    const auto taken = static_cast<size_t>(call.account.offers.chainSteps.Get(chainIdn));
    if (!chain || !IsOpen(call, chain->PromotionStartAt, chain->PromotionEndAt, product) ||
        taken >= chain->m_RewardList.size())
        return nullptr;
    const sd_LinkedPromotionReward* step = Table<LinkedPromotionTable>().Get_Reward(chain->m_RewardList[taken]);
    return ProductOf(*step) == product ? step : nullptr;
}

Results TakeChainStep(Call& call, int32_t chainIdn, const sd_LinkedPromotionReward& step) {
    ++call.account.offers.chainSteps[chainIdn];
    return call.Grant(ItemsOf(step));
}

LinkedPromotionDataRequestAck Handle(Call& call, const LinkedPromotionDataRequest& request) {
    LinkedPromotionDataRequestAck ack;
    if (const auto* chain = Table<LinkedPromotionTable>().Get_Promotion(request.linkedpromotion_idn))
        ack.completed_reward =
            FirstSteps(chain->m_RewardList, call.account.offers.chainSteps.Get(chain->LinkedPromotionIDN));
    return ack;
}

LinkedPromotionFreeRewardGetAck Handle(Call& call, const LinkedPromotionFreeRewardGet& request) {
    const auto* step = NextChainStep(call, request.linkedpromotion_idn, FreeStep);
    if (!step || step->LinkedRewardIDN != request.reward_idn) throw Stale();
    LinkedPromotionFreeRewardGetAck ack;
    ack.result = TakeChainStep(call, request.linkedpromotion_idn, *step);
    return ack;
}

// ---- custom packages

const std::vector<int32_t>& StepsOf(const CustomPackage& package) {
    return Table<CustomPackageTable>().GetInfo(package.idn)->ListRewardInfo;
}

// The package's next step, when `product` buys it.
const sd_CustomPackageRewardInfo* NextCustomStep(const Call& call, int64_t seq, int32_t product) {
    const CustomPackage* package = FindBy(call.account.offers.custom, &CustomPackage::seq, seq);
    if (!package || !IsOpen(call, DateTime(), package->endsAt, product) ||
        package->stepsTaken >= std::ssize(StepsOf(*package)))
        return nullptr;
    const auto* step =
        Table<CustomPackageTable>().GetReward(StepsOf(*package)[static_cast<size_t>(package->stepsTaken)]);
    return ProductOf(*step) == product ? step : nullptr;
}

Results TakeCustomStep(Call& call, int64_t seq, const sd_CustomPackageRewardInfo& step) {
    CustomPackage& package = *FindBy(call.account.offers.custom, &CustomPackage::seq, seq);
    ++package.stepsTaken;
    Items items = ItemsOf(step);
    for (Item& item : items)
        if (item.type == pe_ItemType::Player) item.id = std::to_string(package.card);
    return call.Grant(items);
}

CustomPackageAllDataGetAck Handle(Call& call, const CustomPackageAllDataGet&) {
    CustomPackageAllDataGetAck ack;
    ack.custom_package_data = LiveCustomPackages(call);
    return ack;
}

CustomPackageFreeRewardGetAck Handle(Call& call, const CustomPackageFreeRewardGet& request) {
    const auto* step = NextCustomStep(call, request.custom_seq, FreeStep);
    if (!step || step->RewardIDN != request.reward_idn) throw Stale();
    CustomPackageFreeRewardGetAck ack;
    ack.result = TakeCustomStep(call, request.custom_seq, *step);
    return ack;
}

}  // namespace

std::vector<std::shared_ptr<pd_BundlePackageData>> RunningBundles(const Call& call) {
    std::vector<std::shared_ptr<pd_BundlePackageData>> bundles;
    for (const auto& [idn, row] : Table<BundlePackageTable>().bundlePackages) {
        if (!IsOpen(call, row.BundlePackageStartAt, row.BundlePackageEndAt, FreeStep)) continue;
        pd_BundlePackageData bundle;
        bundle.bp_idn = idn;
        bundle.purchased_package_idn = call.account.offers.bundleProducts.Get(idn);
        bundles.push_back(Shared(bundle));
    }
    return bundles;
}

std::vector<int32_t> RunningChains(const Call& call) {
    std::vector<int32_t> chains;
    for (const auto& [idn, row] : Table<LinkedPromotionTable>().m_LinkedPromotionInfos)
        if (IsOpen(call, row.PromotionStartAt, row.PromotionEndAt, FreeStep)) chains.push_back(idn);
    return chains;
}

std::vector<std::shared_ptr<pd_CustomPackageData>> LiveCustomPackages(const Call& call) {
    std::vector<std::shared_ptr<pd_CustomPackageData>> live;
    for (const CustomPackage& package : call.account.offers.custom) {
        if (call.IsDue(package.endsAt) || package.stepsTaken >= std::ssize(StepsOf(package))) continue;
        pd_CustomPackageData data;
        data.custom_seq = package.seq;
        data.custom_idn = package.idn;
        data.target_idn = package.card;
        data.reward_data = JsonValue(FirstSteps(StepsOf(package), package.stepsTaken)).Json();
        data.expired_at = package.endsAt;
        live.push_back(Shared(data));
    }
    return live;
}

void OpenCustomPackage(Call& call, const StaticData::sd_CustomPackageInfo* row, int32_t card) {
    if (!row) return;
    CustomPackage& package = call.account.offers.custom.emplace_back();
    package.seq = call.NextSeq();
    package.idn = row->CustomIDN;
    package.card = card;
    package.endsAt = call.now + TimeSpan::Hours(row->PackageItemShow);
}

std::optional<Results> DeliverPromotionProduct(Call& call, const StaticData::sd_ExternalPackage& product,
                                               int32_t promotionIdn) {
    switch (product.PackageType) {
    case eShopPackageCondition::BundlePackage:
    case eShopPackageCondition::BuyAll: return DeliverBundleProduct(call, promotionIdn, product.PackageIDN);
    case eShopPackageCondition::LinkedPromotion:
        if (const auto* step = NextChainStep(call, promotionIdn, product.PackageIDN))
            return TakeChainStep(call, promotionIdn, *step);
        return std::nullopt;
    case eShopPackageCondition::CustomPackage:
        if (const auto* step = NextCustomStep(call, promotionIdn, product.PackageIDN))
            return TakeCustomStep(call, promotionIdn, *step);
        return std::nullopt;
    default: return std::nullopt;
    }
}

void AddPromotionHandlers(HandlerTable& table) {
    table.Add<BundlePackageCompleteRewardRequest>(Handle);
    table.Add<LinkedPromotionDataRequest>(Handle);
    table.Add<LinkedPromotionFreeRewardGet>(Handle);
    table.Add<CustomPackageAllDataGet>(Handle);
    table.Add<CustomPackageFreeRewardGet>(Handle);
}

}  // namespace Server
