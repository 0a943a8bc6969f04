/*
 * Swaps the flying ball's trail for one of three effects, chosen by the part of the field the hit
 * goes to. Nothing happens for another trigger, a negative skill state, or a ball that is absent,
 * has bounced or has no hit data.
 */
#include "Script/Match/Ball/Skill/KXSkillLeftCurveShot.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"

void KXSkillLeftCurveShot::ActiveEffect(KXPlayerInfo* info, eEffectActive trigger) {
    using enum eCommonEffect;
    if (trigger != eEffectActive::Activate_Ball || info->SkillRecordInfo.nSkillStateValue < 0) return;
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || ball->IsBounceBall() || !ball->HitFlyInfo().m_pHitInfo) return;
    constexpr float Third = 1.0f / 3;
    // Ratios of -0.5, 0 and 0.5 give 01, 01_1 and 01_2; exactly a third still counts as the
    // middle.
    const float ratio = KXPlayerInfo::GetDirectionRatio(ball->HitFlyInfo().m_pHitInfo->m_vDirection);
    ball->SetActiveTrail(false);
    Single::Effect()->PlayEffectCommon(ratio < -Third  ? FX_Skill_Brandt_01
                                       : ratio > Third ? FX_Skill_Brandt_01_2
                                                       : FX_Skill_Brandt_01_1,
                                       ball->Object());
}
