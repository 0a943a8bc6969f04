// Charging and granting.
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Records/GameConfig.h"
#include "server/Call.h"
#include "server/Clubs/ClubNews.h"
#include "server/Economy/ChanceChests.h"
#include "server/Economy/Events.h"
#include "server/Economy/Promotions.h"
#include "server/Economy/Seasons.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

bool IsToken(eGoodsType type) { return type == eGoodsType::EVENT_TOKEN_COMMON || type == eGoodsType::EVENT_TOKEN_RARE; }

// Where the account holds a currency. Tokens exist only while their event runs.
int64_t& Balance(Call& call, eGoodsType type) {
    if (!IsToken(type)) return call.account.goods[type];
    if (!RunningEvent(call)) throw Stale();
    pd_EventPromotionData& tokens = call.account.events.tokens;
    return type == eGoodsType::EVENT_TOKEN_RARE ? tokens.rare_value : tokens.normal_value;
}

}  // namespace

void Call::Pay(eGoodsType currency, int64_t price) {
    if (price <= 0) return;
    int64_t& balance = Balance(*this, currency);
    if (balance >= price) {
        balance -= price;
        return;
    }
    if (currency == eGoodsType::GOLD) throw Refusal(PacketErrorCode::NotEnoughGold);
    if (currency == eGoodsType::GEM) throw Refusal(PacketErrorCode::NotEnoughZem);
    throw Stale();
}

void Call::Refund(eGoodsType currency, int64_t amount) { Balance(*this, currency) += amount; }

void Call::PayCopies(OwnedCard& card, int copies) {
    if (card.copies < copies) throw Refusal(PacketErrorCode::NotEnoughCard);
    card.copies -= copies;
}

Results Call::Grant(const Items& items) {
    Results results;
    Items loose;
    for (Item item : items) {
        if (!item.IsChest()) {
            loose.push_back(item);
            continue;
        }
        for (int64_t chests = std::exchange(item.count, 1); chests > 0; --chests)
            results.push_back(GrantMerged({item}));
    }
    if (!loose.empty()) results.push_back(GrantMerged(loose));
    return results;
}

Result Call::GrantMerged(const Items& items) {
    Loot loot;
    for (const Item& item : items) loot.Add(item, account.League());
    return GrantLoot(loot);
}

Result Call::GrantLoot(const Loot& loot) {
    auto result = std::make_shared<pd_GetItemResult>();
    m_movedQuests.clear();

    OrderedMap<eGoodsType, int64_t> goods = loot.goods;
    for (const Loot::Look& look : loot.looks) AddLook(look, *result, goods);
    for (const auto& [type, amount] : goods) AddGoods(type, amount, *result);
    for (const auto& [idn, copies] : loot.cards) result->add_players.push_back(AddCard(idn, copies));
    std::stable_sort(result->add_players.begin(), result->add_players.end(), [](const auto& a, const auto& b) {
        return CardRow(a->player_idn).CardGrade < CardRow(b->player_idn).CardGrade;
    });
    if (loot.passTicket != pe_ItemType::None) GrantPass(*this, loot.passTicket);

    for (const auto& [chest, source] : loot.chanceChests) {
        result->add_chanceReward = Shared(DrawChanceChest(*this, *chest, source));
        result->chestType = ChestTypeOf(*chest);
        result->unique_value = chest->ChestIDN;
    }
    for (const StaticData::sd_RewardChest* chest : loot.chests) {
        result->chestType = ChestTypeOf(*chest);
        result->unique_value = chest->ChestIDN;
        Count(eQuestCondition::Open_Chest, 1);
        Count(eAchievementCondition::ChestOpen);
    }

    for (int64_t seq : m_movedQuests) {
        pd_QuestResultData quest;
        quest.quest_seq = seq;
        quest.progress_count = FindBy(account.quests.slots, &pd_QuestSlot::quest_seq, seq)->now_progress;
        result->update_quests.push_back(Shared(quest));
    }
    result->result_goods = account.GoodsTotals();
    return result;
}

void Call::AddGoods(eGoodsType type, int64_t amount, pd_GetItemResult& result) {
    if (amount <= 0) return;
    int64_t& balance = Balance(*this, type);
    balance += amount;
    if (IsToken(type)) {
        pd_EventToken token;
        token.token_type = type == eGoodsType::EVENT_TOKEN_RARE ? eEventTokenType::Rare : eEventTokenType::Normal;
        token.token_value = amount;
        result.add_event_tokens.push_back(Shared(token));
        return;
    }
    if (type == eGoodsType::SHARD) balance = std::min<int64_t>(balance, GameConfig::MaxShardValue());
    if (type == eGoodsType::GOLD) Count(eAchievementCondition::EarnGolds, amount);
    if (type == eGoodsType::GEM) Count(eAchievementCondition::EarnGems, amount);
    result.add_goods.push_back(Shared(Goods(type, amount)));
}

std::shared_ptr<pd_PlayerReward> Call::AddCard(int32_t idn, int copies) {
    const eCardGrade grade = CardRow(idn).CardGrade;
    auto reward = std::make_shared<pd_PlayerReward>();
    OwnedCard* card = FindBy(account.cards, &OwnedCard::idn, idn);
    if (!card) {
        reward->is_new = true;
        card = &account.cards.emplace_back();
        card->seq = pd_PlayerData::LowestSeq + NextSeq();
        card->idn = idn;
        card->level = BaseCradeLv(grade);
        card->foundAt = now;
        OpenCustomPackage(*this, Table<CustomPackageTable>().FindUnlockPackage(grade, account.HighestLeague()), idn);
        if (grade == eCardGrade::Legendary) AnnounceLegendaryCard(*this, idn);
    }
    const CopySplit split =
        SplitCopies(copies, Table<CardUpgradeTable>().Get_MaxReaminExp(grade, card->level, card->copies));
    card->copies += split.kept;
    reward->player_seq = card->seq;
    reward->player_idn = idn;
    reward->player_level = static_cast<int16_t>(card->level);
    reward->player_exp = split.kept;
    reward->over_exp = split.surplus;
    if (split.surplus > 0) {
        const int64_t shards = int64_t{split.surplus} * Table<EliteShardTable>().Count(grade);
        reward->over_reward = Shared(Goods(eGoodsType::SHARD, shards));
        pd_GetItemResult unlisted;  // these shards stand with their card, not among the result's goods
        AddGoods(eGoodsType::SHARD, shards, unlisted);
    }
    Count(eQuestCondition::Get_Card, copies);
    return reward;
}

// A look that is owned already is refunded at its price.
void Call::AddLook(const Loot::Look& look, pd_GetItemResult& result, OrderedMap<eGoodsType, int64_t>& refunds) {
    const pd_Goods price = PriceOfLook(look.type, look.idn).value();
    if (account.Owns(look.type, look.idn)) {
        if (price.goods_value > 0) refunds[price.goods_idn] += price.goods_value;
        else refunds[eGoodsType::GEM] += Rules().DuplicateGems;
        return;
    }
    if (look.type == pe_ItemType::Emoji) {
        account.emojis.emoji_idns.push_back(look.idn);
        result.add_emojis.push_back(look.idn);
        return;
    }
    account.looks.push_back(look.idn);
    pd_AppearanceWithType added;
    added.appearance_idn = look.idn;
    added.appearance_type = look.type;
    result.add_appearance.push_back(Shared(added));
    Count(look.type == pe_ItemType::Uniform ? eAchievementCondition::UniformCollect
          : look.type == pe_ItemType::Icon  ? eAchievementCondition::PictureCollect
                                            : eAchievementCondition::FrameCollect);
}

}  // namespace Server
