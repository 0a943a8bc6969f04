#include "Script/UI/Shop/OfferItem.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Records/ProvideItem.h"

namespace {

std::string HeapOf(eGoodsType goods, int64_t count) {
    if (goods == eGoodsType::GEM || goods == eGoodsType::GOLD)
        return KXUtil::Get_GoodsSpriteName(goods, static_cast<int>(count));
    return goods == eGoodsType::SHARD ? KXUtil::Get_GoodsSpriteName(goods) : OfferItem::CoinOf(goods);
}

eCardGrade GradeOf(std::string_view id) {  // of a card's number, or the name of a grade
    const auto number = static_cast<int>(ReadInt(id).value_or(0));
    const auto* card = number != 0 ? TableOf<PlayerCardTable>().Get_BasePlayerCardData(number) : nullptr;
    return card ? card->CardGrade : ValueOf<eCardGrade>(id).value_or(eCardGrade::Legendary);
}

OfferItem::Worth WorthOf(eGoodsType goods) {
    switch (goods) {
    case eGoodsType::EVENT_TOKEN_COMMON:
    case eGoodsType::EVENT_TOKEN_RARE: return OfferItem::Worth::Tokens;
    case eGoodsType::GEM: return OfferItem::Worth::Gems;
    case eGoodsType::GOLD: return OfferItem::Worth::Gold;
    default: return OfferItem::Worth::Other;
    }
}

}  // namespace

OfferItem OfferItem::Of(pe_ItemType type, std::string_view id, int64_t count) {
    const int number = static_cast<int>(ReadInt(id).value_or(0));
    const std::string times = Format("x{0:n0}", count);
    switch (type) {
    case pe_ItemType::Goods:
    case pe_ItemType::EventPromotion: {
        const auto goods = KXUtil::StringToEnum<eGoodsType>(id);
        return {HeapOf(goods, count), Format("{0:n0}", count), WorthOf(goods)};
    }
    case pe_ItemType::Chest: return {KXUtil::GetSpriteName(type, id, 1), times, Worth::Chest};
    case pe_ItemType::Player: return {KXUtil::Get_PlayerCardSpriteName(GradeOf(id)), times, Worth::Card};
    case pe_ItemType::Uniform:
        return {KXUtil::GetSpriteName(type, id, 1), Extensions::Get(eString::Package_Uniform_UnifromBody),
                Worth::Uniform};
    case pe_ItemType::Emoji: {
        const auto* emoji = TableOf<EmojiTable>().Get_EmojiInfo(number);
        return {emoji ? emoji->EmojiResourceName : "None", Extensions::Get(eString::Package_Uniform_EmojiBody)};
    }
    case pe_ItemType::Icon:
    case pe_ItemType::Frame: {
        const auto* look = TableOf<ProfileTable>().Get_ProfileData(number);
        return {look ? look->ProfileName : "None", times};
    }
    default: return {"Trunk.Pass", times};
    }
}

std::string OfferItem::PosterOf(std::vector<OfferItem> goods) {
    if (goods.empty()) return "Bare.Sunset";
    std::ranges::stable_sort(goods, {}, &OfferItem::worth);
    if (goods.size() == 1) goods.push_back({"Fewer." + goods[0].picture, {}});
    return Format("Offer.{0}+{1}+{2}", goods[0].picture, goods[1].picture, goods[goods.size() > 2 ? 2 : 1].picture);
}

std::vector<OfferItem> OfferItem::AllOf(const PacketData::AProvideItem& row) {
    std::vector<OfferItem> items;
    for (const auto& group : row.ProvideItems)
        for (size_t i = 0; i < std::min(group->itemIDNs.size(), group->itemCounts.size()); ++i)
            items.push_back(Of(group->itemType, group->itemIDNs[i], group->itemCounts[i]));
    return items;
}

std::string OfferItem::CoinOf(eGoodsType currency) {
    if (currency == eGoodsType::EVENT_TOKEN_COMMON || currency == eGoodsType::EVENT_TOKEN_RARE)
        return KXUtil::Get_PromotionBaseSpriteName(currency == eGoodsType::EVENT_TOKEN_COMMON);
    return KXUtil::Get_MoneySpriteName(currency);
}
