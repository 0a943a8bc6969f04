// The reward sequence's overview of a chest's cards, and the swaps of a replace chest.
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Bridge/TimeLimit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_ReplaceCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using namespace Tcp::Session::Game;

namespace {

constexpr float OverviewSeconds = 0.5f, ShardCountSeconds = 0.3f, EntryGapSeconds = 0.04f;

// The fewer cards a chest holds, the larger they are shown.
struct GridSize {
    size_t mostCards;
    int cardWidth, perRow;
};
constexpr GridSize GridSizes[] = {{5, 200, 5}, {6, 176, 6}, {12, 150, 6}, {16, 124, 8}, {SIZE_MAX, 96, 10}};

CardMenu& OpenCardMenu() {
    KXUIManager::Instance()->ClearModeless();  // the reward sequence, and whatever gave the reward
    CardMenu& menu = *KXUIManager::Instance()->OpenUI<CardMenu>();
    menu.Set(CardMenu::eKind::League);
    return menu;
}

struct HeldChest {
    bool isKnown = false;                                    // the server has answered
    std::shared_ptr<PacketData::pd_ChanceRewardInfo> chest;  // none: it has been taken
};

// A replace chest as the server holds it. The club league's reward has the id 0.
Routine<HeldChest> AskForChest(int64_t rewardID) {
    constexpr double ConnectionLimitSeconds = 30;
    if (!co_await Platform::Within(ConnectionLimitSeconds, ServerInfo::CanSend)) co_return HeldChest();
    if (rewardID == 0) {
        const auto answer = co_await ServerInfo::IC2S_Send(ClubLeagueRewardRequest());
        if (!answer) co_return HeldChest();
        co_return HeldChest{true, answer->reward ? RewardCounts::ResultOf(*answer->reward)->add_chanceReward : nullptr};
    }
    const auto answer = co_await ServerInfo::IC2S_Send(UnfinishedChanceRewardInfo());
    if (!answer) co_return HeldChest();
    for (const auto& chest : answer->pd_ChanceRewardInfos)
        if (chest->reward_data->reward_idn == rewardID) co_return HeldChest{true, chest};
    co_return HeldChest{true, nullptr};
}

}  // namespace

Routine<> Reward_Boxes_Temp::Step_ArrangeGetCard() {
    const Result& result = CurrentResult();
    mStep = isReplaceChest() ? eStep::ArrangeGetCard_Replace : eStep::ArrangeGetCard;
    isTab = false;  // a replace chest ends only with its confirmation
    PlayRewardSound(eSoundID::Soundeffect_get_chest_card_overview_01, *this);
    SetLookIfAny(Object(), isReplaceChest() ? "Swaps" : "Overview");
    SetSky(ChestLook::Of(result.chestType).hour);
    box.anim_Box->Play("BoxTotal_Idle");

    const int width = SizeGrid();
    float delay = 0;
    const auto layOut = [&](auto& card) {
        Extensions::Init(&card.Object(), &overview.grid_total->Object());
        card.Object().SetActive(true);
        card.SetWidth(width);
        card.Object().template Get<DrawShift>()->Enter(delay += EntryGapSeconds);
    };
    for (GoodsCard* card : mListGoodsCard) layOut(*card);
    for (size_t i = 0; i < list_control_PlayerCards.size(); ++i) {
        Control_PlayerCard& card = *list_control_PlayerCards[i];
        layOut(card);
        FillCard(card, *result.add_players[i]);
        card.Show_Max();
        if (mTicker == eTicker::Enable && ListGetItemResult.size() == 1 && !isReplaceChest())
            card.SetOnClickCard(Call<&Reward_Boxes_Temp::OnClickPlayerCard>(this));
    }
    if (isReplaceChest()) BeginSwaps();
    else UpdateGoods(result);
    Set_OverRewardCard(width);
    co_await Seconds(OverviewSeconds);
}

int Reward_Boxes_Temp::SizeGrid() const {
    constexpr float Gap = 28, HeightPerWidth = 1.4f;
    const Result& result = CurrentResult();
    const size_t cards =
        result.add_goods.size() + result.add_players.size() + (RewardCounts::OverShardTotal(result) > 0);
    const GridSize& size =
        *std::ranges::find_if(GridSizes, [&](const GridSize& row) { return cards <= row.mostCards; });
    const int rows = std::max(1, (static_cast<int>(cards) + size.perRow - 1) / size.perRow);
    Grid& grid = *overview.grid_total;
    grid.maxPerLine = rows == 1 ? size.perRow : (static_cast<int>(cards) + rows - 1) / rows;  // rows of equal length
    grid.cellWidth = static_cast<float>(size.cardWidth) + Gap;
    grid.cellHeight = static_cast<float>(size.cardWidth) * HeightPerWidth + Gap;
    return size.cardWidth;
}

