#include "Script/UI/Shop/PackageTexts.h"

#include "Script/Data/Texts/Extensions.h"

namespace {

constexpr int HighestEventLevel = 3;

constexpr std::pair<eShopPackageCondition, eString> OccasionTexts[] = {
    {eShopPackageCondition::FirstGrandSlam, eString::Package_Chance_Title},
    {eShopPackageCondition::FirstTripplePlay, eString::Package_Chance_Title},
    {eShopPackageCondition::LosingStreak3, eString::Package_Chance_LosingStreakDesc},
    {eShopPackageCondition::UpperLeague, eString::Package_NewCard_Unlock_Desc3},
    {eShopPackageCondition::DateTime, eString::Package_Shop_BF_Info_Desc2}};

int EventLevelOf(std::string_view packageID) {  // its first number; 0 without one
    constexpr std::string_view Digits = "0123456789";
    packageID.remove_prefix(std::min(packageID.find_first_of(Digits), packageID.size()));
    return static_cast<int>(ReadInt(packageID.substr(0, packageID.find_first_not_of(Digits))).value_or(0));
}

std::string Joined(std::string_view first, std::string_view second) { return Format("{0} · {1}", first, second); }

void DescribePlayer(PackageTexts& texts, const StaticData::sd_ShopInfoPackageData& row, std::string_view player) {
    using enum eShopPackageCondition;
    const int level = EventLevelOf(row.PackageID);
    const bool hasLevel = level >= 1 && level <= HighestEventLevel;
    if (hasLevel && (row.Condition == EventPack || row.Condition == ResaleEventPack))
        texts.value = level == 1 ? "x4" : "x3";

    if (row.Condition == Unlock) {
        texts.title = Extensions::Format(eString::Package_NewCard_UnlockTitle, player);
        texts.lead = Extensions::Get(eString::Package_NewCard_Unlock_Desc1);
        texts.detail = Joined(player, Extensions::Get(eString::Package_NewCard_Unlock_Desc3));
    } else if (row.Condition == EventPack) {
        const auto line = [level](int number) {
            return KFSLocalization::Get(Format("Package_NewCard_EventLv{0}_Desc{1}", level, number));
        };
        texts.title = Extensions::Format(eString::Package_NewCard_EventTitle, player);
        if (!hasLevel) return;
        texts.lead = Format(line(1), player);
        texts.detail = Joined(line(2), line(3));
    } else {
        texts.title = Extensions::Get(eString::Package_ReCard_Title);
        if (row.Condition == ResaleEventPack && !hasLevel) return;
        const int textLevel = row.Condition == ResaleEventPack ? level + 1 : 1;
        texts.lead = KFSLocalization::Get(Format("Package_ReCard_EventLv{0}_Desc1", textLevel));
        texts.detail = player;
    }
}

}  // namespace

bool PackageTexts::FeaturesPlayer(eShopPackageCondition condition) {
    using enum eShopPackageCondition;
    return condition == Unlock || condition == EventPack || condition == ResaleEventPack ||
           condition == ResaleUnlockPack;
}

PackageTexts PackageTexts::Of(const StaticData::sd_ShopInfoPackageData& row, std::string_view playerName) {
    using enum eShopPackageCondition;
    PackageTexts texts;
    texts.title = KFSLocalization::Get(row.PackageID);
    if (FeaturesPlayer(row.Condition) && !playerName.empty()) DescribePlayer(texts, row, playerName);
    if (row.Condition == UserLevel)
        texts.detail = Format("{0} {1}", Extensions::Get(eString::Common_Player_Level), row.ConditionValue);
    if (row.Condition == League) texts.detail = Extensions::Format(eString::Common_League, row.ConditionValue);
    for (const auto& [condition, text] : OccasionTexts)
        if (row.Condition == condition) texts.detail = Extensions::Get(text);
    return texts;
}
