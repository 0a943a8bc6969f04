#include "server/Economy/Offers.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Events.h"
#include "server/Economy/Payments.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using Package = StaticData::sd_ShopInfoPackageData;
using StaticData::sd_PromotionPlayer;

constexpr int ResalePackageOffset = 10;  // from the id of a promotion's package to that of its resale
constexpr int LossesForComeback = 3;

const Package& PackageRow(int32_t idn) { return *Table<ShopInfoTable>().Get_PackageData(idn); }

int32_t FirstCardOf(const sd_PromotionPlayer& promotion) {
    return KXUtil::Get_StringtoList(promotion.PlayersIDN).at(0);
}

// ---- when packages open

// One occasion on which a package is offered.
struct Opening {
    DateTime occasion;  // a package opens only for an occasion later than its last one
    DateTime endsAt;
    int32_t featured = 0, promotionIdn = 0;  // parameter_1 and parameter_2
};

// A running promotion of a card, or its resale.
struct CardPromotion {
    DateTime startsAt, endsAt;
    int32_t card, idn, packageIdn;
};

template<class Row> DateTime EndOf(const Row& row) {
    return row.PromotionStartAt + TimeSpan::Hours(row.PackageItemShow);
}

std::optional<CardPromotion> RunningPromotion(const Call& call) {
    for (const auto& [idn, row] : Table<PromotionTable>().PromotionPlayer())
        if (call.IsRunning(row.PromotionStartAt, EndOf(row)))
            return CardPromotion{row.PromotionStartAt, EndOf(row), FirstCardOf(row), idn, row.PackageIDN};
    return std::nullopt;
}

std::optional<CardPromotion> RunningResale(const Call& call) {
    for (const auto& [idn, row] : Table<PromotionTable>().m_ResalePlayerData) {
        if (!call.IsRunning(row.PromotionStartAt, EndOf(row))) continue;
        const sd_PromotionPlayer& first = *Table<PromotionTable>().PromotionPlayer().Find(row.PlayerPromotionIDN);
        return CardPromotion{row.PromotionStartAt, EndOf(row), FirstCardOf(first), idn,
                             first.PackageIDN + ResalePackageOffset};
    }
    return std::nullopt;
}

DateTime LastOccasion(const DatedPackageRow& row, DateTime time) {
    if (row.Weekday != 0) return time.Date() - TimeSpan::Days((time.DayOfWeek() - row.Weekday + 7) % 7);
    const DateTime thisYear = DateTime::Of(time.Year(), row.Month, row.Day);
    return thisYear <= time ? thisYear : DateTime::Of(time.Year() - 1, row.Month, row.Day);
}

// Works out, for one moment and one account, which packages have an occasion.
class Occasions {
public:
    explicit Occasions(const Call& call)
        : m_call(call), m_promotion(RunningPromotion(call)), m_resale(RunningResale(call)),
          m_league(call.account.HighestLeague()) {}

    std::optional<Opening> For(const Package& package) const {
        using enum eShopPackageCondition;
        const Account& account = m_call.account;
        const auto& counts = account.achievements.counts;
        switch (package.Condition) {
        case League:
        case UpperLeague: return FirstTime(package, m_league >= package.ConditionValue);
        case UserLevel: return FirstTime(package, account.user.UserLevel >= package.ConditionValue);
        case FirstGrandSlam: return FirstTime(package, counts.Has(eAchievementCondition::GrandHomeRuns));
        case FirstTripplePlay: return FirstTime(package, counts.Has(eAchievementCondition::TriplePlay));
        case LosingStreak3: return FirstTime(package, account.losingStreak >= LossesForComeback);
        case EventPack: return With(package, m_promotion);
        case ResaleEventPack: return With(package, m_resale);
        case Unlock: return CardFoundDuring(package, m_promotion);
        case ResaleUnlockPack: return CardFoundDuring(package, m_resale);
        case PromotionUniform: return WithUniformPromotion();
        case EventPromotion: return WithEvent();
        case DateTime: return OnItsDate(package);
        default: return std::nullopt;
        }
    }

private:
    static TimeSpan Lifetime(const Package& package) { return TimeSpan::Hours(package.ActivationTime); }

