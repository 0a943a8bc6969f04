#include "Script/Match/Presentation/Effects/BallEffects.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/Effects/EffectShow.h"

namespace {

constexpr float ContactDepth = 0.8f;  // metres before the plate
constexpr float FarHit = 80;          // metres to the first bound
constexpr float InfieldRadius = 28.96f, GrassFrom = 2.5f, GrassTo = 25;
constexpr Vec3 InfieldCentre{0, 0, 18.44f};

void PlayAt(eCommonEffect eEffect, Vec3 vPos, float fSeconds = 0) {
    Single::Effect()->PlayEffectCommon(eEffect, vPos, Quat{}, NameOf(eEffect), fSeconds);
}

}  // namespace

bool BallEffects::IsClay(Vec3 vPos) {
    const float fToFirst = (vPos.z + vPos.x) * 0.70710678f, fToThird = (vPos.z - vPos.x) * 0.70710678f;
    const bool bSquare = fToFirst > GrassFrom && fToFirst < GrassTo && fToThird > GrassFrom && fToThird < GrassTo;
    return !bSquare && Distance(vPos.Flat(), InfieldCentre) < InfieldRadius;
}

void BallEffects::ExcuteEffects(KXBall& cBall) {
    const HitFlyBallInfo& cFly = cBall.HitFlyInfo();
    const HitInfo* pHit = cFly.m_pHitInfo.get();
    if (!pHit) return;
    const auto& pData = pHit->m_pHitData;
    ExcuteEffect_Batting(cBall, cFly.HitDecision(), true, pHit->m_bIsBunt, pData && pData->m_bBatBroken,
                         pData && pData->m_bDistanceUp);
}

void BallEffects::ExcuteEffect_Batting(KXBall& cBall, eDecisionToHit eDecision, bool bHitting, bool bBunt,
                                       bool bBatBroken, bool bDistanceUp) {
    if (!bHitting) return;
    eCommonEffect eEffect = eCommonEffect::None;
    if (eDecision == eDecisionToHit::Hits || eDecision == eDecisionToHit::Foul) {
        if (!bBatBroken) eEffect = GetEffectToBuntHit(cBall, bBunt);
    } else {
        eEffect = eDecision == eDecisionToHit::HomeRun || eDecision == eDecisionToHit::NodoubtHomeRun
                      ? eCommonEffect::Fx_Homerun_hit
                      : eCommonEffect::None;
    }
    const Vec3 vPos = GetContactPos(cBall);
    if (const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
        pPitcher && eEffect != eCommonEffect::None)
        PlayAt(pPitcher->m_bPowerBall == eBallPower::Ball_ControlUpBallPowerDown ? eCommonEffect::FX_Skill_Hesketh_03
                                                                                 : eEffect,
               vPos);
    if (bDistanceUp) PlayAt(eCommonEffect::FX_Skill_Nils_01, vPos);
    if (Single::GameState()->m_bIsUserAttacker && GetCurveSkill(cBall) == eSkillCondition::CurveShot)
        PlayAt(eCommonEffect::FX_Skill_Tilde_03, vPos, 1);
}

Vec3 BallEffects::GetContactPos(KXBall& cBall) {
    const HitInfo* pHit = cBall.HitFlyInfo().m_pHitInfo.get();
    const Vec3 vBall = pHit ? pHit->m_vHitPos : cBall.GetPositionToWorld();
    return {vBall.x, vBall.y, ContactDepth};
}

eCommonEffect BallEffects::GetEffectToBuntHit(KXBall& cBall, bool bBunt) {
    using enum eCommonEffect;
    if (bBunt) return Fx_Bunt_hit;
    if (const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter()) {
        const KXPlayerInfo& cInfo = *pHitter->Info();
        if (cInfo.CheckSkillCondition(eSkillCondition::FastballBuff) &&
            KXHardKXT::IsFastBall(cBall.PitchInfo().PitchType()) && cBall.GetBoundPos(0).Length() > FarHit)
            return FX_Skill_Ashby_02;
        constexpr std::pair<eSkillCondition, eCommonEffect> Skills[] = {
            {eSkillCondition::JustTimingBuff, FX_Skill_Teo_01},
            {eSkillCondition::PitchPrediction, FX_Skill_Solange_03},
            {eSkillCondition::GuessHitting, FX_Skill_Merrit_02},
            {eSkillCondition::OneTimeSwing, FX_Skill_Lucan_02}};
        for (const auto& [eCondition, eEffect] : Skills)
            if (cInfo.SkillRecordInfo.nSkillStateValue == cInfo.Card().Skill1 && cInfo.IsOnCondition(eCondition))
                return eEffect;
    }
    return cBall.IsInGroundToFirstBound() ? Fx_Simple_Hit : Fx_Normal_Hit;
}

void BallEffects::ExecuteEffect_BallBound_FenceBound(eStadiumCollider eCollider, Vec3 vPos) {
    if (eCollider == eStadiumCollider::People || eCollider == eStadiumCollider::HomeRunZone)
        return PlayAt(eCommonEffect::Fx_HomerunBounce, vPos);
    if (eCollider != eStadiumCollider::Fence) EffectShow::Play(IsClay(vPos) ? "Fx_Bounce" : "Fx_BounceGrass", vPos);
}

eSkillCondition BallEffects::GetCurveSkill(KXBall& ball) {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    const HitInfo* hit = ball.HitFlyInfo().m_pHitInfo.get();
    if (!hitter || !hit || hit->m_vDirection.z == 0 || hitter->Info()->SkillRecordInfo.nSkillStateValue < 0)
        return eSkillCondition::None;
    const float height = hit->m_vDirection.y * 45 / hit->m_vDirection.z;
    return hitter->Info()->IsCurveShotSkill(height, hit->m_fPower)       ? eSkillCondition::CurveShot
           : hitter->Info()->IsLeftCurveShotSkill(height, hit->m_fPower) ? eSkillCondition::LeftCurveShot
                                                                         : eSkillCondition::None;
}

void BallEffects::ToggleBallFocusEffect() { Single::Effect()->StopCommonEffect(eCommonEffect::FX_BallFocus); }

std::string_view BallEffects::GetTrail(KXBall& cBall) {
    if (!Single::HardValue()->b_IsTrailEffect) return "";
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    const bool bPitch = pPitcher && pPitcher->m_iPitchingPower == Power::Chosen,
               bSwing = pHitter && pHitter->m_iHitterPower == Power::Chosen;
    if (cBall.IsState(eBallState::Pitch)) {
        if (bPitch) return "Fx_Red";
        return KXHardKXT::IsFastBall(cBall.PitchInfo().PitchType())
                   ? ""
                   : "Fx_Beads";  // one that bends leaves its path behind
    }
    if (!cBall.IsStates({eBallState::HitToFly, eBallState::Throw, eBallState::ErrorCatch}) || !cBall.IsTrailEnable())
        return "";
    if (cBall.HitFlyInfo().IsDecisionToHomerun()) return "Fx_Sparkle";
    return bPitch && bSwing ? "Fx_Yellow" : bPitch ? "Fx_Red" : bSwing ? "Fx_Blue" : "";
}
