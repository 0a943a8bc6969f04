#include "Script/Match/Presentation/Sound/MatchCommentary.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

using enum eDefensePosition;

constexpr std::pair<eGameStep, eSoundID (*)()> StepLines[] = {
    {eGameStep::StartGame, KXHardKXT::GetSoundCMToStartGame},
    {eGameStep::StartGameClubInfo, KXHardKXT::GetSoundCMToFormal},
    {eGameStep::FourBallPlay, KXHardKXT::GetSoundCMToFourBall},
    {eGameStep::DeadBallPlay, KXHardKXT::GetSoundCMToDeadBall},
    {eGameStep::ErrorPlay, KXHardKXT::GetSoundCMToErrorPitch},
    {eGameStep::StealPlay, KXHardKXT::GetSoundCMToSteal},
};
constexpr std::pair<eDefensePosition, eSoundID> FieldedLines[] = {
    {PITCHER, eSoundID::SoundCommentary_CB_I_L_P_1}, {CATCHER, eSoundID::SoundCommentary_CB_I_L_C_1},
    {BASE1, eSoundID::SoundCommentary_CB_I_L_1B_1},  {BASE2, eSoundID::SoundCommentary_CB_I_L_2B_1},
    {BASE3, eSoundID::SoundCommentary_CB_I_L_3B_1},  {SHORTSTOP, eSoundID::SoundCommentary_CB_I_L_SS_1},
};

void Say(eSoundID line) { Single::Sound()->PlayOneShotSoundCommentary(line); }
void SayInstead(eSoundID line) {
    Single::Sound()->StopCommentary();
    Say(line);
}
bool IsOutfielder(eDefensePosition position) { return position >= FIELDER_LEFT && position <= FIELDER_RIGHT; }
bool IsFoul() { return Single::GameStep()->IsCurrentStep(eGameStep::FoulPlay); }

}  // namespace

void MatchCommentary::OnStart() {
    EventManager& events = EventManager::Instance();
    events.AddHandler<OnChangeStepEvent>(Call<&MatchCommentary::OnStep>(this));
    events.AddHandler<OnMatchMomentEvent>(Call<&MatchCommentary::OnMoment>(this));
    events.AddHandler<KXUIDecisionEvent>(Call<&MatchCommentary::OnDecision>(this));
    events.AddHandler<OnBallMomentEvent>(Call<&MatchCommentary::OnBall>(this));
}

void MatchCommentary::OnStep(const OnChangeStepEvent& event) {
    const KXGameState* state = Single::GameState();
    if (!state) return;
    ShowDice scope;
    SoundManagerKXT& sound = *Single::Sound();
    for (const auto& [step, choose] : StepLines)
        if (step == event.NextStep) return Say(choose());
    switch (event.NextStep) {
    case eGameStep::EnterPitcher:
        if (state->IsChangePitcher()) SayInstead(KXHardKXT::GetSoundCMToChangePitcher());
        return;
    case eGameStep::EnterHitter:
        if (state->IsChangeHitter()) return SayInstead(KXHardKXT::GetSoundCMToChangeHitter());
        break;
    case eGameStep::StrikeOut:
    case eGameStep::StrikeChange:
        return sound.PlayOneShotSoundCommentary(KXHardKXT::GetSoundCMToStrikeOut(), false, 1, true);
    case eGameStep::HitsPlay:
        if (KXBall* ball = Single::Engine()->GetCurrentBall()) ExcuteSoundCommentary_Batting(*ball);
        return;
    case eGameStep::EndGame: return sound.CheckSoundListDecision(eSoundType::SoundCommentary, event.NextStep);
    default: break;
    }
    sound.CheckSoundDecision(eSoundType::SoundCommentary, event.NextStep);
}

void MatchCommentary::OnMoment(const OnMatchMomentEvent& event) {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (event.eMoment == eMatchMoment::HomeRunFlies && ball) ExcuteSoundCommentary_Batting(*ball);
    if (event.eMoment == eMatchMoment::HomeRunLanded) Say(KXHardKXT::GetSoundCMToHomerunB());
}

void MatchCommentary::OnDecision(const KXUIDecisionEvent& event) {
    const bool landedFair = event.eUnit == eDecisionUnit::Hits || event.eUnit == eDecisionUnit::Bound;
    if (landedFair && IsOutfielder(Single::GameState()->GetCatchBallOfFirster()))
        Say(KXHardKXT::GetSoundCMToHitOfOutFielder());
}

void MatchCommentary::OnBall(const OnBallMomentEvent& event) {
    if (event.eMoment == eBallMoment::Throw) ExcuteSoundCommentary_Throwing(*event.pBall);
    if (event.eMoment == eBallMoment::Catch) ExcuteSoundCommentary_Catch(*event.pBall);
}

void MatchCommentary::ExcuteSoundCommentary_Batting(KXBall& ball) {
    const HitFlyBallInfo& flight = ball.HitFlyInfo();
    if (!flight.m_pHitInfo) return;
    if (flight.m_pHitInfo->m_bIsBunt) return Say(KXHardKXT::GetSoundCMToBunt());
    if (flight.IsDecisionToHomerun()) return Say(KXHardKXT::GetSoundCMToHomerunA());
    if (flight.IsDecisionToHits())
        Say(KXHardKXT::GetSoundCMToHits(Single::GameState()->GetCatchBallOfFirster(), flight.GetBoundPos(0),
                                        flight.MaxHeight()));
}

void MatchCommentary::ExcuteSoundCommentary_Throwing(KXBall& ball) {
    if (IsFoul() || !Single::GameState()->IsRunner()) return;
    const ThrowBallInfo& thrown = ball.ThrowInfo();
    const int toBases = thrown.m_iBaseCount, toOthers = thrown.m_iReleaseCount;
    if (toOthers > 1) return;
    if (toBases + toOthers > 1) return Say(KXHardKXT::GetSoundCMToAgainThrowing(thrown.m_eTargetBase));
    if (toOthers == 1 && IsOutfielder(thrown.m_eThrower))
        Say(KXHardKXT::GetSoundCMToOutFielderThrowing(thrown.m_eThrower, thrown.m_eTargetBase));
    if (toBases == 1 && !IsOutfielder(thrown.m_eThrower))
        Say(KXHardKXT::GetSoundCMToInFielderThrowing(thrown.m_eTargetBase));
}

void MatchCommentary::ExcuteSoundCommentary_Catch(KXBall& ball) {
    if (ball.ThrowInfo().m_iAllCount > 0 || Single::Judge()->m_bIsFlyOut || IsFoul() ||
        !Single::GameState()->IsRunningRunner())
        return;
    for (const auto& [position, line] : FieldedLines)
        if (Single::Engine()->GetActorToDefender(position) == ball.GetAttachActor()) Say(line);
}

DESCRIBE(MatchCommentary)