    // Always the same occasion, so that the package opens only once.
    std::optional<Opening> FirstTime(const Package& package, bool happened) const {
        if (!happened) return std::nullopt;
        return Opening{m_call.account.joinedAt, m_call.now + Lifetime(package)};
    }
    static std::optional<Opening> With(const Package& package, const std::optional<CardPromotion>& promotion) {
        if (!promotion || promotion->packageIdn != package.PackageIDN) return std::nullopt;
        return Opening{promotion->startsAt, promotion->endsAt, promotion->card, promotion->idn};
    }
    std::optional<Opening> CardFoundDuring(const Package& package,
                                           const std::optional<CardPromotion>& promotion) const {
        const OwnedCard* card = promotion ? m_call.account.Card(promotion->card) : nullptr;
        if (!card || card->foundAt < promotion->startsAt) return std::nullopt;
        return Opening{promotion->startsAt, card->foundAt + Lifetime(package), card->idn, promotion->idn};
    }
    std::optional<Opening> WithUniformPromotion() const {
        for (const StaticData::sd_PromotionUniform& row : Table<PromotionTable>().m_PromotionUniformData)
            if (m_call.IsRunning(row.PromotionStartAt, EndOf(row)))
                return Opening{row.PromotionStartAt, EndOf(row), row.UniformIDN};
        return std::nullopt;
    }
    std::optional<Opening> WithEvent() const {
        const pd_EventPromotion* event = RunningEvent(m_call);
        if (!event) return std::nullopt;
        return Opening{event->BannerStartAt, event->BannerEndAt, event->EventIDN};
    }
    std::optional<Opening> OnItsDate(const Package& package) const {
        const auto* row = FindRow(RuleSheets().datedPackages, &DatedPackageRow::PackageIDN, package.PackageIDN);
        if (!row) return std::nullopt;
        const DateTime start = LastOccasion(*row, m_call.Horizon());
        return Opening{start, start + Lifetime(package)};
    }

    const Call& m_call;
    const std::optional<CardPromotion> m_promotion, m_resale;
    const int m_league;
};

// Notes the opening as offered. False when it is over or was offered before.
bool TakeOpening(Call& call, int32_t packageIdn, const Opening& opening) {
    auto& lastOpening = call.account.offers.lastOpening;
    if (call.IsDue(opening.endsAt) || opening.occasion <= lastOpening.Get(packageIdn)) return false;
    lastOpening.Set(packageIdn, opening.occasion);
    return true;
}

void OpenPackages(Call& call) {
    const Occasions occasions(call);
    for (const auto& [idn, package] : Table<ShopInfoTable>().Get_PackageDictionary()) {
        const auto opening = package.Active ? occasions.For(package) : std::nullopt;
        if (!opening || !TakeOpening(call, idn, *opening)) continue;
        pd_ShopPackageItemInfo& offer = call.account.offers.packages.emplace_back();
        offer.package_idn = idn;
        offer.disabled_at = opening->endsAt;
        offer.parameter_1 = opening->featured;
        offer.parameter_2 = opening->promotionIdn;
        call.news.packageOpened = true;
    }
}

// What the account lacks of an event package's row. Nothing when too few emojis are left to fill it.
std::vector<int32_t> DrawEventPackage(const Account& account, const EventPackageRow& row) {
    if (row.PackageType == ePackageType::Uniform)
        return account.Owns(pe_ItemType::Uniform, row.UniformIDN) ? std::vector<int32_t>()
                                                                  : std::vector{row.UniformIDN};
    std::vector<int32_t> pool, drawn;
    for (const auto& [idn, emoji] : Table<EmojiTable>().Data())
        if (emoji->EmojiType == eEmojiType::Limited && !account.Owns(pe_ItemType::Emoji, idn)) pool.push_back(idn);
    while (std::ssize(pool) + std::ssize(drawn) >= row.Emojis && std::ssize(drawn) < row.Emojis)
        drawn.push_back(TakeRandom(pool));
    return drawn;
}

void OpenEventPackage(Call& call) {
    const DateTime today = call.Horizon();
    const DateTime start = DateTime::Of(today.Year(), today.Month(), Rules().EventPackageFirstDay);
    const Opening opening{start, start + TimeSpan::Days(Rules().EventPackageDays)};
    const auto& rows = *RuleSheets().eventPackages;
    const EventPackageRow& row = rows[static_cast<size_t>(today.Year() * 12 + today.Month()) % rows.size()];
    if (!call.IsDue(start) || !TakeOpening(call, row.PackageIDN, opening)) return;
    pd_EventPackage offer;
    offer.package_idn = row.PackageIDN;
    offer.package_type = row.PackageType;
    offer.item_id = DrawEventPackage(call.account, row);
    offer.price_type = eGoodsType::GEM;
    offer.price_value = row.Gems;
    offer.disabled_at = opening.endsAt;
    if (!offer.item_id.empty()) call.account.offers.event = offer;
}

