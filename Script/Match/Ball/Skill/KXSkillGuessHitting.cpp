#include "Script/Match/Ball/Skill/KXSkillGuessHitting.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Peer.h"

using enum eGameStep;

namespace {
constexpr Vec3 NoGuess{1000, 1000, 1000};
}

void KXSkillGuessHitting::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    if (IsExerciseMode() || !IsNowHitter(action->Info())) return;
    if (before == eGameStep::EnterHitter) Single::StrikeZone()->InitGuessHitAreaPosition();
    if (IsBeforePitch(next)) OpenGuess(action);
    if (next == StartPitch && IsUserBatting()) FixGuess(action);
    if (next != eGameStep::Pitching) return;
    if (IsUserBatting()) {
        JudgeGuess(action);
    } else if (IsComputerBatting() && KXUtil::RandomTrue(Share(action->Info(), 6))) {
        ActiveEffectCorrectPitchType(action);
    }
}

void KXSkillGuessHitting::OpenGuess(KXAction* batter) {
    batter->StopSkillEffect(eCommonEffect::FX_Skill_Merrit_01);
    RecordOf(batter).mPosReceived = NoGuess;
    RecordOf(batter).nSkillStateValue = 0;
    StatPanel::ResetHitterInfo();
    KXUIStrikeZone& zone = *Single::StrikeZone();
    zone.SetGuessHitEclipseSize(static_cast<float>(Special(batter->Info(), 1)),
                                static_cast<float>(Special(batter->Info(), 2)));
    zone.SetGuessHittingColor(eGuessState::Open);
    if (IsUserBatting()) Controls().ManualJoystickActive(true);
}

void KXSkillGuessHitting::FixGuess(KXAction* batter) {
    KXUIStrikeZone& zone = *Single::StrikeZone();
    zone.SetGuessHittingColor(eGuessState::Fixed);
    const Vec3 spot = zone.GetPosition(eZoneObject::Bat_GuessHitArea);
    RecordOf(batter).mPosReceived = {spot.x, spot.y, 0};
    Tcp::PVP::C2C_SkillActiveInfo message;
    message.iSkillData1 = static_cast<int>(MessageIDX::SETGUESSPOSITION);
    message.vSkillData = {spot.x, spot.y};
    if (KXHardKXT::IsRealPvPMode()) Send(batter, message);
    Controls().ManualJoystickActive(false);
}

void KXSkillGuessHitting::JudgeGuess(KXAction* batter) {
    KXUIStrikeZone& zone = *Single::StrikeZone();
    const Vec3 guess = RecordOf(batter).mPosReceived;
    zone.SetPosition(eZoneObject::Bat_GuessHitArea, guess);
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return;
    const Vec3 miss = ball->GetEndPosToPitch() - guess;
    const Vec2 size = zone.GetGuessHitEclipseSize();
    if (!KXUIStrikeZone::IsInsideEllipse({miss.x, miss.y}, size.x, size.y)) return;
    zone.SetGuessHittingColor(eGuessState::Right);
    ActiveEffectCorrectPitchType(batter);
    Tcp::PVP::C2C_SkillActiveInfo message;
    message.iSkillData1 = static_cast<int>(MessageIDX::SKILLACTIVATED);
    message.bIsActive = true;
    if (KXHardKXT::IsRealPvPMode()) Send(batter, message);
}

void KXSkillGuessHitting::ActiveEffectCorrectPitchType(KXAction* batter) {
    MarkActive(batter->Info());
    if (batter->PlayEffectOnce(eCommonEffect::FX_Skill_Merrit_01))
        batter->PlaySound(eSoundID::Soundeffect_skill_merrit_01);
    StatPanel::ResetHitterInfo();
}

void KXSkillGuessHitting::SkillActiveMessageReceived(KXActor* actor, const Tcp::PVP::C2C_SkillActiveInfo& message) {
    if (!IsNowHitter(actor->Info())) return;
    const auto index = static_cast<MessageIDX>(message.iSkillData1);
    if (index == MessageIDX::SKILLACTIVATED) ActiveEffectCorrectPitchType(actor->Action.get());
    if (index == MessageIDX::SETGUESSPOSITION)
        actor->Info()->SkillRecordInfo.mPosReceived = {message.vSkillData.x, message.vSkillData.y, 0};
}

float KXSkillGuessHitting::GetDataOfAimAccurency(const KXAction* batter) { return Share(batter->Info(), 3); }
