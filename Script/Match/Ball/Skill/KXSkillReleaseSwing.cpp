/*
 * Keeps a swing charge in line with the batter's states and turns it into power. Entering a state
 * that ends the charge clears the charged flag and stops the charge effects, and InPlayReady sets
 * the step back to 0. GetSkillStat gives power only while the charging record is set.
 */
#include "Script/Match/Ball/Skill/KXSkillReleaseSwing.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

// The range relies on the order of declaration in eStateToHitter: a state inserted between its two
// ends would end the charge as well.
bool EndsCharge(eStateToHitter state) {
    using enum eStateToHitter;
    return (state >= RapidSwing_N && state <= SwingAirOutLow_Out_02) || state == Idle_N || state == BuntReady ||
           state == LookingOther || state == LookingInside || state == SideHitArea;
}

}  // namespace

eStateToHitter KXSkillReleaseSwing::ExchangeActionBySkill(KXPlayerInfo* info, eStateToHitter state) {
    using enum eCommonEffect;
    if (EndsCharge(state)) {
        info->SkillRecordInfo.SetSkillRecord(eSkillRecord::Ike_Charged, 0);
        for (eCommonEffect effect : {FX_Skill_Ike_02, FX_Skill_Ike_02_1, FX_Skill_Ike_02_2})
            KXAction::StopEffect(effect);
    }
    // The base class still decides which state results; the charge is only cleaned up on the way.
    return KXSkill::ExchangeActionBySkill(info, state);
}

void KXSkillReleaseSwing::StepListener(KXAction* action, eGameStep, eGameStep next) {
    using enum eCommonEffect;
    if (next == eGameStep::EnterHitter) {
        for (eCommonEffect effect : {FX_Skill_Ike_01A, FX_Skill_Ike_01B, FX_Skill_Ike_01C, FX_Skill_Ike_02,
                                     FX_Skill_Ike_02_1, FX_Skill_Ike_02_2})
            KXAction::PreLoadEffect(effect);
    } else if (next == eGameStep::InPlayReady) {
        RecordOf(action).SetSkillRecord(eSkillRecord::Ike_Step, 0);
        if (MatchNow::Attacks(*action->Info())) StatPanel::ResetHitterInfo();
    }
}

int KXSkillReleaseSwing::GetSkillStat(KXPlayerInfo* info, eStatType stat) {
    if (stat != eStatType::Power || info->SkillRecordInfo.GetSkillRecord(eSkillRecord::Ike_Charging) < 1) return 0;
    const int step = info->SkillRecordInfo.GetSkillRecord(eSkillRecord::Ike_Step);
    // Steps 1, 2 and 3 read special values 2, 4 and 6; step 0 gives nothing.
    return step >= 1 && step <= 3 ? Special(info, 2 * step) : 0;
}