// ---- selling

// A row's cards and uniform stand for the offer's featured one.
Items ContentOf(const pd_ShopPackageItemInfo& offer) {
    const Package& row = PackageRow(offer.package_idn);
    Items items;
    for (const auto& [type, entries] : row.Items()) {
        if (type == pe_ItemType::Player && offer.parameter_1 != 0) {
            const size_t count = FeaturedCountIndex(entries.Size(), CardRow(offer.parameter_1).CardGrade);
            items.emplace_back(type, offer.parameter_1, entries.At(count).second);
        } else if (type == pe_ItemType::Uniform && row.Condition == eShopPackageCondition::PromotionUniform) {
            items.emplace_back(type, offer.parameter_1);
        } else {
            for (const auto& [id, count] : entries) items.emplace_back(type, id, count);
        }
    }
    return items;
}

pd_ShopPackageItemInfo* RunningOffer(Call& call, int32_t packageIdn) {
    for (pd_ShopPackageItemInfo& offer : call.account.offers.packages)
        if (offer.package_idn == packageIdn && !offer.is_purchased && !call.IsDue(offer.disabled_at)) return &offer;
    return nullptr;
}

void PayPrice(Call& call, const Package& row) {
    if (row.CurrencyType == eGoodsType::CASH) throw Stale();
    call.Pay(row.CurrencyType, static_cast<int64_t>(row.Price));
}

TimeSpan CharacterRest() { return TimeSpan::Hours(GameConfig::CharacterPackageCooldown()); }

Items SellShopPackage(Call& call, int32_t packageIdn) {
    pd_ShopPackageItemInfo* offer = RunningOffer(call, packageIdn);
    if (!offer) throw Stale();
    PayPrice(call, PackageRow(packageIdn));
    offer->is_purchased = true;
    return ContentOf(*offer);
}

Items SellCharacterPackage(Call& call, int32_t packageIdn) {
    const auto offer = std::exchange(call.account.offers.character, std::nullopt);
    if (!offer || offer->package_idn != packageIdn) throw Stale();
    PayPrice(call, PackageRow(packageIdn));
    call.account.offers.nextCharacterAt = call.now + CharacterRest();
    return {Item::ChestFeaturing(offer->chest_idn, offer->player_idn)};
}

Items SellEventPackage(Call& call, int32_t packageIdn, ePackageType type) {
    const auto offer = std::exchange(call.account.offers.event, std::nullopt);
    if (!offer || offer->package_idn != packageIdn || offer->package_type != type) throw Stale();
    call.Pay(offer->price_type, offer->price_value);
    Items items;
    for (int32_t idn : offer->item_id)
        items.emplace_back(type == ePackageType::Emoji ? pe_ItemType::Emoji : pe_ItemType::Uniform, idn);
    return items;
}

PurchaseEventPackageAck Handle(Call& call, const PurchaseEventPackage& request) {
    const ePackageType type = request.package_type;
    PurchaseEventPackageAck ack;
    ack.result_chest =
        call.GrantMerged(type == ePackageType::Goods       ? SellShopPackage(call, request.package_idn)
                         : type == ePackageType::Character ? SellCharacterPackage(call, request.package_idn)
                                                           : SellEventPackage(call, request.package_idn, type));
    return ack;
}

PurchasePackageitemCheckAck Handle(Call& call, const PurchasePackageitemCheck& request) {
    PurchasePackageitemCheckAck ack;
    ack.result = RunningOffer(call, request.item_idn) ? 0 : 1;
    return ack;
}

}  // namespace

void AdvanceOffers(Call& call) {
    OfferState& offers = call.account.offers;
    std::erase_if(offers.packages, [&](const auto& offer) { return !HonoursPayment(call, offer.disabled_at); });
    std::erase_if(offers.custom, [&](const CustomPackage& package) { return !HonoursPayment(call, package.endsAt); });
    if (offers.character && call.IsDue(offers.character->disabled_at)) offers.character.reset();
    if (offers.event && call.IsDue(offers.event->disabled_at)) offers.event.reset();
    if (call.account.IsNewUser()) return;
    OpenPackages(call);
    OpenEventPackage(call);
}

