#include "Script/Match/Presentation/Sound/MatchCommentary.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

namespace {

constexpr std::pair<eGameStep, eSoundID (*)()> StepLines[] = {
    {eGameStep::StartGame, KXHardKXT::GetSoundCMToStartGame},
    {eGameStep::StartGameClubInfo, KXHardKXT::GetSoundCMToFormal},
    {eGameStep::FourBallPlay, KXHardKXT::GetSoundCMToFourBall},
    {eGameStep::DeadBallPlay, KXHardKXT::GetSoundCMToDeadBall},
    {eGameStep::ErrorPlay, KXHardKXT::GetSoundCMToErrorPitch},
    {eGameStep::StealPlay, KXHardKXT::GetSoundCMToSteal},
};

void Say(eSoundID line) { Single::Sound()->PlayOneShotSoundCommentary(line); }
void SayInstead(eSoundID line) {
    Single::Sound()->StopCommentary();
    Say(line);
}
bool IsOutfielder(eDefensePosition position) {
    return position >= eDefensePosition::FIELDER_LEFT && position <= eDefensePosition::FIELDER_RIGHT;
}

}  // namespace

void MatchCommentary::OnStart() {
    EventManager& events = EventManager::Instance();
    events.AddHandler<OnChangeStepEvent>(Call<&MatchCommentary::OnStep>(this));
    events.AddHandler<OnMatchMomentEvent>(Call<&MatchCommentary::OnMoment>(this));
    events.AddHandler<KXUIDecisionEvent>(Call<&MatchCommentary::OnDecision>(this));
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
    case eGameStep::InPlayReady:
        m_hasCounted = !m_hasCounted && (state->m_iBallCount == 3 || state->m_iStrikeCount == 2);
        if (!m_hasCounted) return;
        break;
    case eGameStep::EndGame: return sound.CheckSoundListDecision(eSoundType::SoundCommentary, event.NextStep);
    default: break;
    }
    sound.CheckSoundDecision(eSoundType::SoundCommentary, event.NextStep);
}

void MatchCommentary::OnMoment(const OnMatchMomentEvent& event) {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (event.eMoment == eMatchMoment::HomeRunFlies && ball) ExcuteSoundCommentary_Batting(*ball);
    if (event.eMoment == eMatchMoment::HomeRunLanded) Say(KXHardKXT::GetSoundCMToHomerunB());
    if (event.eMoment == eMatchMoment::WalkGranted) Say(KXHardKXT::GetSoundCMToFourBall());
}

void MatchCommentary::OnDecision(const KXUIDecisionEvent& event) {
    const bool landedFair = event.eUnit == eDecisionUnit::Hits || event.eUnit == eDecisionUnit::Bound;
    if (landedFair && IsOutfielder(Single::GameState()->GetCatchBallOfFirster()))
        Say(KXHardKXT::GetSoundCMToHitOfOutFielder());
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

DESCRIBE(MatchCommentary)
