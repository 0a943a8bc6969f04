// The effect of a player's first skill: shown on his body while the skill is on, at the trigger that its row names.
#include "Script/Match/Action/KXAction.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eCommonEffect;

namespace {

const CommonEffectData* RowOf(eCommonEffect effect) { return TableOf<CommonEffectTable>().GetCommonEffectData(effect); }
bool Plays(eCommonEffect effect) { return Single::Effect()->IsPlayEffect(effect); }
void StopTogether(eCommonEffect effect) {
    KXAction::StopEffect(effect);
    if (const CommonEffectData* row = RowOf(effect))
        for (eCommonEffect companion : row->GetTogetherEffect()) KXAction::StopEffect(companion);
}

// The effect of his first skill for a trigger; None when the skill has none for it.
eCommonEffect EffectFor(KXPlayerInfo* info, eEffectActive trigger) {
    const SkillData* skill = info->GetSkillData();
    if (!skill) return None;
    const eCommonEffect effect =
        skill->Skill ? skill->Skill->GetSkillEffect(info, trigger, skill->Effect) : skill->Effect;
    const CommonEffectData* row = RowOf(effect);
    return row && row->Effect_Active == trigger ? effect : None;
}

bool IsShowingStep() {
    using enum eGameStep;
    return Single::GameStep()->IsCurrentStep({EnterReady, InPlayReady, SelectBallType, SelectBallSpeed, StartPitch,
                                              Pitching, CatcherCatch, StealPlay, CheckPlay, HitsPlay, FoulPlay});
}

// ---- effects that come in levels, the lowest first

using Levels = std::span<const eCommonEffect>;
constexpr eCommonEffect Piet[] = {FX_Skill_Piet_01, FX_Skill_Piet_02, FX_Skill_Piet_03, FX_Skill_Piet_04,
                                  FX_Skill_Piet_05};
constexpr eCommonEffect Ilvane[] = {FX_Skill_Ilvane_01, FX_Skill_Ilvane_02, FX_Skill_Ilvane_03};
constexpr eCommonEffect Tullis[] = {FX_Skill_Tullis_01, FX_Skill_Tullis_02, FX_Skill_Tullis_03};
constexpr eCommonEffect Fenwick[] = {FX_Skill_Fenwick_01, FX_Skill_Fenwick_02, FX_Skill_Fenwick_03,
                                     FX_Skill_Fenwick_04, FX_Skill_Fenwick_05, FX_Skill_Fenwick_06};
constexpr eCommonEffect Sable[] = {FX_Skill_Sable_01, FX_Skill_Sable_02, FX_Skill_Sable_03};
constexpr eCommonEffect Stroud[] = {FX_Skill_Stroud_01, FX_Skill_Stroud_02, FX_Skill_Stroud_03, FX_Skill_Stroud_04,
                                    FX_Skill_Stroud_05};
constexpr eCommonEffect Imre[] = {FX_Skill_Imre_01, FX_Skill_Imre_02, FX_Skill_Imre_03};
constexpr eCommonEffect Baz[] = {FX_Skill_Baz_01, FX_Skill_Baz_02, FX_Skill_Baz_03, FX_Skill_Baz_04,
                                 FX_Skill_Baz_05, FX_Skill_Baz_06, FX_Skill_Baz_07, FX_Skill_Baz_08};
constexpr eCommonEffect Steal[] = {Fx_Skill_1_Perfect_Steal, Fx_Skill_2_Perfect_Steal, Fx_Skill_3_Perfect_Steal};

eCommonEffect AtLevel(Levels levels, int level) {  // counted from 1
    return levels[static_cast<size_t>(Clamp(level, 1, static_cast<int>(levels.size())) - 1)];
}
void StopAll(Levels effects) {
    for (eCommonEffect effect : effects) KXAction::StopEffect(effect);
}
void StopAll(std::initializer_list<eCommonEffect> effects) { StopAll(Levels(effects.begin(), effects.size())); }

const KXSkillRecordInfo& BatterRecord() { return MatchNow::Batter()->SkillRecordInfo; }
eCommonEffect ControlEffectOfPitcher() {
    const KXPlayerInfo* pitcher = MatchNow::Pitcher();
    return pitcher && pitcher->eThrowingHand() == eDirection::Right ? FX_Skill_Ondine_04 : FX_Skill_Ondine_02;
}

// ---- skills that show more than one effect on their holder

void CheerFielders() {
    const int battery[] = {static_cast<int>(eDefensePosition::PITCHER), static_cast<int>(eDefensePosition::CATCHER)};
    KXUtil::ForEachToDefender([](KXActionDefender* fielder) { fielder->PlayEffect(FX_Skill_Idol_of_Field_Team); },
                              KXUtil::GetPassList(battery));
}

void ShowLooks(KXAction& batter) {
    constexpr float Overlap = 0.5f;  // seconds for which the level's effect and the one that brings it show together
    const eCommonEffect level = AtLevel(Stroud, batter.Info()->SkillRecordInfo.iContinuousLookAt);
    const float delay = RowOf(FX_Skill_Stroud_06)->PlayFrame - Overlap;
    if (!batter.PlayEffectOnce(FX_Skill_Stroud_06)) return;
    for (eCommonEffect effect : Stroud) StopTogether(effect);
    Single::Effect()->PlayEffectCommon(level, delay, batter.Body());
    for (eCommonEffect companion : RowOf(level)->GetTogetherEffect())
        Single::Effect()->PlayEffectCommon(companion, delay, batter.Body());
}

void ShowKeystone(KXAction& fielder) {
    if (!MatchNow::Defends(*fielder.Info())) return;
    StopTogether(FX_Skill_Sigurd_02_L);
    fielder.PlayEffectTogether(FX_Skill_Sigurd_02_L);
    const bool begins = fielder.PlayEffectOnce(FX_Skill_Sigurd_01);
    KXAction* partner = fielder.Info()->GetKeyStoneCombi();
    if (!partner) return;
    if (begins) partner->PlayEffectTogether(FX_Skill_Sigurd_01);
    partner->PlayEffectTogether(FX_Skill_Sigurd_02_L);
}

void LinkOutfielders(KXAction& fielder) {
    using enum eDefensePosition;
    if (!fielder.PlayEffectOnce(FX_Skill_Talon_01)) return;
    for (eDefensePosition position : {FIELDER_LEFT, FIELDER_CENTER, FIELDER_RIGHT}) {
        const KXActor* other = Single::Engine()->GetActorToDefender(position);
        if (!other || other == fielder.Actor || !other->Body()) continue;
        SceneObject* root = other->Body()->Below("Bip01");
        OnEffectEvent event;
        event.target_gameObj = root ? root : other->Body();
        EventManager::Instance().TriggerEvent(event);
        Single::Effect()->PlayEffectCommon(FX_Skill_Talon_04, event.target_gameObj);
    }
}

}  // namespace

