// What players with a skill of their own show at the plate: effects, sounds, shots, and the charge of a held swing.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkillDirectionDistanceUp.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eCommonEffect;
using enum eStateToHitter;

namespace {
constexpr eCommonEffect ChargeEffects[] = {FX_Skill_Ike_02, FX_Skill_Ike_02_1, FX_Skill_Ike_02_2};
constexpr eCommonEffect MissEffects[] = {FX_Skill_Ike_01_1A, FX_Skill_Ike_01_1B, FX_Skill_Ike_01_1C};
constexpr eCommonEffect HitEffects[] = {FX_Skill_Ike_03, FX_Skill_Ike_03_1, FX_Skill_Ike_03_2};
constexpr eCommonEffect RhythmEffects[] = {FX_Skill_Rudge_01, FX_Skill_Rudge_02, FX_Skill_Rudge_03, FX_Skill_Rudge_04};
constexpr eCommonEffect TranceEffects[] = {FX_Skill_Imre_01, FX_Skill_Imre_02, FX_Skill_Imre_03};
}  // namespace

// ---- swings

void KXActionHitter::StopChargeEffects() {
    if (!IsReleaseHitter()) return;
    for (eCommonEffect effect : ChargeEffects) StopEffect(effect);
}
void KXActionHitter::HoldCharge() {
    if (IsReleaseHitterReady()) SkillRecord(eSkillRecord::Ike_Charged, 1);
}

void KXActionHitter::ShowRapidSwing() {
    if (Info()->IsOnCondition(eSkillCondition::LookingBuff)) {
        StopSkillEffect(FX_Skill_Stroud_06);
        PlayEffect(FX_Skill_Stroud_07_1);
        PlaySound(eSoundID::Soundeffect_skill_stroud_air);
    }
    if (IsReleaseHitter()) {
        StopChargeEffects();
        if (const int step = SkillRecord(eSkillRecord::Ike_Step); step >= 1 && step <= 3)
            PlayEffect(MissEffects[step - 1]);
        SkillRecord(eSkillRecord::Ike_Step, 0);
        StatPanel::ResetHitterInfo();
    }
}
void KXActionHitter::ResetLooks() {
    const bool hadBonus = Info()->IsOnCondition(eSkillCondition::LookingBuff);
    Info()->SkillRecordInfo.ResetContinuousLookAt();
    if (hadBonus) StatPanel::ResetHitterInfo();
}
void KXActionHitter::ShowJustTiming() {
    if (!IsSkillStateOf(eSkillCondition::JustTimingBuff)) return;
    StatPanel::ResetHitterInfo();
    for (eStatType stat : {eStatType::Power, eStatType::Contact})
        StatPanel::SetArrowStatInfo(stat, Info()->GetAddStatToSkill(stat));
}

void KXActionHitter::ShowSwing() {
    const bool isHit = m_pHitterInfo.m_bIsDoHit;
    if (Info()->IsOnCondition(eSkillCondition::LookingBuff)) {
        StopSkillEffect(FX_Skill_Stroud_06);
        PlayEffect(isHit ? FX_Skill_Stroud_07 : FX_Skill_Stroud_07_1);
        PlaySound(isHit ? eSoundID::Soundeffect_skill_stroud_hit : eSoundID::Soundeffect_skill_stroud_air);
        if (isHit) Info()->SkillRecordInfo.nSkillStateValue = Info()->Card().Skill1;
    }
    if (IsSkillStateOf(eSkillCondition::PushHitBuff)) PlayEffect(FX_Skill_Quenby_02_1);
    if (IsReleaseHitter()) {
        const int step = SkillRecord(eSkillRecord::Ike_Step);
        const bool charged = SkillRecord(eSkillRecord::Ike_Charging) > 0;
        if (isHit && charged) PlaySound(eSoundID::Soundeffect_skill_ike_hit);
        if ((!isHit || charged) && step >= 1 && step <= 3) PlayEffect((isHit ? HitEffects : MissEffects)[step - 1]);
    }
    if (Info()->GetBallReduceAdventage() < 1) {
        StopEffect(FX_Skill_Oberin_02);
        Single::Effect()->PlayEffectCommon(FX_Skill_Oberin_02, Single::StrikeZone()->GetPosition(eZoneObject::Zone),
                                           Quat{});
    }
}