void OfferCharacterPackage(Call& call) {
    OfferState& offers = call.account.offers;
    if (call.account.IsNewUser() || !call.IsDue(offers.nextCharacterAt)) return;
    std::vector<CharacterPackageRow> rows = *RuleSheets().characterPackages;
    std::stable_sort(rows.begin(), rows.end(), [&](const auto& a, const auto& b) {  // the longest unoffered first
        return offers.lastOpening.Get(a.PackageIDN) < offers.lastOpening.Get(b.PackageIDN);
    });
    for (const CharacterPackageRow& row : rows) {
        const Package& package = PackageRow(row.PackageIDN);
        std::vector<int32_t> cards;
        for (const OwnedCard& card : call.account.cards)
            if (static_cast<int>(CardRow(card.idn).CardGrade) == package.ConditionValue && card.level < ShardLevel)
                cards.push_back(card.idn);
        if (cards.empty()) continue;
        pd_CharacterPackageInfo& offer = offers.character.emplace();
        offer.package_idn = row.PackageIDN;
        offer.chest_idn = row.ChestIDN;
        offer.player_idn = TakeRandom(cards);
        offer.disabled_at = call.now + TimeSpan::Hours(package.ActivationTime);
        offers.lastOpening.Set(row.PackageIDN, call.now);
        offers.nextCharacterAt = offer.disabled_at + CharacterRest();
        return;
    }
}

std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> PackagesOnOffer(const Call& call) {
    auto offers = SharedList(call.account.offers.packages);
    std::erase_if(offers, [&](const auto& offer) { return offer->is_purchased || call.IsDue(offer->disabled_at); });
    return offers;
}

std::vector<std::shared_ptr<pd_ResalePromotion>> RunningResales(const Call& call) {
    const auto resale = RunningResale(call);
    if (!resale || call.account.IsNewUser()) return {};
    pd_ResalePromotion info;
    info.resale_promotion_idn = resale->idn;
    info.resale_promotion_end_at = resale->endsAt;
    return {Shared(info)};
}

FeaturedCards FeaturedCardsOf(const Call& call) {
    const auto& rows = Table<PromotionTable>().PromotionPlayer();
    const auto next =
        std::find_if(rows.begin(), rows.end(), [&](const auto& entry) { return !call.IsDue(EndOf(entry.second)); });
    FeaturedCards featured;
    if (next == rows.end()) return featured;
    const sd_PromotionPlayer& row = next->second;
    pd_PlayerLevelBoosting& boost = featured.levelBoosts.emplace_back();
    boost.player_idn = FirstCardOf(row);
    boost.started_at = row.PromotionStartAt;
    boost.boosting_day = TimeSpan::Hours(row.PackageItemShow).Days();
    if (call.account.IsNewUser() || !call.IsDue(row.PromotionStartAt - TimeSpan::Days(row.BannerShowDay)))
        return featured;

    featured.promotionIdn = row.PromotionIDN;
    featured.state = call.IsDue(row.PromotionStartAt) ? ePromotionState::FullPromotion : ePromotionState::OnlyBanner;
    featured.startsAt = row.PromotionStartAt;
    featured.endsAt = EndOf(row);
    for (int idn : KXUtil::Get_StringtoList(row.PlayersIDN)) {
        pd_NewPlayerCard& card = featured.newCards.emplace_back();
        card.player_idn = idn;
        card.started_at = row.PromotionStartAt;
    }
    return featured;
}

std::optional<Results> DeliverPackage(Call& call, int32_t packageIdn) {
    // The package holds an event's tokens, which end with the event.
    if (PackageRow(packageIdn).Condition == eShopPackageCondition::EventPromotion && !RunningEvent(call))
        return std::nullopt;
    pd_ShopPackageItemInfo* newest = nullptr;
    for (pd_ShopPackageItemInfo& offer : call.account.offers.packages)
        if (offer.package_idn == packageIdn && !offer.is_purchased) newest = &offer;
    if (!newest) return std::nullopt;
    newest->is_purchased = true;
    return call.Grant(ContentOf(*newest));
}

void AddOfferHandlers(HandlerTable& table) {
    table.Add<PurchaseEventPackage>(Handle);
    table.Add<PurchasePackageitemCheck>(Handle);
}

}  // namespace Server