// ---- showing

bool KXAction::CheckSkillEffect(eEffectActive type, bool onlyAsks) {
    if (!IsShowingStep()) return false;
    if (!onlyAsks && Info()->GetAddStatContact(type) > 0) PlayEffectOnce(FX_Skill_Sorrel_02);
    const eCommonEffect effect = EffectFor(Info(), type);
    if (effect == None || type == eEffectActive::Activate_Ball) return false;
    const bool fielding = type == eEffectActive::Activate_Defend || type == eEffectActive::Activate_DefendRun;
    if (fielding && !MatchNow::Defends(*Info())) return false;
    if (type != eEffectActive::Always && !Info()->IsOnConditionSkillEffect(Info()->Card().Skill1)) return false;
    return onlyAsks || !MatchNow::Batter() || ShowSkillEffect(effect);
}

// False when the skill turns out to have nothing to show.
bool KXAction::ShowSkillEffect(eCommonEffect effect) {
    const KXSkillRecordInfo& record = Info()->SkillRecordInfo;
    const KXGameState& state = *Single::GameState();
    switch (effect) {
    case FX_Skill_Yolen_01:
    case FX_Skill_Oswin_01:
    case FX_Skill_Velu_01:
    case FX_Skill_Tavish_01:
    case FX_Skill_Ike_01:
    case FX_Skill_Bertil_01:
    case FX_Skill_Ema_01:
    case FX_Skill_Eamon_01: break;  // their own states show them
    case FX_Skill_Piet_01:
        if (BatterRecord().iContinuityFoul <= 0 || BatterRecord().bIncreaseFoulCount)
            PlayEffectOnce(AtLevel(Piet, BatterRecord().iContinuityFoul));
        break;
    case FX_Skill_Perfect_STEAL:
        for (eCommonEffect more : Steal) PlayEffectOnce(more);
        PlayEffectOnce(effect);
        break;
    case FX_Skill_Ilvane_01: PlayEffectOnce(AtLevel(Ilvane, BatterRecord().iContinuityFoul)); break;
    case FX_Skill_Tullis_01: PlayEffectOnce(AtLevel(Tullis, MatchNow::InningsPlayed() + 1)); break;
    case FX_Skill_Fenwick_01: PlayEffectOnce(AtLevel(Fenwick, BatterRecord().iContinuousHitCount - 1)); break;
    case FX_Skill_Sable_01:
        PlayEffectOnce(AtLevel(Sable, state.IsMainSafeToBase3() ? 3 : state.IsMainSafeToBase2() ? 2 : 1));
        break;
    case FX_Skill_Idol_of_Field:
        if (std::exchange(m_bOneEffectCheck, false) && !Plays(effect))
            PlayEffectTogether(effect, {this, "CheerFielders", CheerFielders});
        break;
    case FX_Skill_Ondine_02:
        if (const KXActor* pitcher = Single::Engine()->GetActorToPitcher(); pitcher && state.m_bIsUserAttacker)
            pitcher->Action->PlayEffect(ControlEffectOfPitcher());
        break;
    case FX_Skill_Rudge_05:
        if (const KXSkill* skill = Info()->GetSkillObject();
            skill && skill->IsEffectCondition(Info()) && std::exchange(m_bOneEffectCheck, false))
            PlayEffectOnce(effect);
        break;
    case FX_Skill_Stroud_06: ShowLooks(*this); break;
    case FX_Skill_Ruvik_01: ShowRuvikLevel(); break;
    case FX_Skill_Imre_01:
        if (record.iTypeTrance == KXSkillRecordInfo::TranceType::NONE) return false;
        PlayEffectOnce(AtLevel(Imre, static_cast<int>(record.iTypeTrance) + 1));
        break;
    case FX_Skill_Talon_01: LinkOutfielders(*this); break;
    case FX_Skill_Hesketh_01:
        if (PlayEffectOnce(effect)) PlaySound(eSoundID::Soundeffect_skill_hesketh_01);
        break;
    case FX_Skill_Veda_01: Info()->SoundPlayAllRunSpeedUp(); break;
    case FX_Skill_Sigurd_01: ShowKeystone(*this); break;
    case FX_Skill_Baz_01:
        if (record.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle) < 1) return false;
        PlayEffectOnce(AtLevel(Baz, record.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle)));
        break;
    default: PlayEffectOnce(effect); break;
    }
    return true;
}

