#include "Script/UI/Events/EventPromotion_MissionItem.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using EventFacts::Promotion;
using StaticData::sd_EventPromotionQuest;

namespace {

const sd_EventPromotionQuest& QuestOf(int questIDN) {
    return *TableOf<EventPromotionTable>().Get_EventPromotionQuest(questIDN);
}

std::string RewardText(int count) { return count >= 1 ? Format("{0:n0}", count) : ""; }

void Report(const sd_EventPromotionQuest& quest, const KXUtil::Tokens& tokens) {
    JsonValue mission;
    mission.Set("event_name", Promotion().Info->EventName);
    mission.Set("mission_type", quest.Condition);
    mission.Set("mission_id", Format("{0} {1}", quest.ConditionCount, quest.ConditionItemType));
    mission.Set("action", "claim");
    Platform::Analytics::CustomEvent("event_mission_points_flow", mission);
    for (const auto& token : tokens)
        Platform::Analytics::CustomEvent("currency_flow", EventFacts::TokenWord(token->token_type), "source",
                                         "event_mission_claim", static_cast<int>(token->token_value));
}

}  // namespace

void EventPromotion_MissionItem::Set(const EventPromotionMissionData& mission) {
    m_questIDN = mission.Data->quest_idn;
    const sd_EventPromotionQuest& quest = QuestOf(m_questIDN);
    const int progress = std::clamp(mission.Data->progress_value, 0, std::max(quest.ConditionCount, 0));
    SetLookIfAny(Object(), mission.Data->is_rewarded ? "Taken" : mission.IsComplete() ? "Ready" : "Normal");
    Label_Desc->SetText(KFSLocalization::Get(quest.QuestID));
    Progress_Count->SetValue(mission.IsComplete() ? 1 : Ratio(progress, quest.ConditionCount));
    Label_Count->SetText(Format("{0}/{1}", progress, quest.ConditionCount));
    WriteOnPill(*Label_NormalRewardCount, RewardText(quest.GetRewardCount(true)));
    WriteOnPill(*Label_RareRewardCount, RewardText(quest.GetRewardCount(false)));
    if (mission.Data->is_rewarded) Go_ReSpawnTime->Play(mission.Time_ResetQuest());
    EventFacts::UsePromotionAtlas(Object());
}

void EventPromotion_MissionItem::OnClick_GetReward() {
    EventPromotionQuestComplete request;
    request.quest_idn = m_questIDN;
    const auto apply = [questIDN = m_questIDN](const EventPromotionQuestCompleteAck& answer) {
        if (answer.is_event_end) return;
        Promotion().GetReward_PromotionMission(questIDN);
        Promotion().Add_PromotionGoods(answer.result->add_event_tokens, false);
        Report(QuestOf(questIDN), answer.result->add_event_tokens);
    };
    const auto present = [](const EventPromotionQuestCompleteAck& answer) {
        if (!answer.is_event_end) KXUtil::Play_PurchasePromotion(answer.result->add_event_tokens, Vec3{});
    };
    Purchases::Buy<EventPromotionQuestCompleteAck>({}, {Purchases::Request(request), apply, present});
}

DESCRIBE(EventPromotion_MissionItem)
