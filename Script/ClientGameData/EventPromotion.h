#pragma once
// The running event promotion: its tokens, its missions and its notice marks.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Events.h"

namespace PacketData {
struct pd_EventToken;
}

namespace ClientGameData {

struct EventPromotionMissionData {
    std::shared_ptr<PacketData::pd_EventPromotionQuestData> Data;

    bool IsComplete() const;
    bool IsClaimable() const { return IsComplete() && !Data->is_rewarded; }
    DateTime Time_ResetQuest() const;  // when a taken mission comes back
};

class EventPromotion : public BaseData {
public:
    using QuestIDs = const std::vector<int>&;

    void SetData(ConnectAck& answer) override;

    bool IsActive() const;
    DateTime BuyProductEndAt() const;

    // ---- tokens
    int64_t Get_PromotionGoods(eEventTokenType type) const;
    bool Check_EnoughGoods(eEventTokenType type, int64_t price) const { return Get_PromotionGoods(type) >= price; }
    void Add_PromotionGoods(eEventTokenType type, int64_t amount, bool notify);  // negative to spend
    void Add_PromotionGoods(const Records<PacketData::pd_EventToken>& tokens, bool notify);

    // ---- missions
    void Add_PromotionMission(const Records<PacketData::pd_EventPromotionQuestData>& progress);
    void GetReward_PromotionMission(int questIDN);
    void SortQuest();  // claimable ones first, then running ones, then taken ones

    // ---- notice marks
    bool Get_AlramMission() const;
    bool Get_AlramChest() const;
    bool Get_AlramBuy() const;
    bool Get_AlramBanner() const { return Get_AlramMission() || Get_AlramChest() || Get_AlramBuy(); }
    void Confirm_AlramMission() const;
    void Confirm_AlramChest() const;
    void Confirm_AlramBuy() const;

    void AddHandler_UpdateGoods(Callback<> action) { m_goodsUpdated.Add(std::move(action)); }
    void AddHandler_CompleteMission(Callback<QuestIDs> action) { m_missionsCompleted.Add(std::move(action)); }
    void RemoveHandler_CompleteMission(const Callback<QuestIDs>& action) { m_missionsCompleted.Remove(action); }
    void AddHandler_RefreshMission(Callback<QuestIDs> action) { m_missionsChanged.Add(std::move(action)); }
    void AddHandler_TimeOverEventProgress(Callback<> action) { m_progressEnded.Add(std::move(action)); }
    void AddHandler_TimeOverEventBanner(Callback<> action) { m_bannerEnded.Add(std::move(action)); }

    std::shared_ptr<PacketData::pd_EventPromotion> Info;      // none or an empty record without an event
    std::shared_ptr<PacketData::pd_EventPromotionData> Data;  // the same
    Records<EventPromotionMissionData> List_MissionData;

private:
    int EventIDN() const { return Info ? Info->EventIDN : 0; }
    int64_t* Tokens(eEventTokenType type) const;
    std::shared_ptr<EventPromotionMissionData> FindMission(int questIDN) const;
    bool IsTabUnseen(std::string_view key) const;
    void WaitForNextReturn();
    void OnMissionsReturned();
    void OnProgressEnded() { m_progressEnded.Raise(); }
    void OnBannerEnded() { m_bannerEnded.Raise(); }

    ServerAlarm m_nextReturn, m_progressEnd, m_bannerEnd;
    Event<> m_goodsUpdated{this}, m_progressEnded{this}, m_bannerEnded{this};
    Event<QuestIDs> m_missionsCompleted{this}, m_missionsChanged{this};
};

}  // namespace ClientGameData
