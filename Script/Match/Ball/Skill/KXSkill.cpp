#include "Script/Match/Ball/Skill/KXSkill.h"

#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"

namespace {

struct Maker {
    eSkillCondition eCondition;
    std::shared_ptr<KXSkill> (*make)();
};
constexpr std::span<const Maker> Makers;  // the conditions that have an object of their own

}  // namespace

std::shared_ptr<KXSkill> KXSkill::Create(eSkillCondition eCondition) {
    for (const Maker& maker : Makers)
        if (maker.eCondition == eCondition) return maker.make();
    return nullptr;
}
void SkillTable::SetSkill(SkillData& data) { data.Skill = KXSkill::Create(data.Condition); }
std::string SkillData::GetHiddenSkillDescription(eDefensePosition position) const {
    return Skill ? Skill->HiddenSkillDescription(position) : std::string();
}

KXActionHitter* KXSkill::GetCurrentHitter(eEnterOrder eOrder) {
    KXTeam* pTeam = Single::Engine()->GetTeamToAttack();
    return pTeam ? pTeam->GetActionToHitter(eOrder) : nullptr;
}
KXActionDefender* KXSkill::GetCurrentDefender(eEnterOrder eOrder) {
    KXTeam* pTeam = Single::Engine()->GetTeamToDefense();
    return pTeam ? pTeam->GetActionToDefender(eOrder) : nullptr;
}
bool KXSkill::IsNowHitter(eEnterOrder eOrder) {
    KXActionHitter* pHitter = GetCurrentHitter(eOrder);
    return pHitter && pHitter == Single::Engine()->GetActionToNowHitter();
}
