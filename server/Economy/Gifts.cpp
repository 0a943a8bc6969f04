#include "server/Economy/Gifts.h"

#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/GameConfig.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

int64_t Send(Call& call, const std::string& name, const Item& item) {
    pd_GiftInfo& gift = call.account.gifts.emplace_back();
    gift.gift_seq = call.NextSeq();
    gift.title = name;
    gift.item_type = item.type;
    gift.item_idn = item.id;
    gift.item_value = static_cast<int32_t>(item.count);
    gift.created_at = call.now;
    return gift.gift_seq;
}

// The gift box reads an item's id as a number, so a random card is drawn here. None for an item that can't be a gift.
std::optional<int32_t> NumericId(const Item& item, int league) {
    using enum eGoodsType;
    Loot drawn;
    try {
        drawn.Add(item, league);
        for (const auto& [card, copies] : drawn.cards) CardRow(card);
    } catch (const std::exception&) {
        return std::nullopt;
    }

    switch (item.type) {
    case pe_ItemType::Goods: {
        const eGoodsType goods = drawn.goods.At(0).first;
        return goods == GEM || goods == GOLD || goods == SHARD ? std::optional(static_cast<int32_t>(goods))
                                                               : std::nullopt;
    }
    case pe_ItemType::Chest: return (drawn.chests.empty() ? drawn.chanceChests.at(0).chest : drawn.chests[0])->ChestIDN;
    case pe_ItemType::Player: return drawn.cards.At(0).first;
    case pe_ItemType::GoldPassTicket:
    case pe_ItemType::PlatinumPassTicket: return 0;
    default: return std::nullopt;
    }
}

GiftListGetAck Handle(Call& call, const GiftListGet&) {
    const bool korean = call.account.language == "Korean";
    GiftListGetAck ack;
    ack.gift_list = SharedList(call.account.gifts);
    for (const auto& gift : ack.gift_list)
        if (const GiftRow* texts = FindRow(RuleSheets().gifts, &GiftRow::Name, gift->title)) {
            gift->title = korean ? texts->KoreanTitle : texts->Title;
            gift->body = korean ? texts->KoreanBody : texts->Body;
        }
    return ack;
}

GiftUseAck Handle(Call& call, const GiftUse& request) {
    pd_GiftInfo* gift = FindBy(call.account.gifts, &pd_GiftInfo::gift_seq, request.gift_seq);
    if (!gift) throw Stale();
    GiftUseAck ack;  // empty for a second claim: a client that has lost the first one's answer still offers the gift
    if (!std::exchange(gift->is_rewarded, true))
        ack.result = call.Grant({{gift->item_type, gift->item_idn, gift->item_value}});
    return ack;
}

}  // namespace

int64_t SendGift(Call& call, const std::string& name) {
    const int gems = FindRow(RuleSheets().gifts, &GiftRow::Name, name)->Gems;
    return Send(call, name, Item(pe_ItemType::Goods, static_cast<int32_t>(eGoodsType::GEM), gems));
}

int64_t SendHostGift(Call& call, const Item& item) {
    const auto id = NumericId(item, call.account.League());
    if (!id) throw std::invalid_argument(Format("{0} {1} can't be a gift", item.type, item.id));
    return Send(call, "Host", Item(item.type, *id, item.count));
}

void SendPassRewards(Call& call, const Items& rewards) {
    Items gifts, others;
    for (const Item& reward : rewards) {
        const auto id = NumericId(reward, call.account.League());
        if (!id) {
            others.push_back(reward);
            continue;
        }
        Item gift(reward.type, *id, reward.count);
        const auto isSame = [&](const Item& other) { return other.type == gift.type && other.id == gift.id; };
        const auto same = gift.type == pe_ItemType::Player ? gifts.end() : std::ranges::find_if(gifts, isSame);
        if (same == gifts.end()) {
            gifts.push_back(gift);
        } else {
            same->count += gift.count;
        }
    }
    for (const Item& gift : gifts) Send(call, "Pass", gift);
    call.Grant(others);
}

void AdvanceGifts(Call& call) {
    const TimeSpan lifetime = TimeSpan::Days(GameConfig::GiftExpireDay());
    std::erase_if(call.account.gifts, [&](const pd_GiftInfo& gift) { return call.IsOver(gift.created_at + lifetime); });
}

bool HasWaitingGift(const Account& account) { return FindBy(account.gifts, &pd_GiftInfo::is_rewarded, false); }

void AddGiftHandlers(HandlerTable& table) {
    table.Add<GiftListGet>(Handle);
    table.Add<GiftUse>(Handle);
}

}  // namespace Server
