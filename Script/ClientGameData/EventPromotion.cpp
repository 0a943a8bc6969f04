#include "Script/ClientGameData/EventPromotion.h"

#include "Script/Data/Tables/EventTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace ClientGameData {

using namespace PacketData;

namespace {

constexpr std::string_view SeenMissionsKey = "EVENT_PROMOTION_MISSION_{0}";  // the quest ids seen complete
constexpr std::string_view SeenChestTabKey = "EVENT_PROMOTION_CHEST_{0}";    // the event whose tab was seen
constexpr std::string_view SeenBuyTabKey = "EVENT_PROMOTION_BUY_{0}";

const StaticData::sd_EventPromotionQuest* RowOf(const EventPromotionMissionData& mission) {
    return TableOf<EventPromotionTable>().Get_EventPromotionQuest(mission.Data->quest_idn);
}

bool IsSeen(const EventPromotionMissionData& mission) {
    return PlayerPrefsInfo::ContainValueByAccount(SeenMissionsKey, std::to_string(mission.Data->quest_idn));
}

// Stores as seen the claimable missions that `seen` accepts.
void StoreSeen(const Records<EventPromotionMissionData>& missions, bool (*seen)(const EventPromotionMissionData&)) {
    std::vector<std::string> ids;
    for (const auto& mission : missions)
        if (mission->IsClaimable() && seen(*mission)) ids.push_back(std::to_string(mission->Data->quest_idn));
    PlayerPrefsInfo::SetKeyByAccount(SeenMissionsKey, ids);
}

}  // namespace

bool EventPromotionMissionData::IsComplete() const {
    const auto* row = RowOf(*this);
    return row && Data->progress_value >= row->ConditionCount;
}

// For a taken mission, created_at is the time at which it was taken.
DateTime EventPromotionMissionData::Time_ResetQuest() const {
    const auto* row = RowOf(*this);
    return Data->created_at + TimeSpan::Days(row ? row->QuestDurationDay : 0);
}

void EventPromotion::SetData(ConnectAck& answer) {
    const int earlierEvent = EventIDN();
    Info = answer.event_promotion_info;
    Data = answer.event_promotion_data;

    Records<EventPromotionMissionData> missions;  // those already held stay the same objects, for the open screens
    for (const auto& quest : answer.event_promotion_quest_data) {
        missions.push_back(FindMission(quest->quest_idn));
        Require(missions.back()).Data = quest;
    }
    List_MissionData = std::move(missions);
    WaitForNextReturn();

    // Each end is announced once, however often the connection is restored afterwards.
    if (EventIDN() != earlierEvent && EventIDN() != 0) {
        m_progressEnd.Set(Info->ProgressEndAt, Call<&EventPromotion::OnProgressEnded>(this));
        m_bannerEnd.Set(Info->BannerEndAt, Call<&EventPromotion::OnBannerEnded>(this));
    }
    m_goodsUpdated.Raise();  // a reconnection may bring tokens whose answer was lost
    Notify();
}

bool EventPromotion::IsActive() const {
    const DateTime now = ServerTime();
    return Info && Info->BannerStartAt <= now && now < Info->BannerEndAt;
}

DateTime EventPromotion::BuyProductEndAt() const {
    constexpr TimeSpan TimeToFinishAPurchase = TimeSpan::Minutes(30);
    return EventIDN() != 0 ? Info->BannerEndAt - TimeToFinishAPurchase : ServerTime();
}

// ---- tokens

int64_t* EventPromotion::Tokens(eEventTokenType type) const {
    if (!Data || type == eEventTokenType::None) return nullptr;
    return type == eEventTokenType::Normal ? &Data->normal_value : &Data->rare_value;
}

int64_t EventPromotion::Get_PromotionGoods(eEventTokenType type) const {
    const int64_t* held = Tokens(type);
    return held ? *held : 0;
}

void EventPromotion::Add_PromotionGoods(eEventTokenType type, int64_t amount, bool notify) {
    if (int64_t* held = Tokens(type)) *held += amount;
    if (notify) m_goodsUpdated.Raise();
}

