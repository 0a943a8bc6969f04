#include "Script/Match/Presentation/Effects/BallEffects.h"

#include "Script/Data/Rules/HardValueTable.h"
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

void PlayAt(eCommonEffect effect, Vec3 pos, float seconds = 0) {
    Single::Effect()->PlayEffectCommon(effect, pos, Quat{}, NameOf(effect), seconds);
}

}  // namespace

bool BallEffects::IsClay(Vec3 pos) {
    // Metres along the lines to first and to third base.
    const float toFirst = (pos.z + pos.x) * 0.70710678f, toThird = (pos.z - pos.x) * 0.70710678f;
    const bool isInSquare = toFirst > GrassFrom && toFirst < GrassTo && toThird > GrassFrom && toThird < GrassTo;
    return !isInSquare && Distance(pos.Flat(), InfieldCentre) < InfieldRadius;
}

void BallEffects::ExcuteEffects(KXBall& ball) {
    const HitFlyBallInfo& fly = ball.HitFlyInfo();
    const HitInfo* hit = fly.m_pHitInfo.get();
    if (!hit) return;
    const auto& data = hit->m_pHitData;
    ExcuteEffect_Batting(ball, fly.HitDecision(), true, hit->m_bIsBunt, data && data->m_bBatBroken,
                         data && data->m_bDistanceUp);
}

void BallEffects::ExcuteEffect_Batting(KXBall& ball, eDecisionToHit decision, bool isHit, bool isBunt, bool breaksBat,
                                       bool fliesFarther) {
    if (!isHit) return;
    eCommonEffect effect = eCommonEffect::None;
    if (decision == eDecisionToHit::Hits || decision == eDecisionToHit::Foul) {
        if (!breaksBat) effect = GetEffectToBuntHit(ball, isBunt);
    } else {
        effect = decision == eDecisionToHit::HomeRun || decision == eDecisionToHit::NodoubtHomeRun
                     ? eCommonEffect::Fx_Homerun_hit
                     : eCommonEffect::None;
    }
    const Vec3 pos = GetContactPos(ball);
    if (const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
        pitcher && effect != eCommonEffect::None)
        PlayAt(pitcher->m_bPowerBall == eBallPower::Ball_ControlUpBallPowerDown ? eCommonEffect::FX_Skill_Hesketh_03
                                                                                : effect,
               pos);
    if (fliesFarther) PlayAt(eCommonEffect::FX_Skill_Nils_01, pos);
    if (Single::GameState()->m_bIsUserAttacker && GetCurveSkill(ball) == eSkillCondition::CurveShot)
        PlayAt(eCommonEffect::FX_Skill_Tilde_03, pos, 1);
}

Vec3 BallEffects::GetContactPos(KXBall& ball) {
    const HitInfo* hit = ball.HitFlyInfo().m_pHitInfo.get();
    const Vec3 ballPos = hit ? hit->m_vHitPos : ball.GetPositionToWorld();
    return {ballPos.x, ballPos.y, ContactDepth};
}

eCommonEffect BallEffects::GetEffectToBuntHit(KXBall& ball, bool isBunt) {
    using enum eCommonEffect;
    if (isBunt) return Fx_Bunt_hit;
    if (const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter()) {
        const KXPlayerInfo& info = *hitter->Info();
        if (info.CheckSkillCondition(eSkillCondition::FastballBuff) &&
            KXHardKXT::IsFastBall(ball.PitchInfo().PitchType()) && ball.GetBoundPos(0).Length() > FarHit)
            return FX_Skill_Ashby_02;
        constexpr std::pair<eSkillCondition, eCommonEffect> Skills[] = {
            {eSkillCondition::JustTimingBuff, FX_Skill_Teo_01},
            {eSkillCondition::PitchPrediction, FX_Skill_Solange_03},
            {eSkillCondition::GuessHitting, FX_Skill_Merrit_02},
            {eSkillCondition::OneTimeSwing, FX_Skill_Lucan_02}};
        for (const auto& [condition, effect] : Skills)
            if (info.SkillRecordInfo.nSkillStateValue == info.Card().Skill1 && info.IsOnCondition(condition))
                return effect;
    }
    return ball.IsInGroundToFirstBound() ? Fx_Simple_Hit : Fx_Normal_Hit;
}

void BallEffects::ExecuteEffect_BallBound_FenceBound(eStadiumCollider collider, Vec3 pos) {
    if (collider == eStadiumCollider::People || collider == eStadiumCollider::HomeRunZone)
        return PlayAt(eCommonEffect::Fx_HomerunBounce, pos);
    if (collider != eStadiumCollider::Fence) EffectShow::Play(IsClay(pos) ? "Fx_Bounce" : "Fx_BounceGrass", pos);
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

std::string_view BallEffects::GetTrail(KXBall& ball) {
    if (!Single::HardValue()->b_IsTrailEffect) return "";
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    const bool isPowerPitch = pitcher && pitcher->m_iPitchingPower == Power::Chosen,
               isPowerSwing = hitter && hitter->m_iHitterPower == Power::Chosen;
    if (ball.IsState(eBallState::Pitch)) {
        if (isPowerPitch) return "Fx_Red";
        return KXHardKXT::IsFastBall(ball.PitchInfo().PitchType())
                   ? ""
                   : "Fx_Beads";  // one that bends leaves its path behind
    }
    if (!ball.IsStates({eBallState::HitToFly, eBallState::Throw, eBallState::ErrorCatch}) || !ball.IsTrailEnable())
        return "";
    if (ball.HitFlyInfo().IsDecisionToHomerun()) return "Fx_Sparkle";
    return isPowerPitch && isPowerSwing ? "Fx_Yellow" : isPowerPitch ? "Fx_Red" : isPowerSwing ? "Fx_Blue" : "";
}