void KXActionHitter::ShowContact() {
    const bool hasPushBuff = IsSkillStateOf(eSkillCondition::PushHitBuff);
    const bool hasLookingBuff = IsSkillStateOf(eSkillCondition::LookingBuff);
    if (hasPushBuff) PlayQuenbySound();
    if (hasLookingBuff) Single::Camera()->CameraEventShake.CallBack(0.2f);
    if (hasPushBuff || hasLookingBuff) Info()->SkillRecordInfo.nSkillStateValue = -1;
}

void KXActionHitter::ShowStealPower(bool entering) {
    const EffectManagerKXT* effects = Single::Effect();
    if (!Info()->CheckSkillCondition(eSkillCondition::StealUpAfterHit) || Info()->GetStealingSkillHitPower() <= 0 ||
        effects->IsPlayEffect(FX_Skill_Bertil_02_1) || effects->IsPlayEffect(FX_Skill_Bertil_02_2))
        return;
    if (entering) {
        PlayEffect(FX_Skill_Bertil_02);
        PlayEffect(FX_Skill_Bertil_02_1);
    } else if (!Single::GameStep()->IsCurrentStep(eGameStep::EnterReady) &&
               !effects->IsPlayEffect(FX_Skill_Bertil_02)) {
        PlayEffect(FX_Skill_Bertil_02_2);
    }
}

// ---- Suvi and Ema: the match slows down while they read the pitch

void KXActionHitter::ReadPitch(eCommonEffect userEffect, eCommonEffect otherEffect) {
    using enum eGameStep;
    PlaySound(eSoundID::Soundeffect_skill_suvi_start);
    PlaySound(eSoundID::Soundeffect_skill_suvi_heart);
    if (Model()) Model()->CloseEye();
    PlayScreenEffect(Info()->IsUser() ? userEffect : otherEffect, 1.5f);
    const SkillData* skill = Info()->GetSkillData();
    Single::Engine()->SetIngameProductionSpeed(static_cast<float>(100 - (skill ? skill->Special(2) : 0)) * 0.01f);
    ControlActionSpeed(1);
    AddTrigger(TriggerType::Contains, {SelectBallType, SelectBallSpeed, ShiftPlay, StartPitch, Pitching},
               Callback<>(this, "EndToReadPitch", [this] { EndToReadPitch(); }));
}
void KXActionHitter::EndToReadPitch() {
    Single::Engine()->SetIngameProductionSpeed(1);
    if (Model()) Model()->OpenEye();
    for (eCommonEffect effect :
         {FX_Skill_Suvi_02, FX_Skill_Suvi_02_1, FX_Skill_Suvi_03, FX_Skill_Ema_02, FX_Skill_Ema_02_1})
        StopEffect(effect);
}

// ---- Rudge: an effect for each ten points of power that his rhythm adds

void KXActionHitter::OffRudgeEffect() {
    for (eCommonEffect effect : RhythmEffects) StopEffect(effect);
}
void KXActionHitter::IdleRhythmHitting() {
    const SkillData* skill = Info()->GetSkillData();
    if (!skill || skill->Condition != eSkillCondition::RhythmHitting) return;
    if (Info()->IsOnCondition(eSkillCondition::RhythmHitting)) {
        PlayCurrentEffect();
        if (!std::exchange(m_watchesRhythm, true))
            Single::Coroutine()->WaitMatch(Call<&KXActionHitter::DuringHitter>(this), 0);
    } else {
        OffRudgeEffect();
    }
}
void KXActionHitter::DuringHitter() {
    const bool isBatting = Single::GameState() && m_iStateID < static_cast<int>(MaxHitterState) &&
                           Single::Engine()->GetActionToNowHitter() == this && !IsStateToFourBall() &&
                           !Single::Judge()->m_bIsStrikeOut && !IsHomeRun();
    m_watchesRhythm = isBatting;
    if (!isBatting) return OffRudgeEffect();
    PlayCurrentEffect();
    Single::Coroutine()->WaitMatch(Call<&KXActionHitter::DuringHitter>(this), 0);
}
void KXActionHitter::PlayCurrentEffect() {
    if (!Info()->IsOnCondition()) return;
    const float bonus = Info()->ViewPower() - Info()->Get_MyStat(eStatType::Power);
    if (bonus <= 0) return OffRudgeEffect();
    TimeScale = 1;
    const eCommonEffect effect = RhythmEffects[bonus > 30 ? 3 : bonus > 20 ? 2 : bonus > 10 ? 1 : 0];
    if (Single::Effect()->IsPlayEffect(effect)) return;
    OffRudgeEffect();
    PlayEffect(effect);
}

