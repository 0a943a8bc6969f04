#include "Script/UI/Ranked/VexorLeague_SeasonResult.h"

#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/RankedRanks.h"
#include "Script/UI/Shop/OfferItem.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void VexorLeague_SeasonResult::Set(const Tcp::Session::Game::VexorLeagueLobbyAck& answer) {
    m_ItemResults = answer.result_rewards;
    m_isPaid = false;
    m_league = Ranked::League().m_Data;
    m_rank->SetText(std::to_string(answer.prev_rank));
    m_point->SetText(Format("{0:n0}", answer.prev_rank_point));
    const auto percent = RankedRanks::ShownPercent(answer.prev_rank, answer.total_member_count);
    m_rankPercent->SetText(percent ? Extensions::Format(eString::Vexor_Event_VexorLobby_Ranking_My_Rank, *percent)
                                   : "");
    SetReward(Ranked::Table().GetReward(answer.reward_idn));

    for (const auto& result : m_ItemResults) ServerInfo::Instance()->UpdateQuestInfo(result->update_quests);
    Platform::Analytics::CustomEvent("leaderboards_vexorleague", static_cast<int>(answer.prev_rank),
                                     static_cast<int>(answer.prev_rank_point));
    Platform::Analytics::CustomEvent_Result(&answer);
    OnChangeStep(eStep::Step1);
}

void VexorLeague_SeasonResult::SetReward(const StaticData::sd_VexorReward* tier) {
    m_tier->SetText(tier ? KFSLocalization::Get(tier->RankTierLocal) : "");
    std::vector<std::pair<std::string, int>> items;  // picture and count
    if (tier)
        for (const auto& item : tier->ProvideItems)
            for (size_t i = 0; i < item->itemIDNs.size(); ++i)
                items.emplace_back(OfferItem::Of(item->itemType, item->itemIDNs[i], item->itemCounts.at(i)).picture,
                                   item->itemCounts[i]);
    for (size_t box = 0; box < m_rewardBox.size(); ++box) {
        m_rewardBox[box]->SetActive(box < items.size());
        if (box >= items.size()) continue;
        m_rewardIcon[box]->sprite = items[box].first;
        m_rewardCount[box]->SetText(Format("x{0:n0}", items[box].second));
    }
}

void VexorLeague_SeasonResult::OnChangeStep(eStep step) {
    m_step = step;
    Object().Get<StateLooks>()->Set(NameOf(step));
}

void VexorLeague_SeasonResult::OnClick_Continue() {
    if (m_step == eStep::Step1) OnChangeStep(eStep::Step2);
    else if (m_step == eStep::Step2) PayReward();
    else Hide();
}

// A further tap while the reward is being presented must not pay it again.
void VexorLeague_SeasonResult::PayReward() {
    if (std::exchange(m_isPaid, true)) return;
    const bool isCounted = m_league != Ranked::League().m_Data;  // by the totals of a reconnection
    if (!isCounted) KXUtil::Update_PurchaseItem(m_ItemResults, eUpdateItem::Default);
    KXUtil::Play_PurchaseItem(m_ItemResults, Place().Position(), eTicker::OnlyShow,
                              Call<&VexorLeague_SeasonResult::OnRewardShown>(this));
}

void VexorLeague_SeasonResult::OnRewardShown() {
    OnChangeStep(eStep::Step3);
    Ranked::League().IsReward(false);
}

DESCRIBE(VexorLeague_SeasonResult)
