#include "Script/Match/Ball/Skill/KXSkillJustTimingBuff.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

using enum KXSkillRecordInfo::StepThrowSkill;

namespace {
constexpr eCommonEffect WindowEffect = eCommonEffect::FX_Skill_Teo_04;

bool IsThrowOrdered() { return Single::GameState()->m_iTime_FirstTimeBookingThrowBase != 0; }
}  // namespace

void KXSkillJustTimingBuff::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    KXSkillRecordInfo& record = RecordOf(action);
    if (before == eGameStep::HitsPlay) record.stepCurrent = BeforeStep;
    if (IsBeforePitch(next) && IsNowHitter(action->Info())) {
        record.nSkillStateValue = 0;
        record.SetSkillRecord(eSkillRecord::timing_gauge, Special(action->Info(), 1));
        StatPanel::ResetHitterInfo();
    }
    if (next == eGameStep::HitsPlay && IsUserFielding() && MatchNow::Defends(*action->Info()))
        Single::Coroutine()->Routine(DetectorEvent(action));
}

Routine<> KXSkillJustTimingBuff::DetectorEvent(Ref<KXAction> fielder) {
    while (co_await NextMatchTick(fielder) && MatchNow::IsStep(eGameStep::HitsPlay)) {
        const eDefensePosition position = fielder->Info()->eDefensePos;
        const CatchBallInfo* catching = Single::GameState()->GetCatchInfo(position);
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (!catching || !ball || Single::GameState()->GetCatchBallOfFirster() != position) break;
        UpdateWindow(fielder, catching->m_pBallHistory->m_iTic - ball->HitFlyInfo().m_iFrame);
        if (RecordOf(fielder).stepCurrent >= SkillActivated) break;
    }
    KXAction::StopEffect(WindowEffect);
}

// The window opens some ticks before the catch and shuts as many after it. An order before it opens is too early.
void KXSkillJustTimingBuff::UpdateWindow(KXAction* fielder, int ticksToCatch) {
    const int window = Special(fielder->Info(), 5);
    auto& step = RecordOf(fielder).stepCurrent;
    if (step == BeforeStep && ticksToCatch <= window) {
        step = ActiveAvailable;
        fielder->PlayEffectOnce(WindowEffect);
    } else if (step == BeforeStep && IsThrowOrdered()) {
        step = SkillUnAvailable;
        return;
    } else if (step == ActiveAvailable && fielder->IsActiveSkill(eSkillCondition::JustTimingBuff)) {
        step = SkillActivated;
    }
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball->IsAttach()) return;
    if (IsThrowOrdered()) {
        step = SkillActivated;
    } else if (Single::Timer()->FrameCount() - ball->StateInfo().m_iState_Frame > window) {
        step = SkillUnAvailable;
    }
}

bool KXSkillJustTimingBuff::IsAvailableToActiveThrow(const KXPlayerInfo* info) {
    const auto step = info->SkillRecordInfo.stepCurrent;
    return IsThrowOrdered() && (step == ActiveAvailable || step == SkillActivated);
}
int KXSkillJustTimingBuff::GetThrowSpeedBySkill(KXPlayerInfo* info) {
    return IsMarkedActive(info) ? Special(info, 6) : 0;
}

bool KXSkillJustTimingBuff::GetRatioOfGaugeActiveCondition(const KXPlayerInfo* info, float side) {
    return Abs(RoundEven(side)) / FoulLine <= Share(info, 1);
}
float KXSkillJustTimingBuff::GetPowerSkillActivate(const KXAction* batter) { return 1 + Share(batter->Info(), 4); }
int KXSkillJustTimingBuff::GetSkillStat(KXPlayerInfo* info, eStatType stat) {
    if (!IsMarkedActive(info)) return 0;
    return stat == eStatType::Power ? Special(info, 3) : stat == eStatType::Contact ? Special(info, 2) : 0;
}
