#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/OfferTables.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Records/ServerTime.h"

// ---- custom packages

void CustomPackageTable::Read(KXTableFile& file) {
    auto packages = file.Sheet<Info>("CustomPackageList");
    for (Info& package : packages) package.ListRewardInfo = KXUtil::Get_StringtoList(package.RewardListInfo);
    m_ListInfo = std::move(packages);
    auto rewards = file.Sheet<Reward>("RewardList");
    for (Reward& reward : rewards) reward.SetProvideItemList();
    m_ListRewardInfo = std::move(rewards);
}

int CustomPackageTable::GetRewardIndex(int rewardIDN) const {
    const Reward* pReward = GetReward(rewardIDN);
    return pReward ? static_cast<int>(pReward - m_ListRewardInfo->data()) : -1;
}

namespace {
template<class F> bool AnyPackage(const CustomPackageTable& table, int iHighTier, F IsFor) {
    const DateTime now = ServerTime();
    return std::any_of(table.m_ListInfo.begin(), table.m_ListInfo.end(),
                       [&](const StaticData::sd_CustomPackageInfo& info) {
                           return info.MinimumLeagueCondition <= iHighTier && info.PackageStartAt <= now &&
                                  now <= info.PackageEndAt && IsFor(info);
                       });
}
}  // namespace

bool CustomPackageTable::IsActviePackage_Unlock(eCardGrade eGrade, bool isNew, int iHighTier) const {
    return isNew && eGrade == eCardGrade::Legendary &&
           AnyPackage(*this, iHighTier, [](const Info& info) { return info.isUnlock(); });
}

bool CustomPackageTable::IsActviePackage_Levelup(eCardGrade eGrade, int iOriginLevel, int iHighTier) const {
    const auto eWanted = eGrade == eCardGrade::Legendary ? eCustomPackageCondition::UpgradeLevelLegendaryCard
                         : eGrade == eCardGrade::Epic    ? eCustomPackageCondition::UpgradeLevelEpicCard
                                                         : eCustomPackageCondition::None;
    return eWanted != eCustomPackageCondition::None && AnyPackage(*this, iHighTier, [&](const Info& info) {
               return info.Condition == eWanted && info.ConditionValue == iOriginLevel;
           });
}

// ---- other offers

void PiggyBankTable::Read(KXTableFile& file) {
    m_Data = file.Sheet<StaticData::sd_PiggyBank>("Product");
    file.Drop({"DefaultInfo"});
}
std::string PiggyBankTable::Get_InAppID(int idn) const {
    const auto* pProduct = Get(idn);
    return pProduct ? pProduct->AosInappID : "";
}

void PromotionTable::Read(KXTableFile& file) {
    m_PromotionPlayerData = RowsByKey(file.Sheet<StaticData::sd_PromotionPlayer>("PromotionPlayer"),
                                      &StaticData::sd_PromotionPlayer::PromotionIDN);
    m_PromotionUniformData = file.Sheet<StaticData::sd_PromotionUniform>("PromotionUniform");
    m_ResalePlayerData =
        RowsByKey(file.Sheet<StaticData::sd_ResalePlayer>("ResalePlayer"), &StaticData::sd_ResalePlayer::ResaleIDN);
}

void OutGameAdsTable::Read(KXTableFile& file) { mReward = file.Sheet<StaticData::sd_OutGameAdsReward>("Rewards"); }

void PurchaseErrorTable::Read(KXTableFile& file) {
    mList = file.Sheet<StaticData::sd_PurchaseError>("Purchase_Error");
    file.Drop({"Temp"});
}

void BundlePackageTable::Read(KXTableFile& file) {
    auto packages = file.Sheet<sd_BundlePackage>("DefaultInfo");
    for (sd_BundlePackage& package : packages) package.productList = KXUtil::Get_StringtoList(package.ShowProductItems);
    bundlePackages = RowsByKey(std::move(packages), &sd_BundlePackage::BundlePackageIDN);
    auto products = file.Sheet<sd_BundlePackageProduct>("Product");
    for (sd_BundlePackageProduct& product : products) product.SetProvideItemList();
    bundlePackageProducts = RowsByKey(std::move(products), &sd_BundlePackageProduct::BundleIDN);
}
const sd_BundlePackageProduct* BundlePackageTable::GetProductByIAP(int iPackageIDN) const {
    for (const auto& [iIDN, product] : bundlePackageProducts)
        if (product.IAP_IDN == iPackageIDN) return &product;
    return nullptr;
}
bool BundlePackageTable::IsAllPackage(int iPackageIDN) const {
    return std::any_of(bundlePackages.begin(), bundlePackages.end(),
                       [&](const auto& entry) { return entry.second.BuyAll == iPackageIDN; });
}

void LinkedPromotionTable::Read(KXTableFile& file) {
    auto promotions = file.Sheet<sd_LinkedPromotionInfo>("DefaultInfo");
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
    for (const auto& [iIDN, reward] : m_RewardInfos)
        if (reward.IAP_IDN == pakcage->PackageIDN) return &reward;
    return nullptr;
}

// ---- events

void EventModeTable::Read(KXTableFile& file) {
    auto rows = file.Sheet<StaticData::sd_EventModeBanPlayer>("EventModeBanPlayer");
    for (StaticData::sd_EventModeBanPlayer& row : rows) row.Restructure();
    BanPlayerInfo = RowsByKey(std::move(rows), &StaticData::sd_EventModeBanPlayer::EventType);
    file.Drop({"EventModeSetup"});
}

eEventModeType EventModeTable::GetEventType(PacketData::eLineupType lineUP) {
    return lineUP == PacketData::eLineupType::EventMode_FullCount ? eEventModeType::FullCount : eEventModeType::None;
}

bool EventModeTable::IsBanPlayer(PacketData::eLineupType lineUP, int playerIDN) const {
    if (GetEventType(lineUP) == eEventModeType::None) return false;
    const auto* pBans = BanPlayerInfo->Find(GetEventType(lineUP));
    return pBans && std::find(pBans->m_BanPlayerIDN.begin(), pBans->m_BanPlayerIDN.end(), playerIDN) !=
                        pBans->m_BanPlayerIDN.end();
}

bool EventModeTable::IsBanPlayer(PacketData::eLineupType lineUP, std::span<const int> listPlayerIDN) const {
    return std::any_of(listPlayerIDN.begin(), listPlayerIDN.end(), [&](int iIDN) { return IsBanPlayer(lineUP, iIDN); });
}

std::vector<std::string> EventModeTable::GetBannedPlayerList(PacketData::eLineupType lineUP) const {
    std::vector<std::string> names;
    if (const auto* pBans = BanPlayerInfo->Find(GetEventType(lineUP)))
        for (int iIDN : pBans->m_BanPlayerIDN)
            if (const auto* pCard = Single::TableData()->GetTable<PlayerCardTable>()->Get_BasePlayerCardData(iIDN))
                names.push_back(KFSLocalization::GetPlayerName(pCard->PlayerName));
    return names;
}

void EventPromotionTable::Read(KXTableFile& file) {
    mEventPromotionData = file.Sheet<PacketData::pd_EventPromotion>("EventPromotion");
    mEventPromotionQuestData = file.Sheet<StaticData::sd_EventPromotionQuest>("EventPromotionQuest");
}
