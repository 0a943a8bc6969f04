#include "Script/Data/Model/CalcStatPlayer.h"

#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/UserLevelTable.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Data/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"
#include "Script/Session/ServerTime.h"

PacketData::pd_PlayerStatData CalcStatPlayer(const StaticData::sd_PlayerCard& playerCard, int cardLevel,
                                             int userLevel) {
    auto* pUpgrade = Single::TableData()->GetTable<CardUpgradeTable>();
    auto atLevel = [&](float fBase) {
        return static_cast<float>(pUpgrade->GetStat(static_cast<int>(fBase), cardLevel));
    };
    PacketData::pd_PlayerStatData stats;
    stats.Power = atLevel(playerCard.Power);
    stats.Contact = atLevel(playerCard.Contact);
    stats.RunSpeed = atLevel(playerCard.RunSpeed);
    stats.Throwing = atLevel(playerCard.Throwing);
    stats.Defend = atLevel(playerCard.Defend);
    stats.Control = atLevel(playerCard.Control);
    stats.Stamina = atLevel(playerCard.Stamina);
    stats.Velocity = atLevel(playerCard.Velocity);
    stats.Movement = atLevel(playerCard.Movement);
    stats.Spin = atLevel(playerCard.Spin);
    if (userLevel > 0) stats.AddStat(Single::TableData()->GetTable<UserLevelTable>()->Get_AddStat(userLevel, 1));
    return stats;
}
PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData, int userLevel, bool isBoost) {
    const StaticData::sd_PlayerCard* pCard =
        Single::TableData()->GetTable<PlayerCardTable>()->Get_BasePlayerCardData(playerData.player_idn);
    if (!pCard) return {};
    int iBoost = isBoost ? GetBoostLevel(playerData.player_idn) : 0;
    return CalcStatPlayer(*pCard, iBoost != 0 ? iBoost : playerData.player_level, userLevel);
}

int GetBoostLevel(int iCardID) {
    const auto& pAnswer = ServerInfo::Instance()->m_ConnectAck;
    if (!pAnswer) return 0;
    bool bRuns = std::any_of(pAnswer->player_level_boosting_schedule.begin(),
                             pAnswer->player_level_boosting_schedule.end(), [&](const auto& pBoost) {
                                 return pBoost && pBoost->player_idn == iCardID && pBoost->started_at <= ServerTime() &&
                                        ServerTime() < pBoost->GetEndTime();
                             });
    int iHighest = 0;
    if (bRuns)
        for (const auto& pPlayer : pAnswer->players)
            if (pPlayer && pPlayer->Data) iHighest = std::max<int>(iHighest, pPlayer->Data->player_level);
    return iHighest;
}
