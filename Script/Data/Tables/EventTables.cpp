#include "Script/Data/Tables/EventTables.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/YearlyRows.h"

void EventModeTable::Read(KXTableFile& file) {
    auto rows = file.Sheet<StaticData::sd_EventModeBanPlayer>("EventModeBanPlayer");
    for (StaticData::sd_EventModeBanPlayer& row : rows) row.Restructure();
    BanPlayerInfo = RowsByKey(std::move(rows), &StaticData::sd_EventModeBanPlayer::EventType);
    using Mode = StaticData::sd_EventMode;
    m_Schedule = RepeatYearly(file.Sheet<Mode>("EventModeSetup"), &Mode::EventIDN, &Mode::StartAt, &Mode::EndAt);
}

eEventModeType EventModeTable::GetEventType(PacketData::eLineupType lineUP) {
    return lineUP == PacketData::eLineupType::EventMode_FullCount ? eEventModeType::FullCount : eEventModeType::None;
}

bool EventModeTable::IsBanPlayer(PacketData::eLineupType lineUP, int playerIDN) const {
    if (GetEventType(lineUP) == eEventModeType::None) return false;
    const auto* bans = BanPlayerInfo->Find(GetEventType(lineUP));
    return bans &&
           std::find(bans->m_BanPlayerIDN.begin(), bans->m_BanPlayerIDN.end(), playerIDN) != bans->m_BanPlayerIDN.end();
}

bool EventModeTable::IsBanPlayer(PacketData::eLineupType lineUP, std::span<const int> playerIDNs) const {
    return std::any_of(playerIDNs.begin(), playerIDNs.end(), [&](int idn) { return IsBanPlayer(lineUP, idn); });
}

std::vector<std::string> EventModeTable::GetBannedPlayerList(PacketData::eLineupType lineUP) const {
    std::vector<std::string> names;
    if (const auto* bans = BanPlayerInfo->Find(GetEventType(lineUP)))
        for (int idn : bans->m_BanPlayerIDN)
            if (const auto* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(idn))
                names.push_back(KFSLocalization::GetPlayerName(card->PlayerName));
    return names;
}

void EventPromotionTable::Read(KXTableFile& file) {
    using Row = PacketData::pd_EventPromotion;
    mEventPromotionData = RepeatYearly(file.Sheet<Row>("EventPromotion"), &Row::EventIDN, &Row::BannerStartAt,
                                       &Row::ProgressEndAt, &Row::BannerEndAt);
    mEventPromotionQuestData = file.Sheet<StaticData::sd_EventPromotionQuest>("EventPromotionQuest");
}
