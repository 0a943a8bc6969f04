/*
 * Lets the batter arm a stronger swing a limited number of times in a plate appearance.
 * StepListener resets the count for a new batter, offers the button before a pitch and settles the
 * choice at StartPitch. A use is counted, marked and shown, and in a match between players sent to
 * the peer, who repeats the same bookkeeping on receipt. The mark lasts for one pitch.
 */
#include "Script/Match/Ball/Skill/KXSkillOneTimeSwing.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Peer.h"

using enum eGameStep;

void KXSkillOneTimeSwing::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    if (IsExerciseMode() || !IsNowHitter(action->Info())) return;
    const bool newBatter = before == eGameStep::EnterHitter;
    if (newBatter) {
        SetSkillCount(action, 0);
        Controls().OnActiveSkillButton(false);
    }
    if (IsBeforePitch(next) && IsUserBatting()) {
        Controls().ActiveSkillButton(CanSkillUse(action));
        Controls().SetActiveSkillButtonEffect(newBatter && CanSkillUse(action));
    }
    // The old mark is cleared ahead of the activation below, so a fresh mark set in this call
    // survives.
    if (IsBeforePitch(next) || before == eGameStep::Pitching) RecordOf(action).nSkillStateValue = 0;
    if (next != StartPitch) return;
    // The button is fixed before WantsToUse reads it.
    Controls().FixSkillActive();
    if (WantsToUse(action)) ActiveSkill(action);
}

// The computer grows more likely to use it with every pitch of the plate appearance.
bool KXSkillOneTimeSwing::WantsToUse(const KXAction* batter) {
    // A remote opponent is neither user nor computer here, so his use is not decided locally but
    // arrives as a message.
    if (IsUserBatting()) return Controls().IsSkillActivated();
    // With 2 pitches already counted the factor is 3, so a share of 0.1 gives 0.3.
    const auto pitch = static_cast<float>(Single::GameState()->m_iPitchCntPerOneHitter + 1);
    return IsComputerBatting() && CanSkillUse(batter) && KXUtil::RandomTrue(pitch * Share(batter->Info(), 3));
}

void KXSkillOneTimeSwing::SetSkillCount(KXAction* batter, int count) {
    RecordOf(batter).SetSkillRecord(eSkillRecord::onetime_swing_count, count);
}
void KXSkillOneTimeSwing::SetCountForUsingSkill(KXAction* batter) {
    RecordOf(batter).IncreaseSkillRecord(eSkillRecord::onetime_swing_count);
}
// With a limit of 2, counts 0 and 1 allow a use and 2 refuses it.
bool KXSkillOneTimeSwing::CanSkillUse(const KXAction* batter) {
    return RecordOf(batter).GetSkillRecord(eSkillRecord::onetime_swing_count) < Special(batter->Info(), 1);
}

void KXSkillOneTimeSwing::ActiveSkill(KXAction* batter) {
    SetCountForUsingSkill(batter);
    ActiveEffectCorrectPitchType(batter);
    Tcp::PVP::C2C_SkillActiveInfo message;
    message.bIsActive = true;
    if (KXHardKXT::IsPvPMode()) Send(batter, message);
}

void KXSkillOneTimeSwing::ActiveEffectCorrectPitchType(KXAction* batter) {
    MarkActive(batter->Info());
    if (batter->PlayEffectOnce(eCommonEffect::FX_Skill_Lucan_01)) {
        batter->PlayEffectTogether(eCommonEffect::FX_Skill_Lucan_03);
        batter->PlaySound(eSoundID::Soundeffect_skill_lucan);
    }
    StatPanel::ResetHitterInfo();
}

// Calls the two steps of ActiveSkill directly and sends nothing, so the message is not echoed.
void KXSkillOneTimeSwing::SkillActiveMessageReceived(KXActor* actor, const Tcp::PVP::C2C_SkillActiveInfo& message) {
    if (!message.bIsActive || !IsNowHitter(actor->Info())) return;
    SetCountForUsingSkill(actor->Action.get());
    ActiveEffectCorrectPitchType(actor->Action.get());
}
