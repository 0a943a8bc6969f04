#include "Script/Match/Ball/Skill/KXSkillControlGauge.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eGameStep;

namespace {
int MatchTick() { return static_cast<int>(Single::Engine()->m_lFixedUpdateCount); }
}  // namespace

void KXSkillControlGauge::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    if (!IsNowPitcher(action->Info())) return;
    KXSkillRecordInfo& record = RecordOf(action);
    if (next == SelectBallType) record.mFrameHold = 0;
    if (next == InPlayReady) record.nSkillStateValue = Plain;
    if (before == SelectBallType && IsComputerFielding()) {
        const auto weight = [action](int number) { return static_cast<float>(Special(action->Info(), number)); };
        const float weights[] = {weight(5), weight(6), weight(7)};
        record.nSkillStateValue = KXUtil::RandomOneW(std::vector{Fine, Plain, Wild}, weights);
    }
    if (next != StartPitch) return;
    if (record.nSkillStateValue == Wild) action->PlayEffectTogether(eCommonEffect::FX_Skill_Eamon_02);
    if (record.nSkillStateValue == Fine) {
        action->PlayEffectTogether(eCommonEffect::FX_Skill_Eamon_01);
        action->PlaySound(eSoundID::Soundeffect_skill_eamon);
    }
}

float KXSkillControlGauge::GetRatio(const KXAction* pitcher) {
    const float cyclesPerSecond = Share(pitcher->Info(), 3);
    if (cyclesPerSecond <= 0) return 0;
    const float cycle = static_cast<float>(Single::Timer()->GetFixedTicPerSecond()) / cyclesPerSecond;  // ticks
    const int held = RecordOf(pitcher).mFrameHold;
    const float phase = static_cast<float>((held != 0 ? held : MatchTick()) % std::max(1, ToInt(cycle))) / cycle;
    return 1 - Pow(1 - GetTriangleWaveValue(phase), 1 + Share(pitcher->Info(), 4));
}

float KXSkillControlGauge::ControlFrameCount(const KXAction* pitcher) {
    return Mix(Share(pitcher->Info(), 2), Share(pitcher->Info(), 1), Clamp01(GetRatio(pitcher)));
}

void KXSkillControlGauge::HoldPitchingGauge(KXAction* pitcher) {
    constexpr float FineBelow = 0.3f, WildAbove = 0.7f;
    KXSkillRecordInfo& record = RecordOf(pitcher);
    if (record.mFrameHold != 0) return;
    record.mFrameHold = MatchTick();
    const float ratio = GetRatio(pitcher);
    if (ratio < FineBelow) record.nSkillStateValue = Fine;
    if (ratio > WildAbove) record.nSkillStateValue = Wild;
}