// ---- Lev, Quenby, Odalys

void KXActionHitter::ShowOwnPower() {
    StatPanel::SetStat(eStatType::Power, ToInt(Info()->ViewPower()) - Info()->GetAddStatToSkill(eStatType::Power));
}
void KXActionHitter::OnEnterToLevStartAnim(int, int) {
    ShowOwnPower();
    PlayEffect(FX_Skill_Lev_04);
    PlaySound(eSoundID::Soundeffect_skill_lev_start);
}
void KXActionHitter::OnFrameUpdateToLev(int, int frame) {
    if (frame == 0) ShowOwnPower();
    if (frame != 8) return;
    StatPanel::SetStat(eStatType::Power, ToInt(Info()->ViewPower()));
    StatPanel::SetArrowStatInfo(eStatType::Power, Info()->GetAddStatToSkill(eStatType::Power));
}
void KXActionHitter::OnFrameUpdateToQuenby(int, int frame) {
    if (frame == 25) PlayQuenbySound();
}
void KXActionHitter::PlayQuenbySound() { PlaySound(eSoundID::Soundeffect_skill_quenby_02); }
void KXActionHitter::OnFrameUpdateToOdalysStartAnim(int, int frame) {
    if (frame == 7) PlaySound(eSoundID::Soundeffect_skill_Odalys_coin_shaking);
}

// ---- Imre: a trance, drawn in his start

void KXActionHitter::OnEnterToImreStartAnim(int, int) {
    PlayEffectOnce(FX_Skill_Imre_04);
    if (Model()) Model()->CloseEye();
    Info()->bEyeCloseManually = true;
}
// At every tick: over the relay the wait for the other client may outlast the clip.
void KXActionHitter::OnFixedUpdateToImreStart(int) {
    using Trance = KXSkillRecordInfo::TranceType;
    if (Info()->SkillRecordInfo.iTypeTrance == Trance::NONE) {
        if (Single::GameStep()->IsCurrentStep({eGameStep::EnterReady, eGameStep::InPlayReady})) return;
        SetImreSkill();
    }
    if (Info()->IsOnCondition(eSkillCondition::RandomConPowSpd)) ChangeToState(HitterL_Skill_Imre_Idle_Start_01, 0);
}
void KXActionHitter::SetImreSkill() {
    using Trance = KXSkillRecordInfo::TranceType;
    const SkillData* skill = Info()->GetSkillData();
    if (!skill) return;
    auto Weight = [skill](int number) { return static_cast<float>(skill->Special(number)); };
    const float weights[] = {Weight(1), Weight(3), Weight(5)};
    const Trance trance = KXUtil::RandomOneW(std::vector{Trance::BEAR, Trance::EAGLE, Trance::WOLF}, weights);
    Info()->SkillRecordInfo.iTypeTrance = trance;
    SkillRecord(eSkillRecord::Trance, skill->Special(2 * static_cast<int>(trance) + 2));
}
void KXActionHitter::OnExitToImreStart(int, int) {
    StopEffect(FX_Skill_Imre_04);
    if (Model()) Model()->OpenEye();
    Info()->bEyeCloseManually = false;
}
void KXActionHitter::OnEnterToImreStartAnimGetBuffed(int, int) {
    static constexpr eSoundID Sounds[] = {eSoundID::Soundeffect_skill_imre_bear_01,
                                          eSoundID::Soundeffect_skill_imre_hawk_01,
                                          eSoundID::Soundeffect_skill_imre_wolf_01};
    ActiveImreEffect();
    if (const int trance = static_cast<int>(Info()->SkillRecordInfo.iTypeTrance); trance >= 0 && trance < 3)
        PlaySound(Sounds[trance]);
}
void KXActionHitter::OnFrameUpdateToImreStartGetBuffedAnim(int, int frame) {
    static constexpr eStatType Raised[] = {eStatType::Power, eStatType::Contact, eStatType::RunSpeed};
    const auto trance = static_cast<size_t>(Info()->SkillRecordInfo.iTypeTrance);
    if (frame != 50 || trance >= std::size(Raised)) return;
    StatPanel::ResetHitterInfo();
    Single::StrikeZone()->SetBatStat(Info()->ViewPower());
    StatPanel::SetArrowStatInfo(Raised[trance], Info()->GetAddStatToSkill(Raised[trance]));
}
void KXActionHitter::ActiveImreEffect() {
    const int trance = static_cast<int>(Info()->SkillRecordInfo.iTypeTrance);
    if (trance < 0 || trance > 2 || Single::Effect()->IsPlayEffect(TranceEffects[trance])) return;
    for (eCommonEffect effect : TranceEffects) StopEffect(effect);
    PlayEffect(TranceEffects[trance]);
}

