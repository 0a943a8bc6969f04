#pragma once
// The shop's special offers, rewarded adverts, and what is said when a purchase fails.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Tables/Records/Shop.h"

namespace ClientGameData {
class PlayerInfo;
}

class CustomPackageTable : public KXFileTable<CustomPackageTable> {
public:
    using Info = StaticData::sd_CustomPackageInfo;
    using Reward = StaticData::sd_CustomPackageRewardInfo;

    CustomPackageTable() : KXFileTable("CustomPackage") {}
    void Read(KXTableFile& file);
    const Info* GetInfo(int customIDN) const { return FindRow(m_ListInfo, &Info::CustomIDN, customIDN); }
    const Reward* GetReward(int rewardIDN) const { return FindRow(m_ListRewardInfo, &Reward::RewardIDN, rewardIDN); }

    // Whether an offer runs for a card that was just obtained, or that has reached its level (without boosts). The tier
    // is the highest league that the player has been in.
    bool IsActviePackage_Unlock(eCardGrade grade, bool isNew, int highTier) const {
        return isNew && FindUnlockPackage(grade, highTier);
    }
    bool IsActviePackage_Levelup(eCardGrade grade, int originLevel, int highTier) const {
        return FindLevelPackage(grade, originLevel, highTier);
    }
    const Info* FindUnlockPackage(eCardGrade grade, int highTier) const;  // that offer's row, or none
    const Info* FindLevelPackage(eCardGrade grade, int originLevel, int highTier) const;

    RowList<Info> m_ListInfo;
    RowList<Reward> m_ListRewardInfo;

    // Not called by the game itself.
    const Reward* GetRewardByIAP(int iapIDN) const { return FindRow(m_ListRewardInfo, &Reward::IAP_IDN, iapIDN); }
    int GetRewardIndex(int rewardIDN) const;  // or -1
};

class PiggyBankTable : public KXFileTable<PiggyBankTable> {
public:
    PiggyBankTable() : KXFileTable("PiggyBank") {}
    void Read(KXTableFile& file);
    int Count() const { return static_cast<int>(m_Data->size()); }
    const StaticData::sd_PiggyBank* Get(int idn) const {
        return FindRow(m_Data, &StaticData::sd_PiggyBank::PiggyBankIDN, idn);
    }
    const StaticData::sd_PiggyBank* Get(std::string_view inAppID) const {
        return FindRow(m_Data, &StaticData::sd_PiggyBank::AosInappID, inAppID);
    }
    RowList<StaticData::sd_PiggyBank> m_Data;

    // Not called by the game itself.
    std::string Get_InAppID(int idn) const;
};

class PromotionTable : public KXFileTable<PromotionTable> {
public:
    using Players = OrderedMap<int, StaticData::sd_PromotionPlayer>;

    PromotionTable() : KXFileTable("Promotion") {}
    void Read(KXTableFile& file);
    const Players& PromotionPlayer() { return *m_PromotionPlayerData; }
    TableRows<Players> m_PromotionPlayerData;
    RowList<StaticData::sd_PromotionUniform> m_PromotionUniformData;
    RowMap<int, StaticData::sd_ResalePlayer> m_ResalePlayerData;
};

class OutGameAdsTable : public KXFileTable<OutGameAdsTable> {
public:
    OutGameAdsTable() : KXFileTable("OutGameAds") {}
    void Read(KXTableFile& file);
    const std::vector<StaticData::sd_OutGameAdsReward>& GetReward() const { return *mReward; }
    const StaticData::sd_OutGameAdsReward* GetReward(int idn) const {
        return FindRow(mReward, &StaticData::sd_OutGameAdsReward::RewardIDN, idn);
    }
    RowList<StaticData::sd_OutGameAdsReward> mReward;
};

class PurchaseErrorTable : public KXFileTable<PurchaseErrorTable> {
public:
    PurchaseErrorTable() : KXFileTable("Purchase_Error") {}
    void Read(KXTableFile& file);
    const StaticData::sd_PurchaseError* Get(ePurchaseError errorCode) const { return Get(NameOf(errorCode)); }
    const StaticData::sd_PurchaseError* Get(std::string_view errorCode) const {
        return FindRow(mList, &StaticData::sd_PurchaseError::Err_Code, errorCode);
    }
    RowList<StaticData::sd_PurchaseError> mList;
};

// Several products for a limited time, with a reward for whoever buys enough of them.
class BundlePackageTable : public KXFileTable<BundlePackageTable> {
public:
    BundlePackageTable() : KXFileTable("BundlePackage") {}
    void Read(KXTableFile& file);
    const sd_BundlePackage* GetBundlePackage(int promotionIDN) const { return bundlePackages->Find(promotionIDN); }
    const sd_BundlePackageProduct* GetProduct(int productIDN) const { return bundlePackageProducts->Find(productIDN); }
    const sd_BundlePackageProduct* GetProductByIAP(int packageIDN) const;
    RowMap<int, sd_BundlePackage> bundlePackages;
    RowMap<int, sd_BundlePackageProduct> bundlePackageProducts;

    // Not called by the game itself.
    bool IsAllPackage(int packageIDN) const;  // buys a whole bundle at once
};

// Chains of rewards that are taken one after the other.
class LinkedPromotionTable : public KXFileTable<LinkedPromotionTable> {
public:
    LinkedPromotionTable() : KXFileTable("LinkedPromotion") {}
    void Read(KXTableFile& file);
    bool IsContain(int idn) const { return m_LinkedPromotionInfos->Has(idn); }
    const sd_LinkedPromotionInfo* Get_Promotion(int idn) const { return m_LinkedPromotionInfos->Find(idn); }
    const sd_LinkedPromotionReward* Get_Reward(int idn) const { return m_RewardInfos->Find(idn); }
    const sd_LinkedPromotionReward* Get_RewardByIAP(const StaticData::sd_ExternalPackage* pakcage) const;
    RowMap<int, sd_LinkedPromotionInfo> m_LinkedPromotionInfos;
    RowMap<int, sd_LinkedPromotionReward> m_RewardInfos;
};
