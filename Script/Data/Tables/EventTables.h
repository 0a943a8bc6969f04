#pragma once
// The live events: who may not play in them, their promotions and missions.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Records/Events.h"

class EventModeTable : public KXFileTable<EventModeTable> {
public:
    EventModeTable() : KXFileTable("EventMode") {}
    void Read(KXTableFile& file);
    static eEventModeType GetEventType(PacketData::eLineupType lineUP);
    bool IsBanPlayer(PacketData::eLineupType lineUP, int playerIDN) const;
    bool IsBanPlayer(PacketData::eLineupType lineUP, std::span<const int> playerIDNs) const;  // any of them
    std::vector<std::string> GetBannedPlayerList(PacketData::eLineupType lineUP) const;       // names to show
    RowMap<eEventModeType, StaticData::sd_EventModeBanPlayer> BanPlayerInfo;
    RowList<StaticData::sd_EventMode> m_Schedule;  // by start; the client gets its schedule from the server
};

class EventPromotionTable : public KXFileTable<EventPromotionTable> {
public:
    EventPromotionTable() : KXFileTable("EventPromotion") {}
    void Read(KXTableFile& file);
    const StaticData::sd_EventPromotionQuest* Get_EventPromotionQuest(int questIDN) const {
        return FindRow(mEventPromotionQuestData, &StaticData::sd_EventPromotionQuest::QuestIDN, questIDN);
    }
    const PacketData::pd_EventPromotion* Get_EventPromotion(int eventIDN) const {
        return FindRow(mEventPromotionData, &PacketData::pd_EventPromotion::EventIDN, eventIDN);
    }
    const std::vector<PacketData::pd_EventPromotion>& Get_EventPromotionList() const { return *mEventPromotionData; }
    RowList<PacketData::pd_EventPromotion> mEventPromotionData;
    RowList<StaticData::sd_EventPromotionQuest> mEventPromotionQuestData;
};
