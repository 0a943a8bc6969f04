#include "Script/Data/Rules/CalcStatPlayer.h"

#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Framework/Single.h"

PacketData::pd_PlayerStatData CalcStatPlayer(const StaticData::sd_PlayerCard& playerCard, int cardLevel,
                                             int userLevel) {
    CardUpgradeTable& upgrade = TableOf<CardUpgradeTable>();
    auto atLevel = [&](float baseStat) {
        return static_cast<float>(upgrade.GetStat(static_cast<int>(baseStat), cardLevel));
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
    if (userLevel > 0) stats.AddStat(TableOf<UserLevelTable>().Get_AddStat(userLevel, 1));
    return stats;
}

int BaseCradeLv(eCardGrade grade) {
    switch (grade) {
    case eCardGrade::Rare: return 3;
    case eCardGrade::Epic: return 6;
    case eCardGrade::Legendary: return 9;
    default: return 1;
    }
}
