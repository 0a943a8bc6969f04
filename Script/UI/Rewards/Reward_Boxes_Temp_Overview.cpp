// The reward sequence's overview of a chest's cards.
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Records/Account.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/ChestSwaps.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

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
        Extensions::Init(&card.Object(), &overview.grid_total->Object());  // into the grid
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
    if (isReplaceChest())
        overview.Go_RewardRepalce->Begin({.result = ListGetItemResult[mIndexResult],
                                          .cards = list_control_PlayerCards,
                                          .onChanged = Call<&Reward_Boxes_Temp::ShowSwappedCard>(this),
                                          .onTaken = Call<&Reward_Boxes_Temp::OnSwapsTaken>(this)});
    else UpdateGoods(result);
    Set_OverRewardCard(width);
    co_await Seconds(OverviewSeconds);
}

int Reward_Boxes_Temp::SizeGrid() const {
    constexpr float Gap = 28;
    const Result& result = CurrentResult();
    const size_t cards =
        result.add_goods.size() + result.add_players.size() + (RewardCounts::OverShardTotal(result) > 0);
    const GridSize& size =
        *std::ranges::find_if(GridSizes, [&](const GridSize& row) { return cards <= row.mostCards; });
    const int rows = std::max(1, (static_cast<int>(cards) + size.perRow - 1) / size.perRow);
    Grid& grid = *overview.grid_total;
    grid.maxPerLine = rows == 1 ? size.perRow : (static_cast<int>(cards) + rows - 1) / rows;  // rows of equal length
    grid.cellWidth = static_cast<float>(size.cardWidth) + Gap;
    grid.cellHeight = static_cast<float>(size.cardWidth) * Control_PlayerCard::HeightPerWidth + Gap;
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
    auto* info = KXUIManager::Instance()->OpenUI<PlayerCardInfo>();
    info->Set(*card.m_sd_PlayerCard, card.mPlayerInfo->OriginLevel());
    Start(LetBackKeyClose(info));
}

// The back key can't leave the sequence, but it closes what is open above it.
Routine<> Reward_Boxes_Temp::LetBackKeyClose(Ref<BaseUI> above) {
    HoldBackKey(false);
    co_await above->WaitClose();
    HoldBackKey(true);
}

// ---- the cards of a replace chest

void Reward_Boxes_Temp::ShowSwappedCard(size_t slot) {
    Control_PlayerCard& card = *list_control_PlayerCards[slot];
    FillCard(card, *CurrentResult().add_players[slot]);
    card.Show_Max();
    Set_OverRewardCard(card.Object().Get<Widget>()->Width());
}

void Reward_Boxes_Temp::OnSwapsTaken(std::shared_ptr<Result> taken) {
    if (taken) {
        ListGetItemResult[mIndexResult] = taken;
        UpdateGoods(*taken);
    } else {
        TakeStartAmounts();
    }
    isTab = true;
}

void Reward_Boxes_Temp::OnClick_Skip() { overview.Go_RewardRepalce->Take(); }
