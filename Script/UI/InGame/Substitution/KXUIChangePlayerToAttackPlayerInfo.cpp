#include "Script/UI/InGame/Substitution/KXUIChangePlayerToAttackPlayerInfo.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"

void KXUIChangePlayerToAttackPlayerInfo::SetPlayerInfo(KXActor& actor, const KXActor* compared) {
    KXUIInGameToPlayerInfo::SetPlayerInfo(actor, compared);
    const auto Set = [&](KXUIInGameToPlayerStat* bar, auto stat, int max) {
        if (!bar) return;
        const float other = compared ? std::invoke(stat, *compared->Info()) : KXUIInGameToPlayerStat::NoStat;
        bar->SetStat(std::invoke(stat, *actor.Info()), other, static_cast<float>(max));
    };
    const int max = Single::HardValue()->i_MaxPlayerStat_Visual;
    Set(m_pPowerStat, &KXPlayerInfo::ViewPower, max);
    Set(m_pContactStat, &KXPlayerInfo::ViewContact, max);
    Set(m_pSpeedStat, &KXPlayerInfo::ViewRunSpeed, max);
    Set(m_pThrowStat, &KXPlayerInfo::ViewThrowing, max);
    Set(m_pDefenseStat, &KXPlayerInfo::ViewDefend, max);
    Set(m_pHealthStat, &KXPlayerInfo::Health, Single::HardValue()->i_MaxPlayerHealth);
}

DESCRIBE(KXUIChangePlayerToAttackPlayerInfo)
