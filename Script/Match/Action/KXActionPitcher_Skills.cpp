// What skills add to the pitcher: motions, effects and sounds of single players, and their part in the release.
#include "Script/Match/Action/KXActionPitcher.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eCommonEffect;

namespace {
int Special(const KXPlayerInfo* info, int number) {
    return info->GetSkillData() ? info->GetSkillData()->Special(number) : 0;
}
}  // namespace

// ---- every pitcher: rosin bag, dust and aura

void KXActionPitcher::OnEnterToReady01(int, int) {
    if (Model()) Model()->ToggleToParts(ePlayerMesh::Roginbag, true);
    for (eCommonEffect dust :
         {Fx_WhiteDust_100, Fx_WhiteDust_112, Fx_WhiteDust_124, Fx_WhiteDust_134, Fx_WhiteDust_168})
        PlayEffect(dust);
}

void KXActionPitcher::OnExitAnimToPitcher(int, int) {
    const KXHardKXT& hard = *Single::Hard();
    if (!Single::GameStep()->IsCurrentStep({eGameStep::EnterReady, eGameStep::InPlayReady})) {
        hard.StopPitcherActorStartEffect();
        hard.StopPitcherActorStayEffect();
        return;
    }
    if (Single::GameState()->IsInningFirstHitterAndNoPitch() && hard.EmptyPitcherStartEffet()) {
        hard.PlayPitcherAuraEffet(true);
    } else {
        hard.StopPitcherActorStartEffect();
    }
    if (hard.EmptyPitcherStayEffet()) hard.PlayPitcherAuraEffet(false);
}

// ---- motions in place of the plain idle and the plain joy

std::optional<eStateToPitcher> KXActionPitcher::TakeSkillReadyMotion() {
    using enum eSkillCondition;
    const bool firstPitch = m_bHitterChanged && Actor->RecordToPitcher.iPitchCount == 0;
    if (firstPitch) m_bHitterChanged = false;
    if (KXSkill::IsExerciseMode()) return {};
    if (MatchNow::IsStep(eGameStep::InPlayReady)) {
        if (Info()->IsOnCondition(ControlUpBallPowerDown) && SkillRecord(eSkillRecord::Hesketh_Braced) == 0) {
            SkillRecord(eSkillRecord::Hesketh_Braced, 1);
            return IsSetup() ? PitcherR_Skill_Hesketh_s : PitcherR_Skill_Hesketh_w;
        }
        if (Info()->IsOnCondition(AngleReduction)) return IsSetup() ? Set_Ready_Balthus_s : Set_Ready_Balthus_w;
    }
    if (!firstPitch) return {};
    if (Info()->CheckSkillCondition(AllRunSpeedUp) && MatchNow::Catcher()) return PitcherR_Skill_Veda_Pitching_Start;
    return GetYolenState(Yolen_Set_Ready, Yolen_Set_Ready_With_Ilse);
}

std::optional<eStateToPitcher> KXActionPitcher::GetYolenState(eStateToPitcher alone, eStateToPitcher withIlse) const {
    const KXPlayerInfo* catcher = MatchNow::Catcher();
    if (!catcher || !Info()->CheckSkillCondition(eSkillCondition::VelocityUpControlDown)) return {};
    const SkillData* skill = catcher->GetSkillData();
    return skill && skill->Condition == eSkillCondition::ControlUpByPitchCount ? withIlse : alone;
}

// ---- Rolf: a pick-off that comes by itself when a runner means to steal

void KXActionPitcher::WideNSetIdle(int, int) {
    int& state = Info()->SkillRecordInfo.nSkillStateValue;
    state = -1;
    if (Info()->CheckSkillCondition(eSkillCondition::AutoCheck) && !Single::GameState()->m_bIsUserAttacker &&
        KXUtil::RandomTrue(static_cast<float>(Special(Info(), 1)) / 100))
        state = Special(Info(), 1);
    Info()->SoundPlayAllRunSpeedUp();
}

