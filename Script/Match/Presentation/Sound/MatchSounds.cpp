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
    const KXGameState& cState = *Single::GameState();
    return cState.IsInningFirstHitterAndNoPitch() && cState.m_iInningCount == cState.m_iInningBegin &&
           cState.IsTopInning();
}

struct StepSound {
    eGameStep eStep;
    eSoundType eType;
    eSoundID eID;  // None: the sound manager's choice for the step
    bool (*pIf)() = nullptr;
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
    eMatchMoment eMoment;
    eSoundType eType;
    eSoundID eID;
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
    SoundManagerKXT* pSound = Single::Sound();
    if (row.eID == eSoundID::None) return pSound->CheckSoundDecision(row.eType, row.eStep);
    if (row.eType == eSoundType::SoundCheer) pSound->PlayOneShotSoundCheer(row.eID);
    if (row.eType == eSoundType::SoundReferee) pSound->PlayOneShotSoundReferee(row.eID);
    if (row.eType == eSoundType::SoundSpectator) pSound->PlayOneShotSoundSpectator(row.eID);
}

}  // namespace

void MatchSounds::OnStart() {
    Single::Camera()->ShiftListenerToCurrentCamera();
    Object().Add<MatchCommentary>();
    EventManager::Instance().AddHandler<OnChangeStepEvent>(Call<&MatchSounds::OnStep>(this));
    EventManager::Instance().AddHandler<OnMatchMomentEvent>(Call<&MatchSounds::OnMoment>(this));
    EventManager::Instance().AddHandler<OnBallMomentEvent>(Call<&MatchSounds::OnBall>(this));
    OnChangeStepEvent event;  // it may have begun already
    if (const KXGameStepManager* pSteps = Single::GameStep()) event.NextStep = pSteps->GetCurrentStep();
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
        if (row.eStep == event.NextStep && (!row.pIf || row.pIf())) Play(row);
}

void MatchSounds::OnMoment(const OnMatchMomentEvent& event) {
    ShowDice scope;
    for (const MomentSound& row : MomentSounds)
        if (row.eMoment == event.eMoment) Play({eGameStep::None, row.eType, row.eID});
    if (event.eMoment == eMatchMoment::HomeRunFlies) Single::Sound()->Hush(BeforeTheBand);
    if (std::ranges::count(Vibrations, event.eMoment) > 0) Single::Vibrate()->SetVibrate();
}

void MatchSounds::OnBall(const OnBallMomentEvent& event) {
    ShowDice scope;
    SoundManagerKXT* pSound = Single::Sound();
    switch (event.eMoment) {
    case eBallMoment::Hit: return Hit(*event.pBall);
    case eBallMoment::Bound:
        if (event.pBall->HitFlyInfo().IsFirstBound())
            pSound->PlayOneShotSoundEffect(event.eCollider == eStadiumCollider::Fence
                                               ? eSoundID::SoundEffect_Ani_Ball_Fence
                                               : eSoundID::SoundEffect_Sound_ani_ball_bound,
                                           event.vPos);
        return;
    case eBallMoment::Catch: return pSound->PlayOneShotSoundEffect(eSoundID::SoundEffect_Catch_Ground_Ball, event.vPos);
    case eBallMoment::Throw: return;
    }
}

namespace {
// The batter's skill is heard before the pitcher's.
eSoundID SoundOfBat(bool bFoul) {
    using enum eSoundID;
    if (const KXPlayerInfo* pBatter = MatchNow::Batter(); pBatter && pBatter->SkillRecordInfo.nSkillStateValue >= 1) {
        if (pBatter->IsOnCondition(eSkillCondition::JustTimingBuff)) return Soundeffect_skill_teo_hit;
        if (!bFoul && pBatter->IsOnCondition(eSkillCondition::LeftCurveShot)) return Soundeffect_skill_brandt_hit;
    }
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (pPitcher && pPitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) return Soundeffect_balthus_bat_broken;
    if (pPitcher && pPitcher->m_bPowerBall == eBallPower::Ball_ControlUpBallPowerDown)
        return Soundeffect_skill_hesketh_03_hit;
    return SoundEffect_Bat_Hit;
}

// The faster the ball leaves it, the louder and higher a bat sounds.
void PlayBat(const KXBall& cBall, bool bFoul) {
    constexpr float Slow = 20, Fast = 46;  // metres a second
    constexpr float Softest = 0.4f, Lowest = 0.92f, Highest = 1.06f;
    const float fForce = Clamp01((cBall.GetSpeed() - Slow) / (Fast - Slow));
    Single::Sound()->PlayOneShotSoundEffect(SoundOfBat(bFoul), cBall.GetPosition(), Mix(Softest, 1, fForce),
                                            Mix(Lowest, Highest, fForce));
}
}  // namespace

void MatchSounds::Hit(KXBall& cBall) {
    const HitFlyBallInfo& cFly = cBall.HitFlyInfo();
    if (cFly.m_pHitInfo && cFly.m_pHitInfo->m_bIsBunt) {
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Bat_Bunt, cBall.GetPosition());
    } else if (cFly.IsDecisionToHomerun()) {
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Bat_HomeRun, cBall.GetPosition());
        // The crowd gasps while the picture stands still, before the band sets in.
        Single::Sound()->PlayOneShotSoundSpectator(eSoundID::SoundSpectator_spectator_cheer_letdown);
    } else {
        PlayBat(cBall, cFly.HitDecision() == eDecisionToHit::Foul);
    }
    if (cFly.m_pHitInfo && cFly.m_pHitInfo->m_pHitData && cFly.m_pHitInfo->m_pHitData->m_bDistanceUp)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_skill_nils_01, cBall.GetPosition());
}

DESCRIBE(MatchSounds)
