#include "Script/Match/Presentation/Sound/MatchSounds.h"

#include "Script/Data/Options/KXVibrateKXT.h"
#include "Script/Framework/Enums/StepSet.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/Sound/MatchCommentary.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

constexpr float BeforeTheBand = 0.2f;  // seconds of silence at a home run; the band's clip begins with as many

bool IsFirstBatter() {
    const KXGameState& state = *Single::GameState();
    return state.IsInningFirstHitterAndNoPitch() && state.m_iInningCount == state.m_iInningBegin && state.IsTopInning();
}

struct StepSound {
    eGameStep step;
    eSoundType type;
    eSoundID id;  // None: the sound manager's choice for the step
    bool (*condition)() = nullptr;
};
constexpr StepSound StepSounds[] = {
    {eGameStep::EnterHitter, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::InPlayReady, eSoundType::SoundReferee, eSoundID::SoundReferee_Voice_Playball, IsFirstBatter},
    {eGameStep::DecisionStrike, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::DecisionBall, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::StrikeOut, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::StrikeOut, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::StrikeChange, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::FourBallPlay, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::DeadBallPlay, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::HitsPlay, eSoundType::SoundSpectator, eSoundID::SoundSpectator_spectator_cheer_normal},
    {eGameStep::EndGame, eSoundType::SoundCheer, eSoundID::None},
};

struct MomentSound {
    eMatchMoment moment;
    eSoundType type;
    eSoundID id;
};
constexpr MomentSound MomentSounds[] = {
    {eMatchMoment::FoulRuled, eSoundType::SoundReferee, eSoundID::SoundReferee_Voice_Foul},
    {eMatchMoment::WalkGranted, eSoundType::SoundSpectator, eSoundID::SoundSpectator_spectator_cheer_4ball},
    {eMatchMoment::HomeRunFlies, eSoundType::SoundCheer, eSoundID::SoundBGM_HomeRun},
    {eMatchMoment::HomeRunFlies, eSoundType::SoundSpectator, eSoundID::SoundSpectator_spectator_cheer_whistle},
};
constexpr eMatchMoment Vibrations[] = {eMatchMoment::OwnStrikeOut, eMatchMoment::OwnHomeRun};

constexpr StepSet Suspense{eGameStep::StartPitch, eGameStep::Pitching};
constexpr StepSet LeavesMound{eGameStep::ChangeTurns, eGameStep::EnterPitcher, eGameStep::EndGame};

void Play(const StepSound& row) {
    SoundManagerKXT* sound = Single::Sound();
    if (row.id == eSoundID::None) return sound->CheckSoundDecision(row.type, row.step);
    if (row.type == eSoundType::SoundCheer) sound->PlayOneShotSoundCheer(row.id);
    if (row.type == eSoundType::SoundReferee) sound->PlayOneShotSoundReferee(row.id);
    if (row.type == eSoundType::SoundSpectator) sound->PlayOneShotSoundSpectator(row.id);
}

}  // namespace

void MatchSounds::OnStart() {
    Single::Camera()->ShiftListenerToCurrentCamera();
    Object().Add<MatchCommentary>();
    EventManager::Instance().AddHandler<OnChangeStepEvent>(Call<&MatchSounds::OnStep>(this));
    EventManager::Instance().AddHandler<OnMatchMomentEvent>(Call<&MatchSounds::OnMoment>(this));
    EventManager::Instance().AddHandler<OnBallMomentEvent>(Call<&MatchSounds::OnBall>(this));
    OnChangeStepEvent event;  // it may have begun already
    if (const KXGameStepManager* steps = Single::GameStep()) event.NextStep = steps->GetCurrentStep();
    OnStep(event);
}

void MatchSounds::OnStep(const OnChangeStepEvent& event) {
    if (!Single::GameState()) return;
    ShowDice scope;
    if (LeavesMound.Has(event.NextStep)) {  // with the music of his skill, which was heard in place of the stadium's
        Single::Sound()->StopSubBGM();
        if (Single::Sound()->CurruentBGM == eSoundID::None)
            Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_spectator_base_BGM);
    }
    Single::Sound()->CheckSoundDecision(eSoundType::SoundMainBGM, event.NextStep);
    Single::Sound()->HoldBreath(Suspense.Has(event.NextStep));
    for (const StepSound& row : StepSounds)
        if (row.step == event.NextStep && (!row.condition || row.condition())) Play(row);
}

