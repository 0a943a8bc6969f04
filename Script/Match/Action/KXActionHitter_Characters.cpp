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
    for (eCommonEffect eEffect : ChargeEffects) StopEffect(eEffect);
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
        if (const int iStep = SkillRecord(eSkillRecord::Ike_Step); iStep >= 1 && iStep <= 3)
            PlayEffect(MissEffects[iStep - 1]);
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
    const bool bHit = m_pHitterInfo.m_bIsDoHit;
    if (Info()->IsOnCondition(eSkillCondition::LookingBuff)) {
        StopSkillEffect(FX_Skill_Stroud_06);
        PlayEffect(bHit ? FX_Skill_Stroud_07 : FX_Skill_Stroud_07_1);
        PlaySound(bHit ? eSoundID::Soundeffect_skill_stroud_hit : eSoundID::Soundeffect_skill_stroud_air);
        if (bHit) Info()->SkillRecordInfo.nSkillStateValue = Info()->Card().Skill1;
    }
    if (IsSkillStateOf(eSkillCondition::PushHitBuff)) PlayEffect(FX_Skill_Quenby_02_1);
    if (IsReleaseHitter()) {
        const int iStep = SkillRecord(eSkillRecord::Ike_Step);
        const bool bCharged = SkillRecord(eSkillRecord::Ike_Charging) > 0;
        if (bHit && bCharged) PlaySound(eSoundID::Soundeffect_skill_ike_hit);
        if ((!bHit || bCharged) && iStep >= 1 && iStep <= 3) PlayEffect((bHit ? HitEffects : MissEffects)[iStep - 1]);
    }
    if (Info()->GetBallReduceAdventage() < 1) {
        StopEffect(FX_Skill_Oberin_02);
        Single::Effect()->PlayEffectCommon(FX_Skill_Oberin_02, Single::StrikeZone()->GetPosition(eZoneObject::Zone),
                                           Quat{});
    }
}

void KXActionHitter::ShowContact() {
    const bool bPush = IsSkillStateOf(eSkillCondition::PushHitBuff);
    const bool bLooking = IsSkillStateOf(eSkillCondition::LookingBuff);
    if (bPush) PlayQuenbySound();
    if (bLooking) Single::Camera()->CameraEventShake.CallBack(0.2f);
    if (bPush || bLooking) Info()->SkillRecordInfo.nSkillStateValue = -1;
}

void KXActionHitter::ShowStealPower(bool bEntering) {
    const EffectManagerKXT* pEffect = Single::Effect();
    if (!Info()->CheckSkillCondition(eSkillCondition::StealUpAfterHit) || Info()->GetStealingSkillHitPower() <= 0 ||
        pEffect->IsPlayEffect(FX_Skill_Bertil_02_1) || pEffect->IsPlayEffect(FX_Skill_Bertil_02_2))
        return;
    if (bEntering) {
        PlayEffect(FX_Skill_Bertil_02);
        PlayEffect(FX_Skill_Bertil_02_1);
    } else if (!Single::GameStep()->IsCurrentStep(eGameStep::EnterReady) &&
               !pEffect->IsPlayEffect(FX_Skill_Bertil_02)) {
        PlayEffect(FX_Skill_Bertil_02_2);
    }
}

// ---- Suvi and Ema: the match slows down while they read the pitch

void KXActionHitter::ReadPitch(eCommonEffect eUser, eCommonEffect eOther) {
    using enum eGameStep;
    PlaySound(eSoundID::Soundeffect_skill_suvi_start);
    PlaySound(eSoundID::Soundeffect_skill_suvi_heart);
    if (Model()) Model()->CloseEye();
    PlayScreenEffect(Info()->IsUser() ? eUser : eOther, 1.5f);
    const SkillData* pSkill = Info()->GetSkillData();
    Single::Engine()->SetIngameProductionSpeed(static_cast<float>(100 - (pSkill ? pSkill->Special(2) : 0)) * 0.01f);
    ControlActionSpeed(1);
    AddTrigger(TriggerType::Contains, {SelectBallType, SelectBallSpeed, ShiftPlay, StartPitch, Pitching},
               Callback<>(this, "EndToReadPitch", [this] { EndToReadPitch(); }));
}
void KXActionHitter::EndToReadPitch() {
    Single::Engine()->SetIngameProductionSpeed(1);
    if (Model()) Model()->OpenEye();
    for (eCommonEffect eEffect :
         {FX_Skill_Suvi_02, FX_Skill_Suvi_02_1, FX_Skill_Suvi_03, FX_Skill_Ema_02, FX_Skill_Ema_02_1})
        StopEffect(eEffect);
}

// ---- Rudge: an effect for each ten points of power that his rhythm adds

