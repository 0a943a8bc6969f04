#pragma once
// One thing that an offer or a step of a track gives, as a tile shows it: a picture and an amount.
#include "Script/Game.h"

namespace PacketData {
struct AProvideItem;
}

struct OfferItem {
    // `id` as the tables write it: the name of a currency, a chest type or a grade, or the number of a card, a uniform,
    // an emoji, a picture or a frame.
    static OfferItem Of(pe_ItemType type, std::string_view id, int64_t count);
    static OfferItem Of(eGoodsType goods, int64_t count) { return Of(pe_ItemType::Goods, NameOf(goods), count); }
    static std::vector<OfferItem> AllOf(const PacketData::AProvideItem& row);
    static std::string CoinOf(eGoodsType currency);  // the small icon beside a price; also of event tokens

    // Names the picture of a whole offer, which shows its three dearest goods: put "Poster." or "Banner." before it.
    static std::string PosterOf(std::vector<OfferItem> goods);

    std::string picture;
    std::string amount;  // "20,000" of a currency, "x3" of chests and cards, the word for its kind of a look
    enum class Worth { Uniform, Card, Chest, Tokens, Gems, Gold, Other } worth = Worth::Other;  // the dearest first
};