// ---- Ruvik: an effect by the velocity that his calls have gained him on the mound, or by the power at the plate

void KXAction::ShowRuvikLevel() {
    static constexpr eCommonEffect OnMound[] = {FX_Skill_Ruvik_02_1_Pitcher, FX_Skill_Ruvik_03_1_Pitcher,
                                                FX_Skill_Ruvik_04_1_Pitcher};
    static constexpr eCommonEffect AtPlate[] = {FX_Skill_Ruvik_02_1_Hitter, FX_Skill_Ruvik_03_1_Hitter,
                                                FX_Skill_Ruvik_04_1_Hitter};
    const bool isPitcher = KXSkill::IsNowPitcher(Info());
    const Levels levels = isPitcher ? OnMound : AtPlate;
    const int bonus = Info()->GetAddStatToSkill(isPitcher ? eStatType::Velocity : eStatType::Power);
    const eCommonEffect level = bonus < 1 ? None : AtLevel(levels, bonus / 10);
    for (eCommonEffect effect : levels)
        if (effect != level) StopTogether(effect);
    if (level == None || PlayEffectOnce(level)) PlayEffectOnce(FX_Skill_Ruvik_01);
}
void KXAction::SetRuvikEffect() {
    const bool isPitcher = KXSkill::IsNowPitcher(Info());
    const eStatType stat = isPitcher ? eStatType::Velocity : eStatType::Power;
    const eSkillRecord shown = isPitcher ? eSkillRecord::RuvikPitcher : eSkillRecord::RuvikHitter;
    const int bonus = Info()->GetAddStatToSkill(stat);
    if (bonus <= 0) return;
    if (bonus != SkillRecord(shown)) StatPanel::SetArrowStatInfo(stat, bonus - SkillRecord(shown));
    SkillRecord(shown, bonus);
    ShowRuvikLevel();
}

