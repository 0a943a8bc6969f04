#include "Script/Match/Presentation/Sound/MatchSounds.h"

#include "Script/Framework/EventManager.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXJudge.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

bool IsFirstPitcher() { return Single::GameState()->IsFirstPitcherOfGame(); }
bool IsFirstBatter() {
    const KXGameState& cState = *Single::GameState();
    return cState.m_iHitterCntOfInning == 1 && cState.m_iInningCount == 1 && cState.IsTopInning();
}
bool IsPlainFoul() { return !Single::Judge()->m_bIsThreeBuntFoul; }

struct StepSound {
    eGameStep eStep;
    eSoundType eType;
    eSoundID eID;  // None: the sound manager's choice for the step
    bool (*pIf)() = nullptr;
};
constexpr StepSound StepSounds[] = {
    {eGameStep::StartGame, eSoundType::SoundMainBGM, eSoundID::SoundBGM_effcet_BGM_intro},
    {eGameStep::ChangeTurns, eSoundType::SoundMainBGM, eSoundID::SoundBGM_spectator_base_BGM},
    {eGameStep::EnterPitcher, eSoundType::SoundMainBGM, eSoundID::SoundBGM_spectator_base_BGM, IsFirstPitcher},
    {eGameStep::EnterHitter, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::EnterReady, eSoundType::SoundReferee, eSoundID::SoundReferee_Voice_Playball, IsFirstBatter},
    {eGameStep::DecisionStrike, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::DecisionBall, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::StrikeOut, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::StrikeOut, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::StrikeChange, eSoundType::SoundReferee, eSoundID::None},
    {eGameStep::FourBallPlay, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::DeadBallPlay, eSoundType::SoundSpectator, eSoundID::None},
    {eGameStep::FoulPlay, eSoundType::SoundReferee, eSoundID::None, IsPlainFoul},
    {eGameStep::HitsPlay, eSoundType::SoundMainBGM, eSoundID::SoundBGM_Hit},
    {eGameStep::HitsPlay, eSoundType::SoundSpectator, eSoundID::SoundSpectator_spectator_cheer_normal},
    {eGameStep::HomeRunNormal, eSoundType::SoundCheer, eSoundID::SoundBGM_HomeRun},
    {eGameStep::HomeRunNodoubt1, eSoundType::SoundCheer, eSoundID::SoundBGM_HomeRun},
    {eGameStep::HomeRunNodoubt2, eSoundType::SoundCheer, eSoundID::SoundBGM_HomeRun},
    {eGameStep::HomeRunNodoubt3, eSoundType::SoundCheer, eSoundID::SoundBGM_HomeRun},
    {eGameStep::ChangeInning, eSoundType::SoundMainBGM, eSoundID::SoundBGM_effect_change_inning},
    {eGameStep::EndGame, eSoundType::SoundCheer, eSoundID::None},
};

void Play(const StepSound& row) {
    SoundManagerKXT* pSound = Single::Sound();
    if (row.eID == eSoundID::None) return pSound->CheckSoundDecision(row.eType, row.eStep);
    if (row.eType == eSoundType::SoundMainBGM) pSound->PlaySoundMainBGM(row.eID);
    if (row.eType == eSoundType::SoundCheer) pSound->PlayOneShotSoundCheer(row.eID);
    if (row.eType == eSoundType::SoundReferee) pSound->PlayOneShotSoundReferee(row.eID);
    if (row.eType == eSoundType::SoundSpectator) pSound->PlayOneShotSoundSpectator(row.eID);
}

}  // namespace

void MatchSounds::OnStart() {
    std::vector<eSoundID> listID;
    for (const StepSound& row : StepSounds) listID.push_back(row.eID);
    Single::Sound()->Prepare(listID);
    Single::Sound()->ShiftListener(nullptr);
    EventManager::Instance().AddHandler<OnChangeStepEvent>(Call<&MatchSounds::OnStep>(this));
    OnChangeStepEvent event;  // it may have begun already
    if (const KXGameStepManager* pSteps = Single::GameStep()) event.NextStep = pSteps->GetCurrentStep();
    OnStep(event);
}
void MatchSounds::OnDestroy() {
    if (!EventManager::IsNull())
        EventManager::Instance().RemoveHandler<OnChangeStepEvent>(Call<&MatchSounds::OnStep>(this));
}

void MatchSounds::OnStep(const OnChangeStepEvent& event) {
    if (!Single::GameState()) return;
    ShowDice scope;
    if (event.NextStep == eGameStep::EndGame) Single::Sound()->StopSubBGM();
    for (const StepSound& row : StepSounds)
        if (row.eStep == event.NextStep && (!row.pIf || row.pIf())) Play(row);
}

void MatchSounds::OnTick() {
    KXBall* pBall = Single::Engine() ? Single::Engine()->GetCurrentBall() : nullptr;
    if (!pBall) return;
    ShowDice scope;
    Follow(*pBall);
}

void MatchSounds::Follow(KXBall& cBall) {
    const eBallState eBefore = std::exchange(m_eBallState, cBall.GetState());
    const int iBefore = std::exchange(m_iBounds, cBall.GetBoundCount());
    const Vec3 vPos = cBall.GetPosition();
    SoundManagerKXT* pSound = Single::Sound();
    if (m_eBallState == eBallState::HitToFly && eBefore != eBallState::HitToFly) return Hit(cBall);
    if (m_eBallState == eBallState::HitToFly && iBefore == 0 && m_iBounds == 1)
        pSound->PlayOneShotSoundEffect(cBall.HitFlyInfo().m_iBoundFenceCnt > 0
                                           ? eSoundID::SoundEffect_Ani_Ball_Fence
                                           : eSoundID::SoundEffect_Sound_ani_ball_bound,
                                       vPos);
    if (m_eBallState != eBallState::Attach || eBefore == eBallState::Attach) return;
    if (cBall.AttachInfo().m_eStateToAttach != eAttachState::Defense) return;
    const bool bRolled = eBefore != eBallState::Throw && iBefore > 0;
    pSound->PlayOneShotSoundEffect(
        bRolled ? eSoundID::SoundEffect_Catch_Ground_Ball : eSoundID::SoundEffect_Catch_Fielder_Normal, vPos);
}

void MatchSounds::Hit(KXBall& cBall) {
    const HitFlyBallInfo& cFly = cBall.HitFlyInfo();
    const bool bBunt = cFly.m_pHitInfo && cFly.m_pHitInfo->m_bIsBunt;
    const eSoundID eID = bBunt                        ? eSoundID::SoundEffect_Bat_Bunt
                         : cFly.IsDecisionToHomerun() ? eSoundID::SoundEffect_Bat_HomeRun
                                                      : eSoundID::SoundEffect_Bat_Hit;
    Single::Sound()->PlayOneShotSoundEffect(eID, cBall.GetPosition());
}

DESCRIBE(MatchSounds)