void KXActionPitcher::ActivePitcherSkill(Callback<> callback) {
    if (!Info()->IsAutoCheckSkill()) return;
    ChangeToState(Rolf_Check, 0.2f);
    m_pSkillActiveCallBack = std::move(callback);
    if (Single::GameState()->m_bIsUserAttacker) {
        PlayEffect(FX_Skill_Rolf_02);
        PlayEffect(FX_Skill_Rolf_03);
    } else {
        OnScreenEffectEvent event;
        event.eEffect = FX_Skill_Rolf_01;
        EventManager::Instance().TriggerEvent(event);
    }
}
void KXActionPitcher::OnEndAnimToRolfSkill(int, int) {
    Info()->SkillRecordInfo.nSkillStateValue = -1;
    std::exchange(m_pSkillActiveCallBack, {})();
}

// ---- Veda: faster with every inning that she pitches, and her fielders with her

void KXActionPitcher::OnEnterAniToIdle(int, int) {
    if (!Info()->IsOnCondition(eSkillCondition::AllRunSpeedUp)) return;
    constexpr int LastStage = 4;
    KXSkillRecordInfo& record = Info()->SkillRecordInfo;
    const int stage = std::min(MatchNow::InningsPlayed() - record.StartInning + 1, LastStage);
    TimeScale = std::max(1.0f, static_cast<float>(Special(Info(), 3 * stage)) * 0.01f);
    if (!std::exchange(record.SkillActivatedAfterInningStart, true))
        StatPanel::StartStatAnimation(eStatType::Velocity, Info()->GetVelocityByAllRunSpeedUp());
    KXUtil::ForEachToDefender([this](KXActionDefender* fielder) { Info()->EffectAllRunSpeedUp(fielder); });
}
void KXActionPitcher::OnExitToIdle(int, int) { TimeScale = 1; }

void KXActionPitcher::OnEnterVedaReady(int, int) {
    StatPanel::SetSimplePlayerInfo();
    PlayEffectTogether(FX_Skill_Veda_01);
    StatPanel::StartStatAnimation(eStatType::Velocity, Info()->GetVelocityByAllRunSpeedUp());
    Info()->SkillRecordInfo.SkillActivatedAfterInningStart = true;
    KXUtil::ForEachToDefender([this](KXActionDefender* fielder) {
        if (!fielder->Info()->IsOnCondition(eSkillCondition::AllRunSpeedUp)) fielder->PlayEffect(FX_Skill_Veda_04_team);
        Info()->EffectAllRunSpeedUp(fielder);
    });
}
void KXActionPitcher::OnEnterToGoodForVeda(int, int) {
    PlayEffectTogether(FX_Skill_Veda_02_1_L);
    SetFace(eFaceExpression::Smile);
}

// ---- Yolen: fast and wild, alone or with Ilse behind the plate

void KXActionPitcher::SetReadyYolen(int, int) {
    PlaySound(eSoundID::Soundeffect_skill_yolen_pitching_start);
    StatPanel::StartStatAnimation(eStatType::Velocity, Special(Info(), 1));
}
void KXActionPitcher::SetReadyYolenWithIlse(int, int) {
    PlaySound(eSoundID::Soundeffect_skill_yolen_ilse_pitching_start);
    StatPanel::StartStatAnimation(eStatType::Velocity, Special(Info(), 1));
}
void KXActionPitcher::OnEnterToYolenGood(int, int) {
    SetFace(eFaceExpression::Smile);
    PlayEffect(FX_Skill_Yolen_01);
}
void KXActionPitcher::OnFixedUpdateYolenGood(int, int frame) {
    if (frame == 24) PlaySound(eSoundID::Soundeffect_yolen_good);
}
void KXActionPitcher::OnFixedUpdateYolenGoodWithIlse(int, int frame) {
    if (frame == 43) PlaySound(eSoundID::Soundeffect_yolen_ilse_good);
}

// ---- Balthus: with two strikes his two-seamer breaks bats

