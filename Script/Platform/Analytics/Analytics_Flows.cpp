// Turns the server's answers to claims and purchases into flows of currencies and items.
#include "Script/Platform/Analytics/Analytics.h"

#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Rewards.h"

namespace Platform {

namespace {

using namespace Tcp::Session::Game;
using Results = KXUtil::Results;

constexpr std::string_view BoughtWithGoods = "virtual_currency_purchase", BoughtWithMoney = "in_app_purchase";

// ---- what an answer has granted

// The words that tell where gains came from. An empty one switches that report off.
struct Contexts {
    std::string_view currency = {}, player = {}, profile = {};
};

struct Grant {
    const Record& answer;
    std::string_view id, product;
    Results results;
    Contexts contexts;
};

struct GrantRow {
    const std::type_info& type;
    Results (*read)(const Record& answer);
    Contexts contexts;
    void (*refine)(Grant& grant);  // where the contexts depend on more than the class
};

template<class Class, class Value> Class ClassOf(Value Class::*);

template<auto Member> GrantRow Row(Contexts contexts, void (*refine)(Grant&) = nullptr) {
    using Ack = decltype(ClassOf(Member));
    return {typeid(Ack), [](const Record& answer) { return Results{static_cast<const Ack&>(answer).*Member}; },
            contexts, refine};
}

Results UnlockedAppearance(const Record& request) {
    auto appearance = std::make_shared<pd_AppearanceWithType>();
    appearance->appearance_idn = static_cast<const UserAppearanceUnlock&>(request).appearance_idn;
    auto result = std::make_shared<pd_GetItemResult>();
    result->add_appearance = {appearance};
    return {result};
}

void RefineShopItem(Grant& grant) {
    if (grant.results.front()->chestType != eChestType::None) grant.contexts = {"shop_chest", "card_chest"};
}

void RefineDailyOrWeekly(Grant& grant) {
    const auto* weekly = dynamic_cast<const PurchaseWeeklyShopAck*>(&grant.answer);
    if (PlatformScreens::Now().IsUniformInventoryInFront()) {
        grant.contexts.currency = {};
        grant.contexts.profile = "profile";
    } else if (weekly && weekly->iap_result && weekly->iap_result->is_success) {
        grant.contexts.currency = BoughtWithMoney;
    }
}

void RefinePackage(Grant& grant) {
    const auto* external = TableOf<ShopInfoTable>().Get_ExternalPackage(grant.product);
    if (grant.id.empty()) {
        grant.contexts = {};
    } else if (external && external->PackageType == eShopPackageCondition::LinkedPromotion) {
        grant.contexts = {"generic_linked_promotion_iap", "generic_linked_promotion_iap"};
    }
}

const GrantRow GrantRows[] = {
    Row<&EventModeRewardRequestAck::result>({"winstreak_chest", "winstreak_chest"}),
    Row<&TrophyRewardGetAck::result>({"league_road", "league_road"}),
    Row<&PurchaseDailyShopAck::result>({"free"}),
    Row<&SeasonpassNewRewardGetAck::result>({"season", "season_chest", "season"}),
    Row<&pd_SeasonChangeInfo::chest_info>({"season_end_reward", "season_end_reward"}),
    Row<&OutGameAdsProgressCompleteAck::result>({"video_ad", "video_ad"}),
    Row<&BundlePackageCompleteRewardRequestAck::result>(
        {"iap_four_deal_prize", "iap_four_deal_prize", "iap_four_deal_prize"}),
    Row<&EventPromotionPurchaseChestAck::result>({"event_chest", "event_chest"}),
    Row<&GiftUseAck::result>({"gift"}),
    Row<&LinkedPromotionFreeRewardGetAck::result>({"generic_linked_promotion_free", "generic_linked_promotion_free"}),
    Row<&QuestRewardChestCompleteAck::result>({"mission", "mission_points_chest"}),
    Row<&ClubLeagueRewardConfirmAck::result>({"club_league", "club_league"}),
    Row<&ChanceRewardCompleteAck::result>({"replace_chest", "replace_chest"}),
    Row<&ShopItemPurchaseAck::result>({BoughtWithGoods}, RefineShopItem),
    Row<&PurchaseDailyFreeChestAck::result_chest>({"free", "shop_free"}),
    Row<&PurchaseEventPackageAck::result_chest>({BoughtWithGoods, "special_offer"}),
    Row<&VexorLeagueLobbyAck::result_rewards>({"vexor_league_ranking_reward"}),
    {typeid(UserAppearanceUnlock), UnlockedAppearance, {.profile = "profile"}, nullptr},
    Row<&PurchaseDailyItemAck::result>({BoughtWithGoods, "daily_sale", "shop"}, RefineDailyOrWeekly),
    Row<&PurchaseWeeklyShopAck::result>({BoughtWithGoods, "weekly_sale", "shop"}, RefineDailyOrWeekly),
    Row<&RewardSlotEndAck::result>({"victory_chest", "victory_chest"}),
    Row<&AchievementCompleteAck::result>({.currency = "achievement", .profile = "achievement"}),
    Row<&PurchaseIAPPackageAck::purchased_item>({"in_app_purchase_chest", "in_app_purchase_chest"}, RefinePackage),
    Row<&PurchaseSeasonPassIAPAck::purchased_item>({BoughtWithMoney, "season_chest"}),
    Row<&PurchaseIAPItemAck::purchased_item>({BoughtWithMoney}),
};

template<class E> std::string LowerName(E value) { return Lower(NameOf(value)); }

void ReportCurrency(eGoodsType currency, std::string_view movement, std::string_view context, int64_t amount,
                    std::string_view reference) {
    if (currency != eGoodsType::GEM && currency != eGoodsType::GOLD && currency != eGoodsType::SHARD) return;
    EventArguments arguments{LowerName(currency), movement, context, amount};
    if (!reference.empty()) arguments.emplace_back(reference);
    Analytics::CustomEvent("currency_flow", arguments);
}

void ReportItem(std::string_view context, std::string_view family, int id, int amount) {
    Analytics::CustomEvent("item_flow", context, family, std::to_string(id), amount, "source");
}

void ReportCurrencies(const Grant& grant) {
    OrderedMap<eGoodsType, int64_t> totals;
    for (const auto& result : grant.results)
        for (const auto& goods : result->add_goods)
            if (goods) totals[goods->goods_idn] += goods->goods_value;
    for (const auto& [currency, total] : totals)
        ReportCurrency(currency, "source", grant.contexts.currency, total, grant.id);
}

void ReportPlayers(const Grant& grant) {
    for (const auto& result : grant.results)
        for (const auto& player : result->add_players) {
            if (!player) continue;
            ReportItem(grant.contexts.player, "player", player->player_idn, player->player_exp);
            if (const auto& surplus = player->over_reward; surplus && surplus->goods_idn != eGoodsType::GEM)
                ReportCurrency(surplus->goods_idn, "source", "converted_prize", surplus->goods_value, grant.id);
        }
}

void ReportProfileItems(const Grant& grant) {
    const std::string_view context = grant.contexts.profile;
    for (const auto& result : grant.results) {
        for (const auto& appearance : result->add_appearance) {
            const int id = appearance ? appearance->appearance_idn : 0;
            if (const auto* profile = TableOf<ProfileTable>().Get_ProfileData(id)) {
                ReportItem(context, profile->ProfileType == pe_ItemType::Icon ? "avatar" : "frame", id, 1);
            } else if (TableOf<UniformTable>().Get_UniformInfo(id)) {
                ReportItem(context, "uniform", id, 1);
            }
        }
        for (const int emoji : result->add_emojis) ReportItem(context, "emoji", emoji, 1);
    }
}

// ---- what a purchase has cost

struct Spend {
    std::string itemId = {};
    eGoodsType currency = eGoodsType::None;
    double price = 0;
    std::string productId = {}, productFamily = {};  // empty: no "VirtualCurrencyPurchase"
    std::string reference = {};                      // for the report of what was granted
    std::string_view context = BoughtWithGoods;
    // If an emoji was bought: its id where that is known, else 0. It is reported in place of what was granted.
    std::optional<int> emoji = {};
};

Spend SpendOfDailyItem(const Record& info, const Record* /*price*/) {
    const auto& ack = static_cast<const PurchaseDailyItemAck&>(info);
    if (const auto& card = ack.purchased_item) {
        const std::string id = Format("player{0}_{1}", card->card_idn, card->card_count);
        return {id, card->price_type, static_cast<double>(card->price_value), id, "card"};
    }
    const auto& slot = ack.purchased_emoji_uniform;
    if (!slot) return {};
    const std::string kind = LowerName(slot->item_type);
    Spend spend{kind, slot->price_type, static_cast<double>(slot->price_value), std::to_string(slot->item_idn), kind};
    if (slot->item_type == pe_ItemType::Emoji) spend.emoji = slot->item_idn;
    return spend;
}

Spend SpendOf(const pd_ShopItemInfo& item, std::string family) {
    Spend spend{item.ShopItemID, item.CurrencyType, item.Price, item.ShopItemID, std::move(family)};
    if (item.ShopItemType == pe_ItemType::Emoji) spend.emoji = 0;
    return spend;
}

Spend SpendOfRefreshedItem(const Record& /*info*/, const Record* price) {
    const auto* entry = dynamic_cast<const pd_ShopRefreshWithDetails*>(price);
    if (!entry || !entry->shopItemInfo) return {};
    const pd_ShopItemInfo& item = *entry->shopItemInfo;
    Spend spend = SpendOf(item, item.CurrencyType == eGoodsType::None ? "" : LowerName(item.GiveItemType));
    spend.reference = item.ShopItemID;
    return spend;
}

Spend SpendOfShards(const Record& info, const Record* /*price*/) {
    const auto shards = static_cast<double>(static_cast<const PlayerShardSaveAck&>(info).confirm_add_shard);
    return {.currency = eGoodsType::SHARD, .price = shards, .context = "player_upgrade"};
}

Spend SpendOfAppearance(const Record& info, const Record* price) {
    const pe_ItemType kind = static_cast<const UserAppearanceUnlock&>(info).appearance_type;
    const auto* uniform = dynamic_cast<const StaticData::sd_UniformInfo*>(price);
    const auto* profile = dynamic_cast<const StaticData::sd_Appearance*>(price);
    if (uniform && kind == pe_ItemType::Uniform)
        return {"uniform", uniform->GoodsType, static_cast<double>(uniform->GoodsValue)};
    if (profile && (kind == pe_ItemType::Icon || kind == pe_ItemType::Frame))
        return {kind == pe_ItemType::Icon ? "avatar" : "frame", profile->GoodsType,
                static_cast<double>(profile->GoodsValue)};
    return {.emoji = kind == pe_ItemType::Emoji ? std::optional(0) : std::nullopt};
}

Spend SpendOfShopItem(const Record& /*info*/, const Record* price) {
    const auto* item = dynamic_cast<const pd_ShopItemInfo*>(price);
    return item ? SpendOf(*item, item->ShopItemType == pe_ItemType::Goods ? "gold" : "chest") : Spend();
}

Spend SpendOfPackage(const Record& /*info*/, const Record* price) {
    const auto* package = dynamic_cast<const StaticData::sd_ShopInfoPackageData*>(price);
    if (!package) return {};
    return {package->PackageID, package->CurrencyType, package->Price, package->PackageID, "chest", package->PackageID};
}

struct SpendRow {
    const std::type_info& type;
    Spend (*read)(const Record& info, const Record* price);
};

const SpendRow SpendRows[] = {
    {typeid(PurchaseDailyItemAck), SpendOfDailyItem},      {typeid(PurchaseDailyShopAck), SpendOfRefreshedItem},
    {typeid(PurchaseWeeklyShopAck), SpendOfRefreshedItem}, {typeid(PlayerShardSaveAck), SpendOfShards},
    {typeid(UserAppearanceUnlock), SpendOfAppearance},     {typeid(ShopItemPurchaseAck), SpendOfShopItem},
    {typeid(PurchaseEventPackageAck), SpendOfPackage},
};

template<class Row, size_t Count> const Row* RowOf(const Row (&rows)[Count], const Record* record) {
    for (const Row& row : rows)
        if (record && row.type == typeid(*record)) return &row;
    return nullptr;
}

}  // namespace

void Analytics::CustomEvent_Result(const Record* data, std::string_view id, std::string_view product) {
    const GrantRow* row = RowOf(GrantRows, data);
    if (!row) return;
    Grant grant{*data, id, product.empty() ? id : product, row->read(*data), row->contexts};
    std::erase(grant.results, nullptr);
    if (grant.results.empty()) return;
    if (row->refine) row->refine(grant);
    if (!grant.contexts.currency.empty()) ReportCurrencies(grant);
    if (!grant.contexts.player.empty()) ReportPlayers(grant);
    if (!grant.contexts.profile.empty()) ReportProfileItems(grant);
}

void Analytics::CustomEvent_BuyItem(const Record* info, const Record* price) {
    Log("CustomEvent_BuyItem");
    const SpendRow* row = RowOf(SpendRows, info);
    const Spend spend = row ? row->read(*info, price) : Spend();
    ReportCurrency(spend.currency, "sink", spend.context, static_cast<int64_t>(spend.price), spend.itemId);
    if (!spend.productFamily.empty())
        CustomEvent("VirtualCurrencyPurchase", spend.productId, LowerName(spend.currency), spend.price,
                    spend.productFamily);
    spend.emoji ? ReportItem("shop", "emoji", *spend.emoji, 1) : CustomEvent_Result(info, spend.reference);
}

}  // namespace Platform
