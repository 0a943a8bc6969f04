#pragma once
// Rewards as tables name them (Item), and as they are once all chests and random cards have been drawn (Loot).
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Records/Account.h"
#include "Script/Records/ProvideItem.h"
#include "server/Basics.h"

namespace Server {

struct Item {
    // `id` is a number, or a name: of a currency or token, of a chest type (that chest of the player's league), or of a
    // card grade (one drawn card).
    Item(pe_ItemType itemType, std::string itemId, int64_t amount)
        : type(itemType), id(std::move(itemId)), count(amount) {}
    Item(pe_ItemType itemType, int32_t idn, int64_t amount = 1) : Item(itemType, std::to_string(idn), amount) {}
    Item(eGoodsType goods, int64_t amount) : Item(pe_ItemType::Goods, NameOf(goods), amount) {}
    explicit Item(eChestType chest) : Item(pe_ItemType::Chest, NameOf(chest), 1) {}
    static Item ChestFeaturing(int32_t chestIdn, int32_t card);

    bool IsChest() const { return type == pe_ItemType::Chest || type == pe_ItemType::SeasonPassBonusOne; }

    pe_ItemType type;
    std::string id;
    int64_t count;
    int32_t featuredCard = 0;  // a chest gives this card by its PlayerCount, in place of its PlayerList
    eChanceBuyType source = eChanceBuyType::Iap;  // how a chance chest was obtained
};
using Items = std::vector<Item>;

Items ItemsOf(const AProvideItem& row, eChanceBuyType source = eChanceBuyType::Iap);

struct Loot {
    struct Look {
        pe_ItemType type;
        int32_t idn;
    };
    struct Undrawn {
        const StaticData::sd_RewardChest* chest;
        eChanceBuyType source;
    };

    void Add(const Item& item, int league);  // draws what is random in it
    void AddChest(const StaticData::sd_RewardChest& chest, int league, int32_t featuredCard = 0);

    OrderedMap<eGoodsType, int64_t> goods;  // event tokens too
    OrderedMap<int32_t, int32_t> cards;     // copies by card
    std::vector<Look> looks;
    pe_ItemType passTicket = pe_ItemType::None;
    std::vector<const StaticData::sd_RewardChest*> chests;  // those drawn into the above
    std::vector<Undrawn> chanceChests;                      // not drawn yet: the player may swap their cards
};

pd_Goods Goods(eGoodsType type, int64_t amount);
eChestType ChestTypeOf(const StaticData::sd_RewardChest& chest);
bool IsChanceChest(eChestType type);
const StaticData::sd_PlayerCard& CardRow(int32_t idn);  // throws for an unknown card
// The cards of a grade that a league has unlocked or, when it has none yet, those of the first league that has.
std::vector<int> CardPool(eCardGrade grade, int league);
// Of a uniform, picture, frame or emoji; none when there is no look of that kind and id.
std::optional<pd_Goods> PriceOfLook(pe_ItemType type, int32_t idn);

}  // namespace Server