void KXActionPitcher::OnEnterToBalthusReady(int, int) { StopEffect(FX_Skill_Balthus_01_1); }
void KXActionPitcher::OnFrameUpdateToBalthusReady(int, int frame) {
    if (frame == 7) PlaySound(eSoundID::Soundeffect_skill_balthus);
}
void KXActionPitcher::OnExitToBalthusReady(int, int) {
    if (Info()->IsOnCondition(eSkillCondition::AngleReduction)) PlayEffect(FX_Skill_Balthus_01_1);
}
void KXActionPitcher::OnFrameUpdateToPitch(int stateID, int frame) {
    constexpr float BeforeRelease = 0.35f;  // seconds
    if (frame == Single::Timer()->GetFixedTicToSec(std::max(0.0f, GetAnimMaxPlayTime(stateID) - BeforeRelease)))
        ActiveBalthusEffect();
}
void KXActionPitcher::ActiveBalthusEffect() {
    if (!Single::Effect()->IsPlayEffect(FX_Skill_Balthus_01_1)) return;
    StopEffect(FX_Skill_Balthus_01_1);
    PlayEffect(FX_Skill_Balthus_01_2);
    PlayEffect(FX_Skill_Balthus_03);
}

// ---- Ruvik and Haldor

void KXActionPitcher::OnAninterToRuvikStand(int, int) {
    PlayEffectTogether(FX_Skill_Ruvik_01);
    SetRuvikEffect();
}
void KXActionPitcher::OnEnterToGoodForRuvik(int stateID, int frame) {
    SetFace(eFaceExpression::Smile);
    OnAninterToRuvikStand(stateID, frame);
}
void KXActionPitcher::OnFrameUpdateToRuvikStand(int, int) { SetRuvikEffect(); }
void KXActionPitcher::OnFrameUpdateForRuvik(int, int) { SetRuvikEffect(); }

void KXActionPitcher::OnEnterToHaldorIdle(int, int) {
    Single::Sound()->PlayOneShotSoundReferee(eSoundID::Soundeffect_skill_piet_angry);
}

// ---- the release: what the skills of batter, catcher and pitcher do to the pitch

bool KXActionPitcher::IsAwaitedPitch() const {
    const KXPlayerInfo* batter = MatchNow::Batter();
    return batter && batter->CheckSkillCondition(eSkillCondition::SittingOn) &&
           batter->SkillRecordInfo.ePitchTypeSittingOn == m_pPitchInfo.m_ePitchType;
}

void KXActionPitcher::SlowPitchBySkills(BasePitchInfo& pitch) const {
    using Sequence = KXSkillUpgradeKnuckle::BallSequence;
    const KXPlayerInfo* batter = MatchNow::Batter();
    const auto slowedBy = [batter](int number) { return static_cast<float>(100 - Special(batter, number)) * 0.01f; };
    const Sequence sequence = KXSkillUpgradeKnuckle::GetActiveSequence(Info());
    if (IsAwaitedPitch()) {
        pitch.m_fSpeedRatio = slowedBy(1);
    } else if (batter && batter->IsOnCondition(eSkillCondition::FastballToSlow) &&
               KXHardKXT::IsFastBall(pitch.m_ePitchType)) {
        pitch.m_fSpeedRatio =
            slowedBy(Single::Engine()->GetTeamToAttack()->HaveSkillConditionInTeam(eSkillCondition::SittingOn) ? 3 : 1);
    } else if (sequence == Sequence::KK || sequence == Sequence::KKK) {
        pitch.m_fReductionSpeed = static_cast<float>(Special(Info(), static_cast<int>(sequence))) * 0.01f;
    }
}

