#include "Script/UI/Rewards/ChestSwaps.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/TimeLimit.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_ReplaceCard.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/RewardCounts.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"

using namespace Tcp::Session::Game;

namespace {

struct HeldChest {
    bool isKnown = false;                                    // the server has answered
    std::shared_ptr<PacketData::pd_ChanceRewardInfo> chest;  // none: it has been taken
};

// A replace chest as the server holds it. The club league's reward has the id 0.
Routine<HeldChest> AskForChest(int64_t rewardID) {
    if (!co_await Within(ServerInfo::ConnectionLimitSeconds, ServerInfo::CanSend)) co_return HeldChest();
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

void ChestSwaps::Begin(Chest chest) {
    m_chest = std::move(chest);
    m_state = eState::Choosing;
    FindCandidates();
    Update_RemainChangeCount();
}

void ChestSwaps::End() {
    m_state = eState::None;
    ReturnMarks();
}

void ChestSwaps::ReturnMarks() {
    for (const auto& [slot, mark] : std::exchange(dic_ReplaceCard, {}))
        if (mark) mark->ReturnPool();
}

void ChestSwaps::FindCandidates() {
    std::vector<int> excluded = KXUtil::Get_StringtoList(Chance().reward_data->exclude_player);
    for (const auto& reward : m_chest.result->add_players) excluded.push_back(reward->player_idn);
    const int league = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyRewardTier(false);
    dic_EnableChangePlayer = TableOf<PlayerCardTable>().Get_CardListByLeague(league, excluded);
}

// Shows the swaps that are left, and marks the cards that can still be swapped.
void ChestSwaps::Update_RemainChangeCount() {
    const PacketData::pd_ChanceRewardData& chance = *Chance().reward_data;
    Label_RepalceInfo->SetText(chance.remain_refresh_count > 0
                                   ? Extensions::Format(eString::Chest_Change_Title_Desc2, chance.remain_refresh_count,
                                                        chance.total_refresh_count)
                                   : Extensions::Get(eString::Shop_Info_ReplaceChest_Change_Alert));
    for (size_t slot = 0; slot < m_chest.cards.size(); ++slot) {
        Control_PlayerCard& card = *m_chest.cards[slot];
        if (chance.remain_refresh_count > 0 && !dic_EnableChangePlayer[card.m_sd_PlayerCard->CardGrade].empty()) {
            card.SetOnClickCard(Call<&ChestSwaps::OnClickPlayerCard_Replace>(this));
            card.Object().Get<TouchBox>()->careful = true;  // who taps through the show hasn't seen the cards yet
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

// ---- a swap

void ChestSwaps::OnClickPlayerCard_Replace(Control_PlayerCard& card) {
    if (m_state != eState::Choosing || Chance().reward_data->remain_refresh_count <= 0) return;
    const auto found = std::ranges::find(m_chest.cards, &card, &Ref<Control_PlayerCard>::Get);
    Start(Swap(static_cast<size_t>(found - m_chest.cards.begin())));
}

Routine<> ChestSwaps::Swap(size_t slot) {
    m_state = eState::Swapping;
    const int32_t slotNumber = static_cast<int32_t>(slot) + 1;  // among the cards that there are
    if (Chance().reward_data->reward_idn != 0) {
        ChanceRewardReplace request;
        request.reward_idx = Chance().reward_data->reward_idn;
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

void ChestSwaps::PerformReplaceStep(size_t slot, int32_t cardID, int32_t remainingSwaps) {
    std::shared_ptr<RewardCounts::Reward>& reward = m_chest.result->add_players[slot];
    reward = RewardCounts::CreatePlayerReward(cardID, reward->player_exp + reward->over_exp);
    Chance().reward_data->remain_refresh_count = remainingSwaps;
    std::vector<int>& candidates = dic_EnableChangePlayer[RewardCounts::RowOf(*reward).CardGrade];
    const bool wasCandidate = std::erase(candidates, cardID) > 0;
    Log(Format("isSuccess: {0} {1}", wasCandidate, JsonValue(candidates).Json()));

    // The mark runs both actions even when the screen closes under it; there is nothing to show then.
    const auto showCard = [this, slot] {
        if (m_state == eState::Swapping) m_chest.onChanged(slot);
    };
    const auto finish = [this] {
        if (m_state != eState::Swapping) return;
        m_state = eState::Choosing;
        Update_RemainChangeCount();
    };
    PlayRewardSound(eSoundID::Soundeffect_card_change, *this);
    m_chest.cards[slot]->PlayAnim_ReplaceScale();
    dic_ReplaceCard.at(slot)->PlayAnim({this, "ShowSwappedCard", showCard}, {this, "FinishSwap", finish});
}

// ---- the end

void ChestSwaps::Take() {
    if (m_state != eState::Choosing) return;
    if (Chance().reward_data->buy_type == eChanceBuyType::None) {
        Start(Confirm(ClubLeagueRewardConfirm()));
        return;
    }
    ChanceRewardComplete request;
    request.reward_idx = Chance().reward_data->reward_idn;
    Start(Confirm(request));
}

template<class Request> Routine<> ChestSwaps::Confirm(Request request) {
    m_state = eState::Taking;
    const auto answer = co_await ServerInfo::IC2S_Send(request, [](const typename Request::Ack& taken) {
        Platform::Analytics::CustomEvent_Result(&taken);
        KXUtil::Update_PurchaseItem(taken.result, eUpdateItem::All);
    });
    if (answer) m_chest.onTaken(answer->result);
    else co_await CatchUpWithServer();
}

// The server may have carried the request out. It would refuse to hand out a chest twice, and the screen has no other
// way out.
Routine<> ChestSwaps::CatchUpWithServer() {
    const HeldChest held = co_await AskForChest(Chance().reward_data->reward_idn);
    if (held.isKnown && (!held.chest || held.chest->reward_players.size() != m_chest.cards.size())) {
        m_state = eState::Taking;
        m_chest.onTaken(nullptr);
        co_return;
    }
    m_state = eState::Choosing;
    if (!held.isKnown) co_return;
    m_chest.result->add_chanceReward = held.chest;
    RewardCounts::RestructChaneReward(*m_chest.result);
    ReturnMarks();
    for (size_t slot = 0; slot < m_chest.cards.size(); ++slot) m_chest.onChanged(slot);
    FindCandidates();
    Update_RemainChangeCount();
}

DESCRIBE(ChestSwaps)