// One more goods card holds the shards of all surplus copies.
void Reward_Boxes_Temp::Set_OverRewardCard(int cardWidth) {
    PacketData::pd_Goods shards;
    shards.goods_idn = eGoodsType::SHARD;
    shards.goods_value = RewardCounts::OverShardTotal(CurrentResult());
    if (shards.goods_value > 0) {
        Log(Format("----{0}", shards.goods_value));
        if (!mOverGoodsCard) {
            mOverGoodsCard = Control_Base::Get<GoodsCard>(&overview.grid_total->Object());
            mOverGoodsCard->SetWidth(cardWidth);
            mOverGoodsCard->Set({});  // it counts from 0, whatever the pooled card showed last
        }
        mOverGoodsCard->Set(shards, ShardCountSeconds);
    }
    if (mOverGoodsCard) mOverGoodsCard->Object().SetActive(shards.goods_value > 0);
    overview.Label_OverShard->SetActive(isMaxShard && shards.goods_value > 0);
    overview.grid_total->Reposition();
}

// ---- the menu of a card

void Reward_Boxes_Temp::OnClickPlayerCard(Control_PlayerCard& card) {
    using eCondition = Control_SelectPlayerCard::eCondition;
    if (mStep != eStep::ArrangeGetCard) return;
    if (!mSelectPlayerCard) {
        mSelectPlayerCard = Control_Base::Get<Control_SelectPlayerCard>(&overview.grid_total->Object());
        mSelectPlayerCard->OnAction_Replace = Call<&Reward_Boxes_Temp::OnReplaceChosen>(this);
        mSelectPlayerCard->OnAction_LevelUp = Call<&Reward_Boxes_Temp::OnLevelUpChosen>(this);
        mSelectPlayerCard->OnAction_CardInfo = Call<&Reward_Boxes_Temp::OnInfoChosen>(this);
    }
    const bool isNew = card.mPlayerInfo && card.mPlayerInfo->m_IsNew;
    mSelectPlayerCard->OnSelect(card, isNew ? eCondition::Replace : eCondition::None);
}

void Reward_Boxes_Temp::OnReplaceChosen(Control_PlayerCard& card) {
    const StaticData::sd_PlayerCard& row = *card.m_sd_PlayerCard;
    Log("OnClickPlayerCard :: OnRepace :: " + row.PlayerName);
    OpenCardMenu().On_SelectCardAndReplace(row.CardUID);
}

void Reward_Boxes_Temp::OnLevelUpChosen(Control_PlayerCard& card) {
    const StaticData::sd_PlayerCard& row = *card.m_sd_PlayerCard;
    Log("OnClickPlayerCard :: OnLevelUp :: " + row.PlayerName);
    OpenCardMenu().On_SelectCardAndLevelUp(row.CardUID);
}

void Reward_Boxes_Temp::OnInfoChosen(Control_PlayerCard& card) {
    KXUIManager::Instance()->OpenUI<PlayerCardInfo>()->Set(*card.m_sd_PlayerCard, card.mPlayerInfo->OriginLevel());
}

// ---- swaps

void Reward_Boxes_Temp::BeginSwaps() {
    std::vector<int> excluded = KXUtil::Get_StringtoList(Chance().exclude_player);
    for (const auto& reward : CurrentResult().add_players) excluded.push_back(reward->player_idn);
    const int league = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyRewardTier(false);
    dic_EnableChangePlayer = TableOf<PlayerCardTable>().Get_CardListByLeague(league, excluded);
    Update_RemainChangeCount();
}

// Shows the swaps that are left, and marks the cards that can still be swapped.
void Reward_Boxes_Temp::Update_RemainChangeCount() {
    const PacketData::pd_ChanceRewardData& chance = Chance();
    overview.Label_RepalceInfo->SetText(
        chance.remain_refresh_count > 0 ? Extensions::Format(eString::Chest_Change_Title_Desc2,
                                                             chance.remain_refresh_count, chance.total_refresh_count)
                                        : Extensions::Get(eString::Shop_Info_ReplaceChest_Change_Alert));
    for (size_t slot = 0; slot < list_control_PlayerCards.size(); ++slot) {
        Control_PlayerCard& card = *list_control_PlayerCards[slot];
        if (chance.remain_refresh_count > 0 && !dic_EnableChangePlayer[card.m_sd_PlayerCard->CardGrade].empty()) {
            card.SetOnClickCard(Call<&Reward_Boxes_Temp::OnClickPlayerCard_Replace>(this));
            if (dic_ReplaceCard.contains(slot)) continue;
            dic_ReplaceCard[slot] = Control_Base::Get<Control_ReplaceCard>(&card.Object());
            card.PlayAnim_ReplaceIdle();
        } else {
            card.SetOnClickCard({});
            card.PlayAnim_Stop();
            if (const auto mark = dic_ReplaceCard.extract(slot)) mark.mapped()->ReturnPool();
        }
    }
}