// A pitch that arrives away from the spot which the catcher suggested is made again, without his bonus.
void KXActionPitcher::CheckPitchSuggest(KXBall& ball) {
    KXPlayerInfo* catcher = MatchNow::Catcher();
    if (!catcher || !catcher->IsPitchSuggest()) return;
    const std::span<const Vec4> spots = KXUIStrikeZone::GetZoneInfo(eZoneType::PitchSuggest);
    const auto index = static_cast<size_t>(catcher->SkillRecordInfo.nSkillStateValue);
    if (index >= spots.size()) return;
    const Vec4 spot = spots[index];
    const Vec3 arrival = ball.GetArrivePosToPitch();
    if (Vec2{arrival.x - (spot.x + spot.z) / 2, arrival.y - (spot.y + spot.w) / 2}.Length() < spot.z - spot.x)
        return StatPanel::SetSimplePlayerInfo();
    const std::shared_ptr<BasePitchInfo> first = std::exchange(m_pPitchInfo.m_pBasePitchInfo, nullptr);
    catcher->SkillRecordInfo.nSkillStateValue = -1;
    BasePitchInfo& second = MakeToPitchInfo(first->m_vStartPos);
    second.m_fSpeedRatio = first->m_fSpeedRatio;
    second.m_fReductionSpeed = first->m_fReductionSpeed;
    ball.SetPitchInfo(second);
}

void KXActionPitcher::OnAninterToPitchA(int, int) {
    if (KXPlayerInfo* catcher = MatchNow::Catcher(); catcher && catcher->IsOnCondition(eSkillCondition::PitcherSpinUp))
        catcher->SkillRecordInfo.eSpinUp = ePitchType::None;
}
// The catcher's sign adds spin only to the pitch that he has signed.
void KXActionPitcher::CheckPitchSign() {
    KXPlayerInfo* catcher = MatchNow::Catcher();
    if (!catcher || !catcher->IsOnCondition(eSkillCondition::PitcherSpinUp)) return;
    KXSkillRecordInfo& record = catcher->SkillRecordInfo;
    record.eSpinUp = ePitchType::None;
    if (record.nSkillStateValue == static_cast<int>(m_pPitchInfo.m_ePitchType)) {
        StatPanel::SetSimplePlayerInfo();
    } else {
        record.nSkillStateValue = -1;
    }
}

void KXActionPitcher::ShowSkillsOfPitch(KXBall& ball) {
    using enum eSkillCondition;
    if (Info()->CheckSkillCondition(VelocityByHitAndScore) ||
        Info()->CheckSkillCondition(IncreaseBallspeedAfterBreakingball))
        StatPanel::SetSimplePlayerInfo();
    if (IsAwaitedPitch()) {
        constexpr eSoundID Sound = eSoundID::Soundeffect_skill_suvi_end;
        constexpr float EndsAfterArrival = 0.8f;  // seconds
        const float flight = Single::Timer()->GetSecToFixedTic(ball.PitchInfo().m_iFrameToAll - 1);
        const auto play = [on = Ref<SceneObject>(ball.Object())] {
            Single::Sound()->PlayOneShotSoundEffect(Sound, on);
        };
        Single::Coroutine()->WaitTime({this, "PlayAwaitedPitchSound", play},
                                      flight + EndsAfterArrival - Single::Sound()->GetLength(Sound));
    }
    KXActionHitter* batter = Single::Engine()->GetActionToNowHitter();
    if (batter && batter->Info()->CheckSkillCondition(FastballBuff) &&
        KXHardKXT::IsFastBall(m_pPitchInfo.m_ePitchType)) {
        batter->PlayEffect(FX_Skill_Ashby_01);
        batter->PlayEffect(FX_Skill_Ashby_03);
    }
    const KXPlayerInfo* catcher = MatchNow::Catcher();
    if (!catcher || catcher->SkillRecordInfo.nSkillStateValue < 0) return;
    if (catcher->IsPitchSuggest()) PlayEffect(IsLeftHand() ? FX_Skill_Perrin_02_L : FX_Skill_Perrin_02_R);
    if (catcher->IsOnCondition(PitcherSpinUp)) PlayEffect(IsLeftHand() ? FX_Skill_Oda_03_L : FX_Skill_Oda_03_R);
}