// ---- Hoku: the zone changes while the user bats

void KXActionHitter::OnFrameUpdateToHokuStart(int, int frame) {
    if (frame != 1 || !KXSkill::IsUserBatting()) return;
    KXUIStrikeZone* zone = Single::StrikeZone();
    zone->SetActiveToObject(eZoneObject::HokuSkillArea1, true);
    zone->SetActiveToObject(eZoneObject::HokuSkillArea2, false);
    zone->SetActiveToObject(eZoneObject::Zone, false);
}
void KXActionHitter::OnExitToHokuStart(int, int) {
    if (!KXSkill::IsUserBatting()) return;
    Single::StrikeZone()->SetActiveToObject(eZoneObject::HokuSkillArea1, false);
    Single::StrikeZone()->SetActiveToObject(eZoneObject::HokuSkillArea2, true);
}

// ---- Nils: he points to where he will hit, in a shot of his own

bool KXActionHitter::SetAnimToNilsStart() {
    static constexpr std::pair<eStateToHitter, eCommonEffect> Starts[] = {
        {HitterL_Skill_Nils_Start_Left, FX_Skill_Nils_03_L},
        {HitterL_Skill_Nils_Start_Center, FX_Skill_Nils_03_C},
        {HitterL_Skill_Nils_Start_Right, FX_Skill_Nils_03_R},
    };
    if (!Info()->IsOnCondition(eSkillCondition::DirectionDistanceUp)) return false;
    const auto direction = KXSkillDirectionDistanceUp::SelectDirection(this);
    if (direction == KXSkillDirectionDistanceUp::NoDirection) return false;
    const auto [start, sector] = Starts[direction - KXSkillDirectionDistanceUp::Left];
    ChangeToState(start, 0);
    PlayEffectTogether(FX_Skill_Nils_02);
    Single::Effect()->PlayEffectCommon(sector, Vec3{}, Quat{});
    return true;
}
void KXActionHitter::OnEnterToStartNilsAnim(int stateID, int) {
    using enum eCameraStep;
    if (!KXSkill::IsUserBatting()) return;
    Single::ActorCtrl()->Port().Bind(eCtrlOrder::SkipStart,
                                     {this, "SkipNilsCameraWork", [this](const CtrlOrder&) { SkipNilsCameraWork(); }});
    Single::Camera()->SetCamera(
        stateID == static_cast<int>(HitterL_Skill_Nils_Start_Left)    ? InPlayReady_Hitter_Nils_Left
        : stateID == static_cast<int>(HitterL_Skill_Nils_Start_Right) ? InPlayReady_Hitter_Nils_Right
                                                                      : InPlayReady_Hitter_Nils_Center);
}
void KXActionHitter::OnFixedUpdateToNilsAnim(int, int frame) {
    if (frame == 14) PlaySound(eSoundID::Soundeffect_skill_nils_02);
}
void KXActionHitter::SkipNilsCameraWork() {
    using enum eCameraStep;
    Single::ActorCtrl()->Port().Unbind({eCtrlOrder::SkipStart});
    KXCameraManagerKXT* camera = Single::Camera();
    if (!camera->IsStep(InPlayReady_Hitter_Nils_Left) && !camera->IsStep(InPlayReady_Hitter_Nils_Center) &&
        !camera->IsStep(InPlayReady_Hitter_Nils_Right))
        return;
    camera->SetCamera(Single::Hard()->GetCameraToInPlayReady());
    if (Single::GameStep()->IsCurrentStep(eGameStep::IntentionFourBall)) return;  // the walk waits for the catcher
    if (KXActor* catcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER))
        catcher->ToggleActor(eActorType::Catcher, false);
    Single::Judge()->JudgeActionControl(eJudge::Chief, eCtrlToJudge::ToggleOff);
}
void KXActionHitter::OnExitToNilsStartAnim(int stateID, int frame) {
    SkipNilsCameraWork();
    OnExitToStartAnim(stateID, frame);
}

