#include "server/Economy/Loot.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Framework/KXUtil.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using StaticData::sd_RewardChest;

constexpr eCardGrade Grades[] = {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary};

bool Roll(int chance) { return Dice().Below(sd_RewardChest::Certain) < chance; }

int32_t NumberOf(const Item& item) { return static_cast<int32_t>(ReadInt(item.id).value()); }

template<class E> E MemberOf(const Item& item) {
    return ReadInt(item.id) ? static_cast<E>(NumberOf(item)) : ValueOf<E>(item.id).value();
}

const sd_RewardChest& ChestOf(const Item& item, int league) {
    RewardBoxTable& chests = Table<RewardBoxTable>();
    return ReadInt(item.id) ? chests.Get_RewardBoxInfo(NumberOf(item))
                            : chests.Get_RewardBoxInfo(MemberOf<eChestType>(item), league);
}

// Splits the copies among different cards. Each share but the last lies between half and one and a half of an even one.
void DrawCards(Loot& loot, eCardGrade grade, int copies, int league) {
    std::vector<int> pool = CardPool(grade, league);
    const int most = Rules().CardsPerGrade.at(static_cast<size_t>(grade) - 1);
    for (int cards = std::min({most, copies, static_cast<int>(pool.size())}); cards > 0; --cards) {
        const int even = copies / cards;
        const int share = cards == 1 ? copies : Dice().Between(even - even / 2, even + even / 2);
        loot.cards[TakeRandom(pool)] += share;
        copies -= share;
    }
}

template<class Row> std::optional<pd_Goods> PriceOf(const Row* row) {
    return row ? std::optional(Goods(row->GoodsType, row->GoodsValue)) : std::nullopt;
}

}  // namespace

Item Item::ChestFeaturing(int32_t chestIdn, int32_t card) {
    Item chest(pe_ItemType::Chest, chestIdn);
    chest.featuredCard = card;
    return chest;
}

Items ItemsOf(const AProvideItem& row, eChanceBuyType source) {
    Items items;
    for (const auto& item : row.Create_pd_ProvideItemList())
        items.emplace_back(item->itemType, item->itemIDN, ReadInt(item->itemCount).value()).source = source;
    return items;
}

void Loot::Add(const Item& item, int league) {
    using enum pe_ItemType;
    switch (item.type) {
    case Goods:
    case EventPromotion: goods[MemberOf<eGoodsType>(item)] += item.count; return;
    case Chest:
    case SeasonPassBonusOne:
        for (int64_t i = 0; i < item.count; ++i) {
            const sd_RewardChest& chest = ChestOf(item, league);
            if (IsChanceChest(ChestTypeOf(chest))) chanceChests.push_back({&chest, item.source});
            else AddChest(chest, league, item.featuredCard);
        }
        return;
    case Player: {
        std::vector<int> pool =
            ReadInt(item.id) ? std::vector{NumberOf(item)} : CardPool(MemberOf<eCardGrade>(item), league);
        cards[TakeRandom(pool)] += static_cast<int32_t>(item.count);
        return;
    }
    case Uniform:
    case Icon:
    case Frame:
    case Emoji: looks.push_back({item.type, NumberOf(item)}); return;
    case GoldPassTicket:
    case PlatinumPassTicket: passTicket = item.type; return;
    default: throw std::invalid_argument(Format("An item of the kind {0} can't be granted", item.type));
    }
}

void Loot::AddChest(const sd_RewardChest& chest, int league, int32_t featuredCard) {
    chests.push_back(&chest);
    if (chest.GoldMax > 0) goods[eGoodsType::GOLD] += Dice().Between(chest.GoldMin, chest.GoldMax);
    if (Roll(chest.DiaPer)) goods[eGoodsType::GEM] += Dice().Between(chest.DiaMin, chest.DiaMax);

    for (int card : featuredCard ? std::vector{featuredCard} : KXUtil::Get_StringtoList(chest.PlayerList))
        if (const int copies = chest.GetCardCount_FixedPlayer(CardRow(card).CardGrade); copies > 0)
            cards[card] += copies;
    if (chest.FixedReward) return;

    const int poolLeague = chest.ConditionLeague > 0 ? chest.ConditionLeague : league;
    for (eCardGrade grade : Grades)
        if (Roll(chest.GetRate(grade))) DrawCards(*this, grade, chest.GetAcquireCardCount(grade, false), poolLeague);
}

pd_Goods Goods(eGoodsType type, int64_t amount) {
    pd_Goods goods;
    goods.goods_idn = type;
    goods.goods_value = amount;
    return goods;
}

eChestType ChestTypeOf(const sd_RewardChest& chest) { return ValueOf<eChestType>(chest.ChestType).value(); }

bool IsChanceChest(eChestType type) {
    return type >= eChestType::ChanceChest_Wood && type <= eChestType::ChanceChest_Legendary;
}

const StaticData::sd_PlayerCard& CardRow(int32_t idn) {
    const auto* row = Table<PlayerCardTable>().m_Data->Find(idn);
    if (!row) throw std::out_of_range(Format("There is no card {0}", idn));
    return *row;
}

std::vector<int> CardPool(eCardGrade grade, int league) {
    for (int from = league; Table<LeagueInfoTable>().Get_LeagueByIDN(from); ++from)
        if (auto pool = Table<PlayerCardTable>().Get_CardListByLeague(from, {}).Get(grade); !pool.empty()) return pool;
    throw std::out_of_range(Format("No league from {0} on has a card of the grade {1}", league, grade));
}

std::optional<pd_Goods> PriceOfLook(pe_ItemType type, int32_t idn) {
    if (type == pe_ItemType::Uniform)
        return PriceOf(FindRow(Table<UniformTable>().m_Data, &StaticData::sd_UniformInfo::UniformIDN, idn));
    if (type == pe_ItemType::Emoji)
        return PriceOf(FindRow(Table<EmojiTable>().mData, &StaticData::sd_EmojiData::EmojiIDN, idn));
    const auto* row = Table<ProfileTable>().Get_ProfileData(idn);
    return PriceOf(row && row->ProfileType == type ? row : nullptr);
}

}  // namespace Server
