#pragma once
// A batter's or runner's stats in the substitution popup, compared with another's.
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"

class KXUIInGameToPlayerStat;

class KXUIChangePlayerToAttackPlayerInfo : public KXUIInGameToPlayerInfo {
public:
    void SetPlayerInfo(KXActor& actor, const KXActor* compared) override;

    Ref<KXUIInGameToPlayerStat> m_pPowerStat, m_pContactStat, m_pSpeedStat, m_pThrowStat, m_pDefenseStat, m_pHealthStat;
    FIELDS_AFTER(KXUIInGameToPlayerInfo, m_pPowerStat, m_pContactStat, m_pSpeedStat, m_pThrowStat, m_pDefenseStat,
                 m_pHealthStat)
};
