#include "Script/Match/Presentation/Effects/SkillBallEffects.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

using enum eCommonEffect;

namespace {

constexpr eCommonEffect OnPitch[] = {FX_Skill_PowerSpin_Ball, FX_Skill_Balthus_04};
constexpr eCommonEffect Hooks[] = {FX_Skill_Brandt_01, FX_Skill_Brandt_01_1, FX_Skill_Brandt_01_2};
constexpr eCommonEffect UntilCaught[] = {FX_Skill_Power_Hitting, FX_Skill_Accurate_Throw_Ball, FX_Skill_Teo_02_2,
                                         FX_Skill_Tilde_01};
constexpr eCommonEffect Linked[] = {FX_Skill_Talon_01, FX_Skill_Talon_03, FX_Skill_Talon_04};

// True when one of them played.
bool Stop(std::span<const eCommonEffect> effects) {
    bool played = false;
    for (eCommonEffect effect : effects)
        if (Single::Effect()->IsPlayEffect(effect)) {
            Single::Effect()->StopCommonEffect(effect);
            played = true;
        }
    return played;
}
void PlayOn(KXBall& ball, eCommonEffect effect) { Single::Effect()->PlayEffectCommon(effect, ball.Object()); }
void PlayInsteadOfTrail(KXBall& ball, eCommonEffect effect) {
    ball.SetActiveTrail(false);
    PlayOn(ball, effect);
}
void Land(eCommonEffect effect, Vec3 at) { Single::Effect()->PlayEffectCommon(effect, at, Quat{}, NameOf(effect), 2); }

}  // namespace

void SkillBallEffects::Follow(KXBall& ball) {
    if (const eBallState state = ball.GetState(); std::exchange(m_state, state) != state) {
        m_batted = state == eBallState::HitToFly;
        OnState(ball, state);
    }
    if (const KXActor* holder = ball.GetAttachActor()) m_trueArm = holder->Info()->GetThrowAccuracySkill(false);
    // A fair ball waits until it is known who reaches it first. In the practice nobody fields.
    if (!m_batted || MatchNow::IsStep(eGameStep::Pitching)) return;
    if (MatchNow::IsStep(eGameStep::HitsPlay) && !KXSkill::IsExerciseMode() &&
        Single::GameState()->GetCatchBallOfFirster() == eDefensePosition::NONE)
        return;
    m_batted = false;
    OnBatted(ball);
}

void SkillBallEffects::OnState(KXBall& ball, eBallState state) const {
    if (state != eBallState::PitchFly) Stop(OnPitch);
    Stop(Hooks);
    if (state == eBallState::Throw) {
        if (m_trueArm) PlayInsteadOfTrail(ball, FX_Skill_Accurate_Throw_Ball);
        return;
    }
    Stop(UntilCaught);
    if (state != eBallState::HitToFly) Stop(Linked);
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (state != eBallState::Pitch || !pitcher) return;
    if (pitcher->m_bPowerBall == eBallPower::PowerBall) PlayOn(ball, FX_Skill_PowerSpin_Ball);
    if (pitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) PlayOn(ball, FX_Skill_Balthus_04);
}

void SkillBallEffects::OnBatted(KXBall& ball) {
    constexpr float Stinging = 33;  // metres a second, at the fielder
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter) return;
    KXPlayerInfo& batter = *hitter->Info();
    const KXGameState& state = *Single::GameState();
    if (batter.GetErrorByLineDriveSkill()) {
        if (MatchNow::IsStep(eGameStep::HitsPlay) && KXHardKXT::IsInFieldDefender(state.GetCatchBallOfFirster()) &&
            state.GetCatchBallSpeedOfFirster() > Stinging)
            PlayInsteadOfTrail(ball, FX_Skill_Power_Hitting);
    } else if (BallEffects::GetCurveSkill(ball) == eSkillCondition::CurveShot) {
        PlayOn(ball, FX_Skill_Tilde_01);
    } else if (batter.IsOnCondition(eSkillCondition::JustTimingBuff) && batter.SkillRecordInfo.nSkillStateValue >= 1) {
        PlayInsteadOfTrail(ball, FX_Skill_Teo_02_2);
    }
    batter.ActiveSkillEffect(eEffectActive::Activate_Ball);
}

void SkillBallEffects::OnBound(const OnBallMomentEvent& event) {
    if (Stop(std::array{FX_Skill_Tilde_01})) Land(FX_Skill_Tilde_02, event.vPos);
    if (!Stop(Hooks)) return;
    event.pBall->SetActiveTrail(true);
    if (event.eCollider != eStadiumCollider::HitZone && event.eCollider != eStadiumCollider::FoulZone) return;
    Land(FX_Skill_Brandt_03, event.vPos);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_skill_brandt_bounce, event.vPos);
}
