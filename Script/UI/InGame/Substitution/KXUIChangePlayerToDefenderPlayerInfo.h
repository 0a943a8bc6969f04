#pragma once
// A pitcher's stats in the substitution popup, compared with another's.
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"

class KXUIInGameToPlayerStat;

class KXUIChangePlayerToDefenderPlayerInfo : public KXUIInGameToPlayerInfo {
public:
    void SetPlayerInfo(KXActor& actor, const KXActor* compared) override;
    static std::string GetWordToControl(float control);

    Ref<KXUIInGameToPlayerStat> m_pControlStat, m_pHealthStat;
    std::vector<Ref<KXUIInGameToPlayerStat>> pitches;
    FIELDS_AFTER(KXUIInGameToPlayerInfo, m_pControlStat, m_pHealthStat, pitches)
};
