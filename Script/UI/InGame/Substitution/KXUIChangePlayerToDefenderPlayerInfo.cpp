#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefenderPlayerInfo.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"

std::string KXUIChangePlayerToDefenderPlayerInfo::GetWordToControl(float fControl) {
    constexpr float Low = 40, Fair = 80;
    return KFSLocalization::Get(fControl <= Low    ? "Ingame_Change_Low"
                                : fControl <= Fair ? "Ingame_Change_Fair"
                                                   : "Ingame_Change_High");
}

void KXUIChangePlayerToDefenderPlayerInfo::SetPlayerInfo(KXActor& cActor, const KXActor* pCompared) {
    KXUIInGameToPlayerInfo::SetPlayerInfo(cActor, pCompared);
    constexpr float NoStat = KXUIInGameToPlayerStat::NoStat;
    const HardValueTable& values = *Single::HardValue();
    const KXPlayerInfo &info = *cActor.Info(), *pOther = pCompared ? pCompared->Info() : nullptr;
    const std::vector<ePitchType> listType = info.GetPitchType();
    for (size_t i = 0; i < pitches.size(); ++i) {
        pitches[i]->Object().SetActive(i < listType.size());
        if (i >= listType.size()) continue;
        const ePitchType eType = listType[i];
        const float fOther =
            pOther && pOther->IsPitchType(eType) ? static_cast<float>(MatchFacts::PitchRating(*pOther, eType)) : NoStat;
        pitches[i]->SetStatToPitch(Upper(KXHardKXT::GetStrToPitchType(eType)),
                                   static_cast<float>(MatchFacts::PitchRating(info, eType)), fOther,
                                   static_cast<float>(values.i_MaxPlayerStat_Visual));
    }
    if (m_pControlStat)
        m_pControlStat->SetStatToControl(GetWordToControl(info.ViewControl()), info.ViewControl(),
                                         pOther ? pOther->ViewControl() : NoStat);
    if (m_pHealthStat)
        m_pHealthStat->SetStat(info.Health, pOther ? pOther->Health : NoStat,
                               static_cast<float>(values.i_MaxPlayerHealth));
}

DESCRIBE(KXUIChangePlayerToDefenderPlayerInfo)
