#include "Script/ClientGameData/OwnedCardStats.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/ServerTime.h"

PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData, int userLevel, bool isBoost) {
    const StaticData::sd_PlayerCard* pCard =
        Single::TableData()->GetTable<PlayerCardTable>()->Get_BasePlayerCardData(playerData.player_idn);
    if (!pCard) return {};
    int iBoost = isBoost ? GetBoostLevel(playerData.player_idn) : 0;
    return CalcStatPlayer(*pCard, iBoost != 0 ? iBoost : playerData.player_level, userLevel);
}

int GetBoostLevel(int iCardID) {
    const auto& pAnswer = Single::Login()->m_ConnectAck;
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
