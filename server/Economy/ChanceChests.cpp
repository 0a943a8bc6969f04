#include "server/Economy/ChanceChests.h"

#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/GameConfig.h"
#include "engine/data/Json.h"
#include "server/Economy/Shop.h"
#include "server/Handlers.h"

namespace Server {
namespace {

ChanceChest& OpenChest(Call& call, int64_t seq) {
    ChanceChest* chest = FindBy(call.account.chanceChests, &ChanceChest::seq, seq);
    if (!chest) throw Refusal(PacketErrorCode::ChanceRewardNotFound);
    return *chest;
}

const StaticData::sd_RewardChest& RowOf(const ChanceChest& chest) {
    return Table<RewardBoxTable>().Get_RewardBoxInfo(chest.chestIdn);
}

ChanceRewardPurchaseAck Handle(Call& call, const ChanceRewardPurchase& request) {
    const pd_ShopItemInfo* item = Table<ShopInfoTable>().Get_ShopItemData(request.item_idn);
    if (!item || !IsChanceItem(*item)) throw Bad("That is no chance chest");
    for (const ChanceChest& open : call.account.chanceChests)
        if (open.content.reward_data->buy_type == eChanceBuyType::Gem)
            throw Refusal(PacketErrorCode::ChanceRewardUnfinishedRewardsExist);
    PayForItem(call, *item, UseSale(call, *item));
    const auto& chest =
        Table<RewardBoxTable>().Get_RewardBoxInfo(ValueOf<eChestType>(item->ShopItem).value(), call.account.League());
    ChanceRewardPurchaseAck ack;
    ack.pd_ChanceRewardInfo = Shared(DrawChanceChest(call, chest, eChanceBuyType::Gem));
    return ack;
}

ChanceRewardReplaceAck Handle(Call& call, const ChanceRewardReplace& request) {
    ChanceChest& chest = OpenChest(call, request.reward_idx);
    if (chest.content.reward_data->remain_refresh_count <= 0)
        throw Refusal(PacketErrorCode::ChanceRewardExeededTheNumberOfChanges);
    ChanceRewardReplaceAck ack;
    ack.replace_player_idn = SwapChanceCard(chest.content, request.replace_slot_idn, RowOf(chest).ConditionLeague);
    ack.remain_refresh_count = chest.content.reward_data->remain_refresh_count;
    return ack;
}

ChanceRewardCompleteAck Handle(Call& call, const ChanceRewardComplete& request) {
    const ChanceChest chest = OpenChest(call, request.reward_idx);
    std::erase_if(call.account.chanceChests, [&](const ChanceChest& open) { return open.seq == chest.seq; });
    ChanceRewardCompleteAck ack;
    ack.buy_type = chest.content.reward_data->buy_type;
    ack.result = call.GrantLoot(LootOf(chest.content, RowOf(chest)));
    return ack;
}

UnfinishedChanceRewardInfoAck Handle(Call& call, const UnfinishedChanceRewardInfo&) {
    UnfinishedChanceRewardInfoAck ack;
    for (const ChanceChest& chest : call.account.chanceChests)
        ack.pd_ChanceRewardInfos.push_back(Shared(chest.content));
    return ack;
}

}  // namespace

pd_ChanceRewardInfo DrawChanceChest(Call& call, const StaticData::sd_RewardChest& chest, eChanceBuyType source) {
    ChanceChest& stored = call.account.chanceChests.emplace_back();
    stored.seq = call.NextSeq();
    stored.chestIdn = chest.ChestIDN;
    stored.content = DrawChanceContent(chest, call.account.League(), GameConfig::ChanceRewardBoxMaxRefreshCount());
    stored.content.reward_data->reward_idn = stored.seq;
    stored.content.reward_data->buy_type = source;
    return stored.content;
}

pd_ChanceRewardInfo DrawChanceContent(const StaticData::sd_RewardChest& chest, int league, int swaps) {
    pd_ChanceRewardData data;
    data.chest_type = ChestTypeOf(chest);
    data.remain_refresh_count = data.total_refresh_count = swaps;
    data.exclude_player = "[]";
    pd_ChanceRewardInfo content;
    content.reward_data = Shared(data);

    Loot loot;
    loot.AddChest(chest, league);
    for (const auto& [type, amount] : loot.goods) content.reward_goods.push_back(Shared(Goods(type, amount)));
    for (const auto& [idn, copies] : loot.cards) {
        pd_ChanceRewardPlayers slot;
        slot.slot_idn = static_cast<int32_t>(content.reward_players.size()) + 1;
        slot.player_idn = idn;
        slot.player_count = copies;
        content.reward_players.push_back(Shared(slot));
    }
    return content;
}

Loot LootOf(const pd_ChanceRewardInfo& content, const StaticData::sd_RewardChest& chest) {
    Loot loot;
    loot.chests = {&chest};
    for (const auto& goods : content.reward_goods) loot.goods[goods->goods_idn] += goods->goods_value;
    for (const auto& slot : content.reward_players) loot.cards[slot->player_idn] += slot->player_count;
    return loot;
}

int32_t SwapChanceCard(pd_ChanceRewardInfo& content, int32_t slotIdn, int league) {
    if (slotIdn < 1 || slotIdn > std::ssize(content.reward_players)) throw Bad("The chest has no such slot");
    int32_t& card = content.reward_players[static_cast<size_t>(slotIdn) - 1]->player_idn;
    std::vector<int> swappedOut = KXUtil::Get_StringtoList(content.reward_data->exclude_player);
    std::vector<int> pool = CardPool(CardRow(card).CardGrade, league);
    for (int idn : swappedOut) std::erase(pool, idn);
    for (const auto& slot : content.reward_players) std::erase(pool, slot->player_idn);
    if (pool.empty()) return card;

    swappedOut.push_back(std::exchange(card, TakeRandom(pool)));
    content.reward_data->exclude_player = JsonValue(swappedOut).Json();
    --content.reward_data->remain_refresh_count;
    return card;
}

void AddChanceChestHandlers(HandlerTable& table) {
    table.Add<ChanceRewardPurchase>(Handle);
    table.Add<ChanceRewardReplace>(Handle);
    table.Add<ChanceRewardComplete>(Handle);
    table.Add<UnfinishedChanceRewardInfo>(Handle);
}

}  // namespace Server