// ---- Ruvik: an effect by the power that his skills add

void KXActionHitter::OnEnterToRuvikIdle(int, int) { SetRuvikEffect(); }
void KXActionHitter::OnEnterAniToNoSwingRuvik(int, int) {
    PlayEffect(FX_Skill_Ruvik_01);
    SetRuvikEffect();
}
void KXActionHitter::OnFrameUpdateToNoSwingRuvik(int, int) { SetRuvikEffect(); }

// ---- Ike: a swing that is charged while it is held, and lost when it is held too long

void KXActionHitter::OnEnterToIkeChargingStart(int, int) { SkillRecord(eSkillRecord::Ike_Charged, 1); }
void KXActionHitter::OnFrameUpdateToIkeChargingStart(int, int frame) {
    SkillRecord(eSkillRecord::Ike_Step, 0);
    SkillRecord(eSkillRecord::Ike_Charged, 1);
    SkillRecord(eSkillRecord::Ike_Charging, frame);
}
void KXActionHitter::OnEndAnimToIkeChargingStart(int, int frame) {
    SkillRecord(eSkillRecord::Ike_Charged, 0);
    ChangeToState(HitterR_Skill_Ike_Charging, 0);
    SkillRecord(eSkillRecord::Ike_Charging, frame);
}
void KXActionHitter::OnEnterToIkeCharging(int, int) { SkillRecord(eSkillRecord::Ike_Charged, 1); }
void KXActionHitter::OnFixedUpdateToIkeCharging(int) {
    if (SkillRecord(eSkillRecord::Ike_Charging) < 0) return;
    Info()->SkillRecordInfo.IncreaseSkillRecord(eSkillRecord::Ike_Charging);
    SetIkeEffect();
}
void KXActionHitter::OnEndAnimToIkeSwingReady(int, int) {
    SkillRecord(eSkillRecord::Ike_Charged, 0);
    ChangeToState(HitterR_Skill_Ike_Charging, 0);
}
void KXActionHitter::SetIkeEffect() {
    const SkillData* skill = Info()->GetSkillData();
    if (!skill) return;
    const int charge = SkillRecord(eSkillRecord::Ike_Charging);
    if (charge > skill->Special(5) + skill->Special(7)) {
        SkillRecord(eSkillRecord::Ike_Charging, -1);
        SkillRecord(eSkillRecord::Ike_Step, 0);
        PlaySound(eSoundID::Soundeffect_skill_ike_disappear);
        for (eCommonEffect effect : ChargeEffects) StopEffect(effect);
        PlayEffect(FX_Skill_Ike_01_1D);
        StatPanel::ResetHitterInfo();
        return;
    }
    const int step = charge > skill->Special(5)   ? 3
                     : charge > skill->Special(3) ? 2
                     : charge > skill->Special(1) ? 1
                                                  : 0;
    if (step == 0 || step == SkillRecord(eSkillRecord::Ike_Step)) return;
    SkillRecord(eSkillRecord::Ike_Step, step);
    ActiveIkeStepEffect(step);
}
void KXActionHitter::ActiveIkeStepEffect(int step) {
    const eCommonEffect stepEffect = ChargeEffects[step - 1];
    ChangeToState(HitterR_Skill_Ike_SwingReady, 0.1f);
    StatPanel::ResetHitterInfo();
    PlayEffect(stepEffect);
    for (eCommonEffect effect : ChargeEffects)
        if (effect != stepEffect) StopEffect(effect);
    PlaySound(eSoundID::Soundeffect_skill_ike_powerup);
}