void KXActionHitter::OffRudgeEffect() {
    for (eCommonEffect eEffect : RhythmEffects) StopEffect(eEffect);
}
void KXActionHitter::IdleRhythmHitting() {
    const SkillData* pSkill = Info()->GetSkillData();
    if (!pSkill || pSkill->Condition != eSkillCondition::RhythmHitting) return;
    if (Info()->IsOnCondition(eSkillCondition::RhythmHitting)) {
        PlayCurrentEffect();
        if (!std::exchange(m_watchesRhythm, true))
            Single::Coroutine()->WaitMatch(Call<&KXActionHitter::DuringHitter>(this), 0);
    } else {
        OffRudgeEffect();
    }
}
void KXActionHitter::DuringHitter() {
    const bool bBats = Single::GameState() && m_iStateID < static_cast<int>(MaxHitterState) &&
                       Single::Engine()->GetActionToNowHitter() == this && !IsStateToFourBall() &&
                       !Single::Judge()->m_bIsStrikeOut && !IsHomeRun();
    m_watchesRhythm = bBats;
    if (!bBats) return OffRudgeEffect();
    PlayCurrentEffect();
    Single::Coroutine()->WaitMatch(Call<&KXActionHitter::DuringHitter>(this), 0);
}
void KXActionHitter::PlayCurrentEffect() {
    if (!Info()->IsOnCondition()) return;
    const float fBonus = Info()->ViewPower() - Info()->Get_MyStat(eStatType::Power);
    if (fBonus <= 0) return OffRudgeEffect();
    TimeScale = 1;
    const eCommonEffect eEffect = RhythmEffects[fBonus > 30 ? 3 : fBonus > 20 ? 2 : fBonus > 10 ? 1 : 0];
    if (Single::Effect()->IsPlayEffect(eEffect)) return;
    OffRudgeEffect();
    PlayEffect(eEffect);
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
void KXActionHitter::OnFrameUpdateToLev(int, int iFrame) {
    if (iFrame == 0) ShowOwnPower();
    if (iFrame != 8) return;
    StatPanel::SetStat(eStatType::Power, ToInt(Info()->ViewPower()));
    StatPanel::SetArrowStatInfo(eStatType::Power, Info()->GetAddStatToSkill(eStatType::Power));
}
void KXActionHitter::OnFrameUpdateToQuenby(int, int iFrame) {
    if (iFrame == 25) PlayQuenbySound();
}
void KXActionHitter::PlayQuenbySound() { PlaySound(eSoundID::Soundeffect_skill_quenby_02); }
void KXActionHitter::OnFrameUpdateToOdalysStartAnim(int, int iFrame) {
    if (iFrame == 7) PlaySound(eSoundID::Soundeffect_skill_Odalys_coin_shaking);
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
    const SkillData* pSkill = Info()->GetSkillData();
    if (!pSkill) return;
    auto Weight = [pSkill](int iNumber) { return static_cast<float>(pSkill->Special(iNumber)); };
    const float weights[] = {Weight(1), Weight(3), Weight(5)};
    const Trance eTrance = KXUtil::RandomOneW(std::vector{Trance::BEAR, Trance::EAGLE, Trance::WOLF}, weights);
    Info()->SkillRecordInfo.iTypeTrance = eTrance;
    SkillRecord(eSkillRecord::Trance, pSkill->Special(2 * static_cast<int>(eTrance) + 2));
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
    if (const int iTrance = static_cast<int>(Info()->SkillRecordInfo.iTypeTrance); iTrance >= 0 && iTrance < 3)
        PlaySound(Sounds[iTrance]);
}
void KXActionHitter::OnFrameUpdateToImreStartGetBuffedAnim(int, int iFrame) {
    static constexpr eStatType Raised[] = {eStatType::Power, eStatType::Contact, eStatType::RunSpeed};
    const auto trance = static_cast<size_t>(Info()->SkillRecordInfo.iTypeTrance);
    if (iFrame != 50 || trance >= std::size(Raised)) return;
    StatPanel::ResetHitterInfo();
    Single::StrikeZone()->SetBatStat(Info()->ViewPower());
    StatPanel::SetArrowStatInfo(Raised[trance], Info()->GetAddStatToSkill(Raised[trance]));
}
void KXActionHitter::ActiveImreEffect() {
    const int iTrance = static_cast<int>(Info()->SkillRecordInfo.iTypeTrance);
    if (iTrance < 0 || iTrance > 2 || Single::Effect()->IsPlayEffect(TranceEffects[iTrance])) return;
    for (eCommonEffect eEffect : TranceEffects) StopEffect(eEffect);
    PlayEffect(TranceEffects[iTrance]);
}

// ---- Hoku: the zone changes while the user bats

void KXActionHitter::OnFrameUpdateToHokuStart(int, int iFrame) {
    if (iFrame != 1 || !KXSkill::IsUserBatting()) return;
    KXUIStrikeZone* pZone = Single::StrikeZone();
    pZone->SetActiveToObject(eZoneObject::HokuSkillArea1, true);
    pZone->SetActiveToObject(eZoneObject::HokuSkillArea2, false);
    pZone->SetActiveToObject(eZoneObject::Zone, false);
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
void KXActionHitter::OnEnterToStartNilsAnim(int iStateID, int) {
    using enum eCameraStep;
    if (!KXSkill::IsUserBatting()) return;
    Single::ActorCtrl()->Port().Bind(eCtrlOrder::SkipStart,
                                     {this, "SkipNilsCameraWork", [this](const CtrlOrder&) { SkipNilsCameraWork(); }});
    Single::Camera()->SetCamera(
        iStateID == static_cast<int>(HitterL_Skill_Nils_Start_Left)    ? InPlayReady_Hitter_Nils_Left
        : iStateID == static_cast<int>(HitterL_Skill_Nils_Start_Right) ? InPlayReady_Hitter_Nils_Right
                                                                       : InPlayReady_Hitter_Nils_Center);
}
void KXActionHitter::OnFixedUpdateToNilsAnim(int, int iFrame) {
    if (iFrame == 14) PlaySound(eSoundID::Soundeffect_skill_nils_02);
}
void KXActionHitter::SkipNilsCameraWork() {
    using enum eCameraStep;
    Single::ActorCtrl()->Port().Unbind({eCtrlOrder::SkipStart});
    KXCameraManagerKXT* pCamera = Single::Camera();
    if (!pCamera->IsStep(InPlayReady_Hitter_Nils_Left) && !pCamera->IsStep(InPlayReady_Hitter_Nils_Center) &&
        !pCamera->IsStep(InPlayReady_Hitter_Nils_Right))
        return;
    pCamera->SetCamera(Single::Hard()->GetCameraToInPlayReady());
    if (Single::GameStep()->IsCurrentStep(eGameStep::IntentionFourBall)) return;  // the walk waits for the catcher
    if (KXActor* pCatcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER))
        pCatcher->ToggleActor(eActorType::Catcher, false);
    Single::Judge()->JudgeActionControl(eJudge::Chief, eCtrlToJudge::ToggleOff);
}
void KXActionHitter::OnExitToNilsStartAnim(int iStateID, int iFrame) {
    SkipNilsCameraWork();
    OnExitToStartAnim(iStateID, iFrame);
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
void KXActionHitter::OnFrameUpdateToIkeChargingStart(int, int iFrame) {
    SkillRecord(eSkillRecord::Ike_Step, 0);
    SkillRecord(eSkillRecord::Ike_Charged, 1);
    SkillRecord(eSkillRecord::Ike_Charging, iFrame);
}
void KXActionHitter::OnEndAnimToIkeChargingStart(int, int iFrame) {
    SkillRecord(eSkillRecord::Ike_Charged, 0);
    ChangeToState(HitterR_Skill_Ike_Charging, 0);
    SkillRecord(eSkillRecord::Ike_Charging, iFrame);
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
    const SkillData* pSkill = Info()->GetSkillData();
    if (!pSkill) return;
    const int iCharge = SkillRecord(eSkillRecord::Ike_Charging);
    if (iCharge > pSkill->Special(5) + pSkill->Special(7)) {
        SkillRecord(eSkillRecord::Ike_Charging, -1);
        SkillRecord(eSkillRecord::Ike_Step, 0);
        PlaySound(eSoundID::Soundeffect_skill_ike_disappear);
        for (eCommonEffect eEffect : ChargeEffects) StopEffect(eEffect);
        PlayEffect(FX_Skill_Ike_01_1D);
        StatPanel::ResetHitterInfo();
        return;
    }
    const int iStep = iCharge > pSkill->Special(5)   ? 3
                      : iCharge > pSkill->Special(3) ? 2
                      : iCharge > pSkill->Special(1) ? 1
                                                     : 0;
    if (iStep == 0 || iStep == SkillRecord(eSkillRecord::Ike_Step)) return;
    SkillRecord(eSkillRecord::Ike_Step, iStep);
    ActiveIkeStepEffect(iStep);
}
void KXActionHitter::ActiveIkeStepEffect(int iStep) {
    const eCommonEffect eNow = ChargeEffects[iStep - 1];
    ChangeToState(HitterR_Skill_Ike_SwingReady, 0.1f);
    StatPanel::ResetHitterInfo();
    PlayEffect(eNow);
    for (eCommonEffect eEffect : ChargeEffects)
        if (eEffect != eNow) StopEffect(eEffect);
    PlaySound(eSoundID::Soundeffect_skill_ike_powerup);
}