// ---- stopping

void KXAction::StopSkillEffect(eEffectActive type) {
    const eCommonEffect effect = EffectFor(Info(), type);
    if (effect == None || effect == FX_Skill_Brisa_01) return;
    if (effect == FX_Skill_Talon_01) StopTogether(FX_Skill_Talon_04);
    StopTogether(effect);
}

// It plays on while the next pitch is got ready.
static bool IsPassInPlayReadyEffect(eCommonEffect effect) {
    return (effect == FX_Skill_Idol_of_Field || effect == FX_Skill_Rage || effect == FX_Skill_Cosmo_01) &&
           Single::GameStep() && Single::GameStep()->IsCurrentStep(eGameStep::InPlayReady);
}

void KXAction::StopSkillEffect() {
    if (Info()->GetAddStatContact(eEffectActive::None) > 0) StopEffect(FX_Skill_Sorrel_02);
    const SkillData* skill = Info()->GetSkillData();
    const CommonEffectData* row = skill ? RowOf(skill->Effect) : nullptr;
    if (!row || row->Effect_Active == eEffectActive::Always || IsPassInPlayReadyEffect(skill->Effect)) return;
    const bool attacks = MatchNow::Attacks(*Info());
    switch (skill->Effect) {
    case FX_Skill_Power_Hitting:
    case FX_Skill_Quick_Defense:
    case FX_Skill_Oswin_01_1:
    case FX_Skill_Teo_01:
    case FX_Skill_Nils_01:
    case FX_Skill_Eamon_01: return;
    case FX_Skill_Cosmo_01: StopAll({FX_Skill_Cosmo_02, FX_Skill_Cosmo_03}); break;
    case FX_Skill_Perfect_STEAL: StopAll(Steal); break;
    case FX_Skill_Ilvane_01: StopAll(Ilvane); break;
    case FX_Skill_Piet_01:
        StopAll(Piet);
        StopAll({FX_Skill_Piet_03_1, FX_Skill_Piet_03_2, FX_Skill_Piet_03_3, FX_Skill_Piet_03_4, FX_Skill_Piet_03_5});
        break;
    case FX_Skill_Tullis_01: StopAll(Tullis); break;
    case FX_Skill_Sable_01: StopAll(Sable); break;
    case FX_Skill_Ottla_03: StopAll({FX_Skill_Ottla_01, FX_Skill_Ottla_02}); break;
    case FX_Skill_Idol_of_Field: StopEffect(FX_Skill_Idol_of_Field_Team); break;
    case FX_Skill_Corwin_01: StopEffect(FX_Skill_Corwin_02); break;
    case FX_Skill_Fenwick_01: StopAll(Fenwick); break;
    case FX_Skill_Ondine_02: return StopAll({ControlEffectOfPitcher(), FX_Skill_Ondine_03});
    case FX_Skill_Stroud_06: return StopSkillEffect(FX_Skill_Stroud_06);
    case FX_Skill_Suvi_01: StopEffect(FX_Skill_Suvi_01_1); break;
    case FX_Skill_Balthus_01: StopEffect(FX_Skill_Balthus_01_1); break;
    case FX_Skill_Imre_01:
        if (!attacks || Info()->SkillRecordInfo.iTypeTrance != KXSkillRecordInfo::TranceType::NONE) return;
        for (eCommonEffect trance : Imre) StopTogether(trance);
        break;
    case FX_Skill_Bertil_01:
        if (MatchNow::IsStep(eGameStep::InPlayReady)) return;
        StopTogether(FX_Skill_Bertil_02_1);
        return StopTogether(FX_Skill_Bertil_02_2);
    case FX_Skill_Talon_01:
        if (attacks) return;
        break;
    case FX_Skill_Hesketh_01:
        if (attacks || Info()->IsOnCondition()) return;
        break;
    case FX_Skill_Brandt_01: StopAll({FX_Skill_Brandt_01_1, FX_Skill_Brandt_01_2}); break;
    default: break;
    }
    StopTogether(skill->Effect);
}

