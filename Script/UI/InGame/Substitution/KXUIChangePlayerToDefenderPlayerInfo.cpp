#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefenderPlayerInfo.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"

std::string KXUIChangePlayerToDefenderPlayerInfo::GetWordToControl(float control) {
    constexpr float Low = 40, Fair = 80;
    return KFSLocalization::Get(control <= Low    ? "Ingame_Change_Low"
                                : control <= Fair ? "Ingame_Change_Fair"
                                                  : "Ingame_Change_High");
}

void KXUIChangePlayerToDefenderPlayerInfo::SetPlayerInfo(KXActor& actor, const KXActor* compared) {
    KXUIInGameToPlayerInfo::SetPlayerInfo(actor, compared);
    constexpr float NoStat = KXUIInGameToPlayerStat::NoStat;
    const HardValueTable& values = *Single::HardValue();
    const KXPlayerInfo &info = *actor.Info(), *other = compared ? compared->Info() : nullptr;
    const std::vector<ePitchType> types = info.GetPitchType();
    for (size_t i = 0; i < pitches.size(); ++i) {
        pitches[i]->Object().SetActive(i < types.size());
        if (i >= types.size()) continue;
        const ePitchType type = types[i];
        const float otherStat =
            other && other->IsPitchType(type) ? static_cast<float>(MatchFacts::PitchRating(*other, type)) : NoStat;
        pitches[i]->SetStatToPitch(Upper(KXHardKXT::GetStrToPitchType(type)),
                                   static_cast<float>(MatchFacts::PitchRating(info, type)), otherStat,
                                   static_cast<float>(values.i_MaxPlayerStat_Visual));
    }
    if (m_pControlStat)
        m_pControlStat->SetStatToControl(GetWordToControl(info.ViewControl()), info.ViewControl(),
                                         other ? other->ViewControl() : NoStat);
    if (m_pHealthStat)
        m_pHealthStat->SetStat(info.Health, other ? other->Health : NoStat,
                               static_cast<float>(values.i_MaxPlayerHealth));
}

DESCRIBE(KXUIChangePlayerToDefenderPlayerInfo)
