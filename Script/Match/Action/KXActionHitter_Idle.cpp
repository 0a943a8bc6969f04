// The way into the box, the idle that every batter returns to, and the starts and idles of single players.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

using enum eStateToHitter;

// ---- into the box

void KXActionHitter::OnEnterToEnterBox(int, int) {
    KXPlayerInfo* info = Info();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (pitcher && info->IsOnCondition(eSkillCondition::SittingOn)) {
        info->bEyeCloseManually = true;
        info->SkillRecordInfo.ePitchTypeSittingOn = KXUtil::RandomN(pitcher->Info()->GetPitchType());
        PlayEffect(eCommonEffect::FX_Skill_Suvi_01);
    } else {
        info->bEyeCloseManually = info->CheckSkillCondition(eSkillCondition::FastballToSlow);
    }
    if (const KXActor* ownPitcher = MyTeam()->GetActorToDefenseID(eDefensePosition::PITCHER))
        ownPitcher->Info()->EffectAllRunSpeedUp(this);
    SetFace(eFaceExpression::Normal);
    if (info->IsOnCondition(eSkillCondition::BattingGuide)) PlayEffect(eCommonEffect::FX_Skill_Oswin_01);
}
void KXActionHitter::OnEndAnimToEnterBox(int, int) { SetAnimToHitterIdle(0); }
void KXActionHitter::OnExitToEnterBox(int, int) {
    if (!Single::GameState()->IsInningFirstHitterAndNoPitch()) Single::Hard()->StopHitterActorStartEffect();
    StopEffect(eCommonEffect::FX_Skill_Oswin_01);
}

// ---- idle

void KXActionHitter::SetAnimToHitterIdle(float fadeValue) {
    TimeScale = 1;
    m_pHitterInfo.m_bIsPower = Single::GameState()->IsPowerOn();
    const bool entering = IsStateToEnter(), userBats = Single::GameState()->m_bIsUserAttacker;
    if (entering && userBats) CheckSkillEffect(eEffectActive::Activate_HitterStart);
    if (IsStateToHitterReady() || (entering && SetAnimToOwnStart())) return;

    ShowStealPower(entering);
    if (Info()->CheckSkillCondition(eSkillCondition::SittingOn)) {
        PlayEffectOnce(eCommonEffect::FX_Skill_Suvi_01_1);
        fadeValue = 0.2f;
    }
    if (userBats && Info()->IsOnCondition(eSkillCondition::ReleaseSwing) &&
        SkillRecord(eSkillRecord::Swing_Pressed) > 0) {
        ChangeToState(HitterR_Skill_Ike_Start, 0.1f);
    } else {
        ChangeToState(Idle_N, fadeValue);
    }
}

bool KXActionHitter::SetAnimToOwnStart() {
    using enum eSkillCondition;
    static constexpr std::pair<eSkillCondition, eStateToHitter> Starts[] = {
        {PushHitBuff, Skill_Quenby_Start},
        {GoldUp, Skill_Odalys_Start},
        {DefenseSlow, HitterR_Skill_Lev_Start},
        {RandomConPowSpd, HitterL_Skill_Imre_Idle_Start_00},
        {StrikeStrikeoutBallFaul, HitterL_Skill_Ruvik_Idle_Start},
        {JustTimingBuff, HitterL_Skill_Teo_Idle_Start},
        {KeepStrikeZone, HitterL_Skill_Hoku_Idle_Start},
        {LeftCurveShot, HitterL_Skill_Brandt_Start},
        {TieStatThrowRunspeedUp, HitterR_Skill_Dov_Start},
    };
    const SkillData* skill = Info()->GetSkillData();  // as another skill of the card none of these ever comes on
    for (auto [condition, start] : Starts)
        if (skill && skill->Condition == condition) {
            ChangeToState(start, 0);
            return true;
        }
    return SetAnimToNilsStart();
}
void KXActionHitter::OnExitToStartAnim(int stateID, int) {
    if (IsBuntting()) {
        ChangeToState(BuntReady, 0);
    } else {
        ChangeToState(Idle_N, GetInterpolation(stateID));
    }
}

void KXActionHitter::OnEnterAniToIdle(int, int) { IdleRhythmHitting(); }
void KXActionHitter::OnEnterToIdle(int, int) { OffRudgeEffect(); }
void KXActionHitter::OnExitToIdle(int, int) { TimeScale = 1; }
void KXActionHitter::OnEndAnimToIdleSuvi(int, int) { ChangeToState(HitterL_Skill_Suvi_Idle_02_Loop, 0); }
void KXActionHitter::OnEndAnimToIdleEma(int, int) { ChangeToState(HitterL_Skill_Ema_Idle_02_Loop, 0); }
void KXActionHitter::OnAnimExitToStroudIdle(int, int) { ChangeToState(HitterR_Skill_Stroud_Idle_02, 0); }

// ---- the pitcher begins

void KXActionHitter::SetAnimToPitchingStart(float fadeValue) {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const ePitchType pitchType = pitcher ? pitcher->m_pPitchInfo.m_ePitchType : ePitchType::None;
    if (Info()->CheckSkillCondition(eSkillCondition::SittingOn)) {
        PlayEffectOnce(eCommonEffect::FX_Skill_Suvi_01_1);
        if (pitchType == Info()->SkillRecordInfo.ePitchTypeSittingOn) {
            EventManager::Instance().TriggerEvent(OnRadialBlurEvent());
            ReadPitch(eCommonEffect::FX_Skill_Suvi_02_1, eCommonEffect::FX_Skill_Suvi_02);
            PlayEffect(eCommonEffect::FX_Skill_Suvi_03);
        }
        fadeValue = 0.2f;
    } else if (KXHardKXT::IsFastBall(pitchType) && Info()->IsOnCondition(eSkillCondition::FastballToSlow)) {
        PlayEffectOnce(eCommonEffect::FX_Skill_Ema_01);
        ReadPitch(eCommonEffect::FX_Skill_Ema_02_1, eCommonEffect::FX_Skill_Ema_02);
    } else {
        return;
    }
    if (IsBuntting()) return;
    TimeScale = 1;
    ChangeToState(Idle_N, fadeValue);
}

// ---- a swing that is held and let go

bool KXActionHitter::IsReleaseHitter() const { return Info()->IsOnCondition(eSkillCondition::ReleaseSwing); }
bool KXActionHitter::IsReleaseHitterReady() const { return SkillRecord(eSkillRecord::Ike_Charged) > 0; }
void KXActionHitter::PressForReleaseHitter() {
    if (IsReleaseHitter()) ChangeToState(HitterR_Skill_Ike_Start, 0.1f);
}
bool KXActionHitter::IsPressedHitting() const {
    static constexpr StateSet Charging{{HitterR_Skill_Ike_Start, HitterR_Skill_Ike_SwingReady}};
    return Charging.Has(m_iStateID);
}
