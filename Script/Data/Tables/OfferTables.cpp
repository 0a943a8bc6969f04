#include "Script/Data/Tables/OfferTables.h"

#include "Script/Data/Tables/YearlyRows.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Records/ServerTime.h"

void CustomPackageTable::Read(KXTableFile& file) {
    auto packages = file.Sheet<Info>("CustomPackageList");
    for (Info& package : packages) package.ListRewardInfo = KXUtil::Get_StringtoList(package.RewardListInfo);
    m_ListInfo = std::move(packages);
    auto rewards = file.Sheet<Reward>("RewardList");
    for (Reward& reward : rewards) reward.SetProvideItemList();
    m_ListRewardInfo = std::move(rewards);
}

int CustomPackageTable::GetRewardIndex(int rewardIDN) const {
    const Reward* reward = GetReward(rewardIDN);
    return reward ? static_cast<int>(reward - m_ListRewardInfo->data()) : -1;
}

namespace {
const CustomPackageTable::Info* FindRunning(const CustomPackageTable& table, eCustomPackageCondition condition,
                                            int level, int highTier) {
    const DateTime now = ServerTime();
    for (const auto& info : table.m_ListInfo)
        if (info.Condition == condition && (info.isUnlock() || info.ConditionValue == level) &&
            info.MinimumLeagueCondition <= highTier && info.PackageStartAt <= now && now <= info.PackageEndAt)
            return &info;
    return nullptr;
}
}  // namespace

const CustomPackageTable::Info* CustomPackageTable::FindUnlockPackage(eCardGrade grade, int highTier) const {
    if (grade != eCardGrade::Legendary) return nullptr;
    return FindRunning(*this, eCustomPackageCondition::UnlockLegendaryCard, 0, highTier);
}

const CustomPackageTable::Info* CustomPackageTable::FindLevelPackage(eCardGrade grade, int originLevel,
                                                                     int highTier) const {
    using enum eCustomPackageCondition;
    if (grade != eCardGrade::Legendary && grade != eCardGrade::Epic) return nullptr;
    return FindRunning(*this, grade == eCardGrade::Epic ? UpgradeLevelEpicCard : UpgradeLevelLegendaryCard, originLevel,
                       highTier);
}

void PiggyBankTable::Read(KXTableFile& file) {
    m_Data = file.Sheet<StaticData::sd_PiggyBank>("Product");
    file.Drop({"DefaultInfo"});
}

std::string PiggyBankTable::Get_InAppID(int idn) const {
    const auto* product = Get(idn);
    return product ? product->AosInappID : "";
}

void PromotionTable::Read(KXTableFile& file) {
    using Player = StaticData::sd_PromotionPlayer;
    using Uniform = StaticData::sd_PromotionUniform;
    using Resale = StaticData::sd_ResalePlayer;
    m_PromotionPlayerData =
        RowsByKey(RepeatYearly(file.Sheet<Player>("PromotionPlayer"), &Player::PromotionIDN, &Player::PromotionStartAt),
                  &Player::PromotionIDN);
    m_PromotionUniformData =
        RepeatYearly(file.Sheet<Uniform>("PromotionUniform"), &Uniform::PromotionIDN, &Uniform::PromotionStartAt);
    m_ResalePlayerData =
        RowsByKey(RepeatYearly(file.Sheet<Resale>("ResalePlayer"), &Resale::ResaleIDN, &Resale::PromotionStartAt),
                  &Resale::ResaleIDN);
}

void OutGameAdsTable::Read(KXTableFile& file) { mReward = file.Sheet<StaticData::sd_OutGameAdsReward>("Rewards"); }

void PurchaseErrorTable::Read(KXTableFile& file) {
    mList = file.Sheet<StaticData::sd_PurchaseError>("Purchase_Error");
    file.Drop({"Temp"});
}

void BundlePackageTable::Read(KXTableFile& file) {
    auto packages = RepeatYearly(file.Sheet<sd_BundlePackage>("DefaultInfo"), &sd_BundlePackage::BundlePackageIDN,
                                 &sd_BundlePackage::BundlePackageStartAt, &sd_BundlePackage::BundlePackageEndAt);
    for (sd_BundlePackage& package : packages) package.productList = KXUtil::Get_StringtoList(package.ShowProductItems);
    bundlePackages = RowsByKey(std::move(packages), &sd_BundlePackage::BundlePackageIDN);
    auto products = file.Sheet<sd_BundlePackageProduct>("Product");
    for (sd_BundlePackageProduct& product : products) product.SetProvideItemList();
    bundlePackageProducts = RowsByKey(std::move(products), &sd_BundlePackageProduct::BundleIDN);
}

const sd_BundlePackageProduct* BundlePackageTable::GetProductByIAP(int packageIDN) const {
    for (const auto& [idn, product] : bundlePackageProducts)
        if (product.IAP_IDN == packageIDN) return &product;
    return nullptr;
}

bool BundlePackageTable::IsAllPackage(int packageIDN) const {
    return std::any_of(bundlePackages.begin(), bundlePackages.end(),
                       [&](const auto& entry) { return entry.second.BuyAll == packageIDN; });
}

void LinkedPromotionTable::Read(KXTableFile& file) {
    auto promotions =
        RepeatYearly(file.Sheet<sd_LinkedPromotionInfo>("DefaultInfo"), &sd_LinkedPromotionInfo::LinkedPromotionIDN,
                     &sd_LinkedPromotionInfo::PromotionStartAt, &sd_LinkedPromotionInfo::PromotionEndAt);
    for (sd_LinkedPromotionInfo& promotion : promotions)
        promotion.m_RewardList = KXUtil::Get_StringtoList(promotion.RewardListInfo);
    m_LinkedPromotionInfos = RowsByKey(std::move(promotions), &sd_LinkedPromotionInfo::LinkedPromotionIDN);
    auto rewards = file.Sheet<sd_LinkedPromotionReward>("RewardList");
    for (sd_LinkedPromotionReward& reward : rewards) reward.SetProvideItemList();
    m_RewardInfos = RowsByKey(std::move(rewards), &sd_LinkedPromotionReward::LinkedRewardIDN);
}

const sd_LinkedPromotionReward*
LinkedPromotionTable::Get_RewardByIAP(const StaticData::sd_ExternalPackage* pakcage) const {
    if (!pakcage || pakcage->PackageType != eShopPackageCondition::LinkedPromotion) return nullptr;
    for (const auto& [idn, reward] : m_RewardInfos)
        if (reward.IAP_IDN == pakcage->PackageIDN) return &reward;
    return nullptr;
}