void KXAction::StopSkillEffect(eCommonEffect effect) {
    if (!Info()->GetSkillData() || effect == FX_Skill_Nils_01 || effect == FX_Skill_Eamon_01) return;
    if (effect == FX_Skill_Hesketh_01 && Info()->IsOnCondition()) return;
    if (effect == FX_Skill_Stroud_06)
        for (eCommonEffect level : Stroud) StopTogether(level);
    StopTogether(effect);
}

// ---- any effect or sound on this player

void KXAction::PlayEffect(eCommonEffect effect) {
    if (Body()) Single::Effect()->PlayEffectCommon(effect, Body());
}
void KXAction::PlayEffectTogether(eCommonEffect effect, Callback<> endAction) {
    const CommonEffectData* row = RowOf(effect);
    if (!row || !Body()) return;
    Single::Effect()->PlayEffectCommon(effect, Body(), {}, 0, 1, true, std::move(endAction));
    for (eCommonEffect companion : row->GetTogetherEffect()) PlayEffect(companion);
}
bool KXAction::PlayEffectOnce(eCommonEffect effect) {
    if (Plays(effect)) return false;
    PlayEffectTogether(effect);
    return true;
}
void KXAction::PlayScreenEffect(eCommonEffect effect, float scale) {
    constexpr Vec3 BehindPlate{0, 0, -1};
    constexpr bool Loops = true;
    Single::Effect()->PlayEffectCommon(effect, BehindPlate, Quat{}, {}, 0, scale, {}, Loops);
}
void KXAction::StopEffect(eCommonEffect effect) { Single::Effect()->StopCommonEffect(effect); }
void KXAction::PreLoadEffect(eCommonEffect effect) {
    Single::Effect()->PreLoadEffectCommon(effect);
    if (const CommonEffectData* row = RowOf(effect))
        for (eCommonEffect companion : row->GetTogetherEffect()) Single::Effect()->PreLoadEffectCommon(companion);
}
void KXAction::PlaySound(eSoundID sound, float volume) {
    Single::Sound()->PlayOneShotSoundEffect(sound, Body(), volume);
}

// ---- the skill's state

int KXAction::SkillRecord(eSkillRecord key) const { return Info()->SkillRecordInfo.GetSkillRecord(key); }
void KXAction::SkillRecord(eSkillRecord key, int value) { Info()->SkillRecordInfo.SetSkillRecord(key, value); }

bool KXAction::IsActiveSkill(eSkillCondition condition) const {
    if (m_lstActivatedSkill.empty()) return false;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !(ball->IsHitFlyBall() || ball->IsAttach())) return false;
    for (int skillID : m_lstActivatedSkill)
        if (const SkillData* skill = Info()->GetSkillData(skillID); skill && skill->Condition == condition) return true;
    return false;
}
