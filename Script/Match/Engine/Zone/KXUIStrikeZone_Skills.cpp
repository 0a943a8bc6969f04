// What skills put on the strike zone: the pitcher's control area, the catcher's spot, a batter's guess and his aids.
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

// ---- the pitcher's control area

void KXUIStrikeZone::SetBallControllArea() {
    m_outlined = false;
    SetPitchingArea(1);
}
void KXUIStrikeZone::SetPitchingArea(float ratio) { mRatioFloat = KXCoach::GetfControlRatio() * ratio; }
float KXUIStrikeZone::GetControlAreaScale() const {
    return mRatioFloat * KXCoach::GetDynamicControlRatioByPitcherSkill();
}
void KXUIStrikeZone::HoldPitchingArea() { KXCoach::FixPositionToPitch(); }
bool KXUIStrikeZone::CheckPitcherSkill() {
    return MatchNow::Pitcher() && MatchNow::Pitcher()->GetStrike2ControlSkill();
}

void KXUIStrikeZone::SetControlArea() {
    const KXPlayerInfo* pitcher = MatchNow::Pitcher();
    if (!pitcher) return;
    const float target = KXCoach::GetControllRatioByCatcherSkill(pitcher->GetStrike2ControlArea());
    if (target != 1) Single::Coroutine()->Routine(MoveControlArea(target));
}
Routine<> KXUIStrikeZone::MoveControlArea(float target) {
    constexpr float StepOfFrame = 0.02f;
    for (float ratio = 1; Abs(target - ratio) > StepOfFrame;) {
        co_await NextFrame();
        if (!MatchNow::Pitcher()) co_return;
        ratio += Clamp(target - ratio, -StepOfFrame, StepOfFrame);
        SetPitchingArea(ratio);
    }
    SetPitchingArea(target);
    const KXPlayerInfo* catcher = MatchNow::Catcher();
    m_outlined = catcher && catcher->CheckSkillCondition(eSkillCondition::ControlUpByPitchCount) &&
                 !MatchNow::Pitcher()->CheckSkillCondition(eSkillCondition::ControlGauge);
}

std::span<const Vec4> KXUIStrikeZone::GetZoneInfo(eZoneType) {
    static constexpr Vec4 Corners[] = {{-0.21f, 0.83f, -0.09f, 0.95f},
                                       {0.09f, 0.83f, 0.21f, 0.95f},
                                       {-0.21f, 0.45f, -0.09f, 0.57f},
                                       {0.09f, 0.45f, 0.21f, 0.57f}};
    return Corners;
}

// ---- batters who read the pitch

void KXUIStrikeZone::SetGuessHitEclipseSize(float x, float y) {
    constexpr float Unit = 0.003f;  // metres
    m_guessSize = Vec2{x, y} * Unit;
}
bool KXUIStrikeZone::IsInsideEllipse(Vec2 point, float width, float height) {
    const Vec2 scaled{point.x / (width / 2), point.y / (height / 2)};
    return scaled.x * scaled.x + scaled.y * scaled.y <= 1;
}

bool KXUIStrikeZone::HasBattingGuide() {
    return MatchNow::Batter() && MatchNow::Batter()->IsOnCondition(eSkillCondition::BattingGuide);
}

void KXUIStrikeZone::ReadThePitch() {
    KXActionHitter* batter = Single::Engine()->IsAttackToUser() ? Single::Engine()->GetActionToNowHitter() : nullptr;
    if (!batter) return;
    const ShowDice onlyShown;
    const KXPlayerInfo& info = *batter->Info();
    if (info.GetPitchingEyeSkill()) {
        batter->PlayEffect(eCommonEffect::FX_Skill_Batting_Eye);
        CheckBallMark();
    }
    if (info.IsOnCondition(eSkillCondition::PitchPrediction) &&
        KXUtil::RandomTrue(static_cast<float>(info.GetValue(eSkillCondition::PitchPrediction, 1)) * 0.01f))
        CheckBallMark();
}