void Reward_Boxes_Temp::OnClickPlayerCard_Replace(Control_PlayerCard& card) {
    if (mStep != eStep::ArrangeGetCard_Replace || Chance().remain_refresh_count <= 0) return;
    const auto found = std::ranges::find(list_control_PlayerCards, &card, &Ref<Control_PlayerCard>::Get);
    Start(Swap(static_cast<size_t>(found - list_control_PlayerCards.begin())));
}

Routine<> Reward_Boxes_Temp::Swap(size_t slot) {
    mStep = eStep::ReplacePlayerCard;
    const int32_t slotNumber = CurrentResult().add_chanceReward->reward_players[slot]->slot_idn;
    if (Chance().reward_idn != 0) {
        ChanceRewardReplace request;
        request.reward_idx = Chance().reward_idn;
        request.replace_slot_idn = slotNumber;
        if (const auto answer = co_await ServerInfo::IC2S_Send(request))
            co_return PerformReplaceStep(slot, answer->replace_player_idn, answer->remain_refresh_count);
    } else {
        ClubLeagueRewardSlotReload request;
        request.reload_slot_idn = slotNumber;
        if (const auto answer = co_await ServerInfo::IC2S_Send(request))
            co_return PerformReplaceStep(slot, answer->reload_player_idn, answer->remain_refresh_count);
    }
    co_await CatchUpWithServer();
}

// The server may have carried the request out. It would refuse to hand out a chest twice, and the screen has no other
// way out.
Routine<> Reward_Boxes_Temp::CatchUpWithServer() {
    const HeldChest held = co_await AskForChest(Chance().reward_idn);
    if (held.isKnown && (!held.chest || held.chest->reward_players.size() != list_control_PlayerCards.size())) {
        TakeStartAmounts();  // the reconnection has brought what the chest held
        mStep = eStep::ConfirmReplaceCard;
        isTab = true;
        co_return;
    }
    mStep = eStep::ArrangeGetCard_Replace;
    if (!held.isKnown) co_return;
    CurrentResult().add_chanceReward = held.chest;
    RewardCounts::RestructChaneReward(CurrentResult());
    for (const auto& [slot, mark] : std::exchange(dic_ReplaceCard, {})) mark->ReturnPool();
    for (size_t slot = 0; slot < list_control_PlayerCards.size(); ++slot) ShowSwappedCard(slot);
    BeginSwaps();
}

void Reward_Boxes_Temp::ShowSwappedCard(size_t slot) {
    Control_PlayerCard& card = *list_control_PlayerCards[slot];
    FillCard(card, *CurrentResult().add_players[slot]);
    card.Show_Max();
    Set_OverRewardCard(card.Object().Get<Widget>()->Width());
}

void Reward_Boxes_Temp::PerformReplaceStep(size_t slot, int32_t cardID, int32_t remainingSwaps) {
    std::shared_ptr<Reward>& reward = CurrentResult().add_players[slot];
    reward = RewardCounts::CreatePlayerReward(cardID, reward->player_exp + reward->over_exp);
    Chance().remain_refresh_count = remainingSwaps;
    std::vector<int>& candidates = dic_EnableChangePlayer[RewardCounts::RowOf(*reward).CardGrade];
    const bool wasCandidate = std::erase(candidates, cardID) > 0;
    Log(Format("isSuccess: {0} {1}", wasCandidate, JsonValue(candidates).Json()));

    // The mark runs both actions even when the screen closes under it; there is nothing to show then.
    const auto showCard = [this, slot] {
        if (mStep == eStep::ReplacePlayerCard) ShowSwappedCard(slot);
    };
    const auto finish = [this] {
        if (mStep != eStep::ReplacePlayerCard) return;
        mStep = eStep::ArrangeGetCard_Replace;
        Update_RemainChangeCount();
    };
    PlayRewardSound(eSoundID::Soundeffect_card_change, *this);
    list_control_PlayerCards[slot]->PlayAnim_ReplaceScale();
    dic_ReplaceCard.at(slot)->PlayAnim({this, "ShowSwappedCard", showCard}, {this, "FinishSwap", finish});
}

template<class Request> Routine<> Reward_Boxes_Temp::Confirm(Request request) {
    mStep = eStep::ConfirmReplaceCard;
    const auto answer = co_await ServerInfo::IC2S_Send(request, [](const typename Request::Ack& taken) {
        Platform::Analytics::CustomEvent_Result(&taken);
        KXUtil::Update_PurchaseItem(taken.result, eUpdateItem::All);
    });
    if (!answer) {
        co_await CatchUpWithServer();
        co_return;
    }
    ListGetItemResult[mIndexResult] = answer->result;
    UpdateGoods(*answer->result);
    isTab = true;
}

void Reward_Boxes_Temp::OnClick_Skip() {
    if (mStep != eStep::ArrangeGetCard_Replace) return;
    if (Chance().buy_type == eChanceBuyType::None) {
        Start(Confirm(ClubLeagueRewardConfirm()));
        return;
    }
    ChanceRewardComplete request;
    request.reward_idx = Chance().reward_idn;
    Start(Confirm(request));
}
