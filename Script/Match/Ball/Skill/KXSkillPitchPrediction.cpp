/*
 * Rewards the batter for guessing the coming pitch type. At InPlayReady the old mark is cleared,
 * then the user gets a menu and the computer a coroutine that guesses by chance. The user's guess
 * is compared with the chosen pitch when SelectBallType ends; a right one marks the skill active,
 * which GetSkillStat turns into power and contact until the pitch is over. Between two players the
 * batter's side judges and the peer takes over its result by message.
 */
#include "Script/Match/Ball/Skill/KXSkillPitchPrediction.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

using enum eGameStep;

void KXSkillPitchPrediction::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    if (IsExerciseMode() || !IsNowHitter(action->Info())) return;
    if (before == eGameStep::EnterHitter) Controls().ClearPitchGuess();
    if (next == InPlayReady) {
        RecordOf(action).nSkillStateValue = 0;
        if (IsUserBatting()) Controls().OpenPitchGuess({action, "OnGuess", [action] { OnGuess(action); }});
        if (IsComputerBatting()) Single::Coroutine()->Routine(AISelectPitchType(action));
        return;
    }
    if (before == SelectBallType && IsUserBatting()) JudgeGuess(action);
    // By now the mark has been set by JudgeGuess or by the computer's draw, so both show the same
    // effect.
    if (next == StartPitch && IsMarkedActive(action->Info())) ActiveEffectCorrectPitchType(action);
    if (before == eGameStep::Pitching) RecordOf(action).nSkillStateValue = 0;
}

void KXSkillPitchPrediction::OnGuess(KXAction* batter) {
    // The message tells the peer that a guess was made, but not which type.
    if (!batter->PlayEffectOnce(eCommonEffect::FX_Skill_Solange_01) || !KXHardKXT::IsRealPvPMode()) return;
    Tcp::PVP::C2C_SkillActiveInfo message;
    message.iSkillData1 = static_cast<int>(MessageIDX::ButtonSelected);
    Send(batter, message);
}

void KXSkillPitchPrediction::JudgeGuess(KXAction* batter) {
    const ePitchType guess = Controls().GetPitchGuess();
    if (guess == ePitchType::None || guess != MatchNow::Pitch()) return;
    // Marked before the message is filled, because iSkillData2 carries the state value that goes
    // with the mark.
    MarkActive(batter->Info());
    Tcp::PVP::C2C_SkillActiveInfo message;
    message.iSkillData1 = static_cast<int>(MessageIDX::SkillActivated);
    message.iSkillData2 = RecordOf(batter).nSkillStateValue;
    message.bIsActive = true;
    if (KXHardKXT::IsRealPvPMode()) Send(batter, message);
}

// The computer changes its mind up to three times while the pitcher decides, and the last guess stands. A pitcher who
// is quicker than its first guess gets one at the last moment.
Routine<> KXSkillPitchPrediction::AISelectPitchType(Ref<KXAction> batter) {
    constexpr float ShortestPause = 1, LongestPause = 3;  // seconds
    const int guesses = KXUtil::RandomRange(1, 3);
    for (int made = 0; made < guesses; ++made) {
        // The step is checked on each tick. With planned pauses of 1 and 3 seconds and a pitcher
        // who decides after 2, the first guess stands; had the first pause been 3, the guess at
        // the last moment would be made instead.
        for (int ticks = Single::Timer()->GetFixedTicToSec(KXUtil::RandomRange(ShortestPause, LongestPause)); ticks > 0;
             --ticks) {
            if (!co_await NextMatchTick(batter)) co_return;
            if (Single::GameStep()->IsCurrentStep({InPlayReady, SelectBallType})) continue;
            if (made == 0 && MatchNow::IsStep(SelectBallSpeed)) GuessBlindly(batter);
            co_return;
        }
        GuessBlindly(batter);
    }
}

// No type is really picked: with 4 pitch types the guess is right with a chance of 1 in 4. Each
// call overwrites the state, so a later miss takes back an earlier success. The floor of 1 avoids
// a division by zero when there is no pitcher or his count is 0.
void KXSkillPitchPrediction::GuessBlindly(KXAction* batter) {
    batter->PlayEffectTogether(eCommonEffect::FX_Skill_Solange_01);
    const int types = std::max(1, MatchNow::Pitcher() ? MatchNow::Pitcher()->GetCountToPitch() : 0);
    RecordOf(batter).nSkillStateValue =
        KXUtil::RandomTrue(1.0f / static_cast<float>(types)) ? batter->Info()->Card().Skill1 : 0;
}

void KXSkillPitchPrediction::ActiveEffectCorrectPitchType(KXAction* batter) {
    StatPanel::ResetHitterInfo();
    for (eStatType stat : {eStatType::Power, eStatType::Contact})
        StatPanel::SetArrowStatInfo(stat, batter->Info()->GetAddStatToSkill(stat));
    if (batter->PlayEffectOnce(eCommonEffect::FX_Skill_Solange_02))
        batter->PlaySound(eSoundID::Soundeffect_skill_solange_gattcha_01);
}

void KXSkillPitchPrediction::SkillActiveMessageReceived(KXActor* actor, const Tcp::PVP::C2C_SkillActiveInfo& message) {
    if (!IsNowHitter(actor->Info())) return;
    const auto index = static_cast<MessageIDX>(message.iSkillData1);
    if (index == MessageIDX::ButtonSelected) actor->Action->PlayEffectTogether(eCommonEffect::FX_Skill_Solange_01);
    if (index != MessageIDX::SkillActivated) return;
    // The peer does not judge again; it adopts the sender's state value, so both sides agree on
    // the bonus.
    actor->Info()->SkillRecordInfo.nSkillStateValue = message.iSkillData2;
    ActiveEffectCorrectPitchType(actor->Action.get());
}

int KXSkillPitchPrediction::GetSkillStat(KXPlayerInfo* info, eStatType stat) {
    if (!IsMarkedActive(info)) return 0;
    return stat == eStatType::Power ? Special(info, 2) : stat == eStatType::Contact ? Special(info, 3) : 0;
}
