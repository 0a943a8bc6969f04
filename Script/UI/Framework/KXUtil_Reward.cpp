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

eCardGrade GradeOf(int iCardID) {
    const auto* pCard = TableOf<PlayerCardTable>().Get_BasePlayerCardData(iCardID);
    return pCard ? pCard->CardGrade : eCardGrade::Invalid;
}
template<class T> void MoveAll(std::vector<T>& listFrom, std::vector<T>& listTo) {
    listTo.insert(listTo.end(), listFrom.begin(), listFrom.end());
    listFrom.clear();
}
PacketData::pd_Goods* FindGoods(const std::vector<std::shared_ptr<PacketData::pd_Goods>>& list, eGoodsType eType) {
    for (const auto& pGoods : list)
        if (pGoods->goods_idn == eType) return pGoods.get();
    return nullptr;
}

KXUtil::Result Merge(const KXUtil::Results& listResult) {
    auto pMerged = std::make_shared<PacketData::pd_GetItemResult>();
    for (const KXUtil::Result& pResult : listResult) {
        if (pResult->chestType != eChestType::Package && pResult->chestType != eChestType::None) continue;
        auto& listPlayer = pResult->add_players;
        if (!listPlayer.empty()) {
            std::stable_sort(listPlayer.begin(), listPlayer.end(), [](const auto& a, const auto& b) {
                return GradeOf(a->player_idn) < GradeOf(b->player_idn);
            });
            pResult->chestType =
                Extensions::GetChest(std::max(eCardGrade::Common, GradeOf(listPlayer.back()->player_idn)));
        }
        for (const auto& pGoods : pResult->add_goods) {
            if (auto* pSum = FindGoods(pMerged->add_goods, pGoods->goods_idn)) {
                pSum->goods_value += pGoods->goods_value;
            } else {
                pMerged->add_goods.push_back(std::make_shared<PacketData::pd_Goods>(*pGoods));
            }
            if (auto* pTotal = FindGoods(pResult->result_goods, pGoods->goods_idn))
                pTotal->goods_value -= pGoods->goods_value;
        }
        pResult->add_goods.clear();
        MoveAll(pResult->add_appearance, pMerged->add_appearance);
        MoveAll(pResult->add_emojis, pMerged->add_emojis);
        MoveAll(pResult->add_event_tokens, pMerged->add_event_tokens);
    }
    return pMerged;
}

}  // namespace

// ---- cards, chests and goods

Routine<> KXUtil::IPlay_PurchaseItem(Results listResult, From vFrom, eTicker eShow, Callback<> pFinish) {
    const Result pMerged = Merge(listResult);
    std::erase_if(listResult, [](const Result& pResult) { return pResult->chestType == eChestType::None; });
    if (!listResult.empty()) {
        while (KXUIManager::Instance()->GetUI<Reward_Boxes_Temp>()) co_await NextFrame();  // one run after the other
        co_await KXUIManager::Instance()->OpenUI<Reward_Boxes_Temp>()->IShow(std::move(listResult), eShow);
    }
    Play_PurchaseGoods(pMerged, vFrom);
    if (!pMerged->add_event_tokens.empty()) Play_PurchasePromotion(pMerged->add_event_tokens, Vec3{});
    co_await IPlay_PurchaseApperance({pMerged}, {}, {});
    co_await KXCoroutine_Extension::CheckOverShard_Coroutine();
    pFinish();
}
void KXUtil::Play_PurchaseItem(Results listResult, From vFrom, eTicker eShow, Callback<> pFinish) {
    Single::Coroutine()->Routine(IPlay_PurchaseItem(std::move(listResult), vFrom, eShow, std::move(pFinish)));
}

void KXUtil::Play_PurchaseGoods(const Results& listResult, From vFrom) {
    OrderedMap<eGoodsType, int64_t> dicSum;
    for (const Result& pResult : listResult)
        if (pResult->add_players.empty())
            for (const auto& pGoods : pResult->add_goods) dicSum[pGoods->goods_idn] += pGoods->goods_value;
    MoneyUI* bar = MoneyUI::Find();
    if (!bar) return;
    for (eGoodsType eType : ValuesOf<eGoodsType>()) {
        if (eType == eGoodsType::QUEST) continue;
        if (const int64_t* pSum = dicSum.Find(eType)) {
            if (!vFrom) vFrom = bar->Get_MoneyEffectStartPos(eType);  // all kinds fly from the first one's place
            bar->PlayGoodsAnim_Add(eType, *pSum, *vFrom);
        } else {
            bar->Refresh_Immediate(eType);
        }
    }
}
Routine<> KXUtil::IPlay_PurchaseGoods(Result pResult, From vFrom) {
    Play_PurchaseGoods(pResult, vFrom);
    while (MoneyUI::Find() && MoneyUI::Find()->IsPlayingGoods()) co_await NextFrame();
}

void KXUtil::Play_PurchasePromotion(const PacketData::pd_EventToken& token, From vFrom) {
    if (MoneyUI* bar = MoneyUI::Find())
        bar->PlayPromotionAnim_Add(token.token_type, token.token_value,
                                   vFrom ? *vFrom : bar->Get_PromotionEffectStartPos(token.token_type));
}
void KXUtil::Play_PurchasePromotion(const Tokens& listToken, From vFrom) {
    for (const auto& pToken : listToken) Play_PurchasePromotion(*pToken, vFrom);
}
Routine<> KXUtil::IPlay_PurchasePromotion(Tokens listToken, From vFrom) {
    Play_PurchasePromotion(listToken, vFrom);
    while (MoneyUI::Find() && MoneyUI::Find()->IsPlayingPromotion()) co_await NextFrame();
}

// ---- looks

Routine<> KXUtil::IPlay_PurchaseApperance(Results listResult, Ref<SceneObject> pTarget, Callback<> pFinish) {
    for (const Result& pResult : listResult) {
        if (pResult->add_appearance.empty()) continue;
        if (TableOf<UniformTable>().Get_UniformInfo(pResult->add_appearance[0]->appearance_idn)) {
            if (LobbyUISet* lobby = LobbyUISet::InFront())
                lobby->Directing_Appearance(ServerInfo::Instance()->NewItem());
        } else if (pTarget) {
            co_await KXUIManager::Instance()->OpenUI<HighestDepthUI>()->PlayObject_Coroutine(pTarget);
        }
        break;  // the first one decides
    }
    pFinish();
}
void KXUtil::Play_PurchaseApperance(Result pResult, SceneObject* pTarget, Callback<> pFinish) {
    Single::Coroutine()->Routine(IPlay_PurchaseApperance({std::move(pResult)}, pTarget, std::move(pFinish)));
}

// ---- the season pass

Routine<> KXUtil::IPlay_PurchaseSeasonPass(bool bPlatinum, Results listResult) {
    if (bPlatinum) co_await IPlay_PurchaseItem(std::move(listResult), {}, eTicker::OnlyShow, {});
    co_await SecondSeasonPass_UI::PresentPurchase(bPlatinum);
}
namespace {
Routine<> ThenFinish(Routine<> routine, Callback<> pFinish) {
    co_await std::move(routine);
    pFinish();
}
}  // namespace
void KXUtil::Play_PurchaseSeasonPass(Callback<> pFinish, bool bPlatinum, Results listResult) {
    Single::Coroutine()->Routine(
        ThenFinish(IPlay_PurchaseSeasonPass(bPlatinum, std::move(listResult)), std::move(pFinish)));
}