void EventPromotion::Add_PromotionGoods(const Records<pd_EventToken>& tokens, bool notify) {
    for (const auto& token : tokens) {
        KXUtil::Log("Add_PromotionGoods : {0}, {1}", token->token_type, token->token_value);
        Add_PromotionGoods(token->token_type, token->token_value, false);
    }
    if (notify) m_goodsUpdated.Raise();
}

// ---- missions

std::shared_ptr<EventPromotionMissionData> EventPromotion::FindMission(int questIDN) const {
    for (const auto& mission : List_MissionData)
        if (mission->Data->quest_idn == questIDN) return mission;
    return nullptr;
}

void EventPromotion::Add_PromotionMission(const Records<pd_EventPromotionQuestData>& progress) {
    std::vector<int> completed, changed;
    for (const auto& quest : progress) {
        auto mission = FindMission(quest->quest_idn);
        if (mission && mission->Data->progress_value == quest->progress_value) continue;
        const bool wasComplete = mission && mission->IsComplete();
        if (mission) {
            *mission->Data = *quest;  // also the taken state: the server may have brought the mission back already
        } else {
            mission = List_MissionData.emplace_back(std::make_shared<EventPromotionMissionData>());
            mission->Data = Login().event_promotion_quest_data.emplace_back(quest);
        }
        changed.push_back(quest->quest_idn);
        if (mission->IsComplete() && !wasComplete) completed.push_back(quest->quest_idn);
    }
    WaitForNextReturn();
    if (!completed.empty()) m_missionsCompleted.Raise(completed);
    if (!changed.empty()) m_missionsChanged.Raise(changed);
}

void EventPromotion::GetReward_PromotionMission(int questIDN) {
    const auto mission = FindMission(questIDN);
    if (!mission) return;
    mission->Data->is_rewarded = true;
    mission->Data->created_at = ServerTime();
    StoreSeen(List_MissionData, IsSeen);  // so that its next completion is marked again
    WaitForNextReturn();
    m_missionsChanged.Raise({questIDN});
}

void EventPromotion::SortQuest() {
    std::ranges::sort(List_MissionData, {}, [](const auto& mission) {
        return std::tuple(mission->Data->is_rewarded, !mission->IsClaimable(), mission->Data->quest_idn);
    });
}

void EventPromotion::WaitForNextReturn() {
    m_nextReturn.Cancel();
    for (const auto& mission : List_MissionData)
        if (mission->Data->is_rewarded)
            m_nextReturn.SetIfEarlier(mission->Time_ResetQuest(), Call<&EventPromotion::OnMissionsReturned>(this));
}

void EventPromotion::OnMissionsReturned() {
    std::vector<int> returned;
    for (const auto& mission : List_MissionData) {
        if (!mission->Data->is_rewarded || ServerTime() < mission->Time_ResetQuest()) continue;
        mission->Data->is_rewarded = false;
        mission->Data->progress_value = 0;
        returned.push_back(mission->Data->quest_idn);
    }
    WaitForNextReturn();
    if (!returned.empty()) m_missionsChanged.Raise(returned);
}

// ---- notice marks

bool EventPromotion::Get_AlramMission() const {
    return std::ranges::any_of(List_MissionData,
                               [](const auto& mission) { return mission->IsClaimable() && !IsSeen(*mission); });
}

bool EventPromotion::IsTabUnseen(std::string_view key) const {
    return EventIDN() != 0 && PlayerPrefsInfo::GetIntByAccount(key) != EventIDN();
}

bool EventPromotion::Get_AlramChest() const { return IsTabUnseen(SeenChestTabKey); }
bool EventPromotion::Get_AlramBuy() const { return IsTabUnseen(SeenBuyTabKey); }

void EventPromotion::Confirm_AlramMission() const {
    StoreSeen(List_MissionData, [](const EventPromotionMissionData& /*mission*/) { return true; });
}

void EventPromotion::Confirm_AlramChest() const { PlayerPrefsInfo::SetKeyByAccount(SeenChestTabKey, EventIDN()); }
void EventPromotion::Confirm_AlramBuy() const { PlayerPrefsInfo::SetKeyByAccount(SeenBuyTabKey, EventIDN()); }

}  // namespace ClientGameData
