#include "Script/Match/Ball/Skill/KXSkillJumpCatchThrow.h"

#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eStateToDefender;

eStateToDefender KXSkillJumpCatchThrow::ExchangeActionBySkill(KXPlayerInfo* info, eStateToDefender state) {
    if (state == FielderR_Skill_Zef_JumpCatch_Backhand || state == FielderR_Skill_Zef_JumpCatch_Forehand ||
        state == FielderR_Skill_Zef_JumpCatch_Front) {
        info->SkillRecordInfo.SetSkillRecord(eSkillRecord::Zef_ThrowSkill, 1);
        info->SkillRecordInfo.SetSkillRecord(eSkillRecord::Zef_SpeedUP, 0);
    }
    return KXSkill::ExchangeActionBySkill(info, state);
}

void KXSkillJumpCatchThrow::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if (next != eGameStep::InPlayReady) return;
    RecordOf(action).SetSkillRecord(eSkillRecord::Zef_ThrowSkill, 0);
    RecordOf(action).SetSkillRecord(eSkillRecord::Zef_SpeedUP, 1);
}
