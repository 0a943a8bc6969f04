#include "Script/UI/Framework/KXUtil_Reward.h"

#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Lobby/HighestDepthUI.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"

namespace {

eCardGrade GradeOf(int cardID) {
    const auto* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID);
    return card ? card->CardGrade : eCardGrade::Invalid;
}
template<class T> void MoveAll(std::vector<T>& from, std::vector<T>& to) {
    to.insert(to.end(), from.begin(), from.end());
    from.clear();
}
PacketData::pd_Goods* FindGoods(const std::vector<std::shared_ptr<PacketData::pd_Goods>>& list, eGoodsType type) {
    for (const auto& goods : list)
        if (goods->goods_idn == type) return goods.get();
    return nullptr;
}

// Of the results that came without a chest, only the cards stay, in a chest of the best one's grade. The rest is summed
// up and answered. It is shown after the cards, so the goods are taken off the totals in the results.
KXUtil::Result Merge(const KXUtil::Results& results) {
    auto merged = std::make_shared<PacketData::pd_GetItemResult>();
    for (const KXUtil::Result& result : results) {
        if (result->chestType != eChestType::Package && result->chestType != eChestType::None) continue;
        auto& players = result->add_players;
        if (!players.empty()) {
            std::stable_sort(players.begin(), players.end(), [](const auto& a, const auto& b) {
                return GradeOf(a->player_idn) < GradeOf(b->player_idn);
            });
            result->chestType = Extensions::GetChest(std::max(eCardGrade::Common, GradeOf(players.back()->player_idn)));
        }
        for (const auto& goods : result->add_goods) {
            if (auto* sum = FindGoods(merged->add_goods, goods->goods_idn)) {
                sum->goods_value += goods->goods_value;
            } else {
                merged->add_goods.push_back(std::make_shared<PacketData::pd_Goods>(*goods));
            }
            if (auto* total = FindGoods(result->result_goods, goods->goods_idn))
                total->goods_value -= goods->goods_value;
        }
        result->add_goods.clear();
        MoveAll(result->add_appearance, merged->add_appearance);
        MoveAll(result->add_emojis, merged->add_emojis);
        MoveAll(result->add_event_tokens, merged->add_event_tokens);
    }
    return merged;
}

}  // namespace

// ---- cards, chests and goods

Routine<> KXUtil::IPlay_PurchaseItem(Results results, From from, eTicker ticker, Callback<> finish) {
    const Result merged = Merge(results);
    std::erase_if(results, [](const Result& result) { return result->chestType == eChestType::None; });
    if (!results.empty()) {
        while (KXUIManager::Instance()->GetUI<Reward_Boxes_Temp>()) co_await NextFrame();  // one run after the other
        co_await KXUIManager::Instance()->OpenUI<Reward_Boxes_Temp>()->IShow(std::move(results), ticker);
    }
    Play_PurchaseGoods(merged, from);
    if (!merged->add_event_tokens.empty()) Play_PurchasePromotion(merged->add_event_tokens, Vec3{});
    co_await IPlay_PurchaseApperance({merged}, {}, {});
    co_await KXCoroutine_Extension::CheckOverShard_Coroutine();
    finish();
}
void KXUtil::Play_PurchaseItem(Results results, From from, eTicker ticker, Callback<> finish) {
    Single::Coroutine()->Routine(IPlay_PurchaseItem(std::move(results), from, ticker, std::move(finish)));
}

void KXUtil::Play_PurchaseGoods(const Results& results, From from) {
    OrderedMap<eGoodsType, int64_t> sums;
    for (const Result& result : results)
        if (result->add_players.empty())
            for (const auto& goods : result->add_goods) sums[goods->goods_idn] += goods->goods_value;
    MoneyUI* bar = MoneyUI::Find();
    if (!bar) return;
    for (eGoodsType type : ValuesOf<eGoodsType>()) {
        if (type == eGoodsType::QUEST) continue;
        if (const int64_t* sum = sums.Find(type)) {
            if (!from) from = bar->Get_MoneyEffectStartPos(type);  // all kinds fly from the first one's place
            bar->PlayGoodsAnim_Add(type, *sum, *from);
        } else {
            bar->Refresh_Immediate(type);
        }
    }
}
Routine<> KXUtil::IPlay_PurchaseGoods(Result result, From from) {
    Play_PurchaseGoods(result, from);
    while (MoneyUI::Find() && MoneyUI::Find()->IsPlayingGoods()) co_await NextFrame();
}

void KXUtil::Play_PurchasePromotion(const PacketData::pd_EventToken& token, From from) {
    if (MoneyUI* bar = MoneyUI::Find())
        bar->PlayPromotionAnim_Add(token.token_type, token.token_value,
                                   from ? *from : bar->Get_PromotionEffectStartPos(token.token_type));
}
void KXUtil::Play_PurchasePromotion(const Tokens& tokens, From from) {
    for (const auto& token : tokens) Play_PurchasePromotion(*token, from);
}
Routine<> KXUtil::IPlay_PurchasePromotion(Tokens tokens, From from) {
    Play_PurchasePromotion(tokens, from);
    while (MoneyUI::Find() && MoneyUI::Find()->IsPlayingPromotion()) co_await NextFrame();
}

// ---- looks

Routine<> KXUtil::IPlay_PurchaseApperance(Results results, Ref<SceneObject> target, Callback<> finish) {
    for (const Result& result : results) {
        if (result->add_appearance.empty()) continue;
        if (TableOf<UniformTable>().Get_UniformInfo(result->add_appearance[0]->appearance_idn)) {
            if (LobbyUISet* lobby = LobbyUISet::InFront())
                lobby->Directing_Appearance(ServerInfo::Instance()->NewItem());
        } else if (target) {
            co_await KXUIManager::Instance()->OpenUI<HighestDepthUI>()->PlayObject_Coroutine(target);
        }
        break;  // the first one decides
    }
    finish();
}
void KXUtil::Play_PurchaseApperance(Result result, SceneObject* target, Callback<> finish) {
    Single::Coroutine()->Routine(IPlay_PurchaseApperance({std::move(result)}, target, std::move(finish)));
}

// ---- the season pass

Routine<> KXUtil::IPlay_PurchaseSeasonPass(bool isPlatinum, Results results) {
    if (isPlatinum) co_await IPlay_PurchaseItem(std::move(results), {}, eTicker::OnlyShow, {});
    co_await SecondSeasonPass_UI::PresentPurchase(isPlatinum);
}
namespace {
Routine<> ThenFinish(Routine<> routine, Callback<> finish) {
    co_await std::move(routine);
    finish();
}
}  // namespace
void KXUtil::Play_PurchaseSeasonPass(Callback<> finish, bool isPlatinum, Results results) {
    Single::Coroutine()->Routine(
        ThenFinish(IPlay_PurchaseSeasonPass(isPlatinum, std::move(results)), std::move(finish)));
}
