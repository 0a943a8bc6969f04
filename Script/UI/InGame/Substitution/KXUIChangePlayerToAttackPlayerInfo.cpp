#include "Script/UI/InGame/Substitution/KXUIChangePlayerToAttackPlayerInfo.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"

void KXUIChangePlayerToAttackPlayerInfo::SetPlayerInfo(KXActor& cActor, const KXActor* pCompared) {
    KXUIInGameToPlayerInfo::SetPlayerInfo(cActor, pCompared);
    const auto Set = [&](KXUIInGameToPlayerStat* pBar, auto stat, int iMax) {
        if (!pBar) return;
        const float fOther = pCompared ? std::invoke(stat, *pCompared->Info()) : KXUIInGameToPlayerStat::NoStat;
        pBar->SetStat(std::invoke(stat, *cActor.Info()), fOther, static_cast<float>(iMax));
    };
    const int iMax = Single::HardValue()->i_MaxPlayerStat_Visual;
    Set(m_pPowerStat, &KXPlayerInfo::ViewPower, iMax);
    Set(m_pContactStat, &KXPlayerInfo::ViewContact, iMax);
    Set(m_pSpeedStat, &KXPlayerInfo::ViewRunSpeed, iMax);
    Set(m_pThrowStat, &KXPlayerInfo::ViewThrowing, iMax);
    Set(m_pDefenseStat, &KXPlayerInfo::ViewDefend, iMax);
    Set(m_pHealthStat, &KXPlayerInfo::Health, Single::HardValue()->i_MaxPlayerHealth);
}

DESCRIBE(KXUIChangePlayerToAttackPlayerInfo)