void MatchSounds::OnMoment(const OnMatchMomentEvent& event) {
    ShowDice scope;
    for (const MomentSound& row : MomentSounds)
        if (row.moment == event.eMoment) Play({eGameStep::None, row.type, row.id});
    if (event.eMoment == eMatchMoment::HomeRunFlies) Single::Sound()->Hush(BeforeTheBand);
    if (std::ranges::count(Vibrations, event.eMoment) > 0) Single::Vibrate()->SetVibrate();
}

void MatchSounds::OnBall(const OnBallMomentEvent& event) {
    ShowDice scope;
    SoundManagerKXT* sound = Single::Sound();
    switch (event.eMoment) {
    case eBallMoment::Hit: return Hit(*event.pBall);
    case eBallMoment::Bound:
        if (event.pBall->HitFlyInfo().IsFirstBound())
            sound->PlayOneShotSoundEffect(event.eCollider == eStadiumCollider::Fence
                                              ? eSoundID::SoundEffect_Ani_Ball_Fence
                                              : eSoundID::SoundEffect_Sound_ani_ball_bound,
                                          event.vPos);
        return;
    case eBallMoment::Catch: return sound->PlayOneShotSoundEffect(eSoundID::SoundEffect_Catch_Ground_Ball, event.vPos);
    case eBallMoment::Throw: return;
    }
}

namespace {
// The batter's skill is heard before the pitcher's.
eSoundID SoundOfBat(bool isFoul) {
    using enum eSoundID;
    if (const KXPlayerInfo* batter = MatchNow::Batter(); batter && batter->SkillRecordInfo.nSkillStateValue >= 1) {
        if (batter->IsOnCondition(eSkillCondition::JustTimingBuff)) return Soundeffect_skill_teo_hit;
        if (!isFoul && batter->IsOnCondition(eSkillCondition::LeftCurveShot)) return Soundeffect_skill_brandt_hit;
    }
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (pitcher && pitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) return Soundeffect_balthus_bat_broken;
    if (pitcher && pitcher->m_bPowerBall == eBallPower::Ball_ControlUpBallPowerDown)
        return Soundeffect_skill_hesketh_03_hit;
    return SoundEffect_Bat_Hit;
}

// The faster the ball leaves it, the louder and higher a bat sounds.
void PlayBat(const KXBall& ball, bool isFoul) {
    constexpr float Slow = 20, Fast = 46;  // metres a second
    constexpr float Softest = 0.4f, Lowest = 0.92f, Highest = 1.06f;
    const float force = Clamp01((ball.GetSpeed() - Slow) / (Fast - Slow));
    Single::Sound()->PlayOneShotSoundEffect(SoundOfBat(isFoul), ball.GetPosition(), Mix(Softest, 1, force),
                                            Mix(Lowest, Highest, force));
}
}  // namespace

void MatchSounds::Hit(KXBall& ball) {
    const HitFlyBallInfo& fly = ball.HitFlyInfo();
    if (fly.m_pHitInfo && fly.m_pHitInfo->m_bIsBunt) {
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Bat_Bunt, ball.GetPosition());
    } else if (fly.IsDecisionToHomerun()) {
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Bat_HomeRun, ball.GetPosition());
        // The crowd gasps while the picture stands still, before the band sets in.
        Single::Sound()->PlayOneShotSoundSpectator(eSoundID::SoundSpectator_spectator_cheer_letdown);
    } else {
        PlayBat(ball, fly.HitDecision() == eDecisionToHit::Foul);
    }
    if (fly.m_pHitInfo && fly.m_pHitInfo->m_pHitData && fly.m_pHitInfo->m_pHitData->m_bDistanceUp)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_skill_nils_01, ball.GetPosition());
}

DESCRIBE(MatchSounds)
