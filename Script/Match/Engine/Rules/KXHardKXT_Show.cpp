// The aura of the batter, and which camera fits.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"

// ---- auras: only the developer's grade shows one

namespace {
eCommonEffect Aura(std::string_view family, int tier, bool atStart, KXHardKXT::eEffectType type) {
    std::string name = Format("FX_Aura_{0}_{1}{2}_{3}", family, tier,
                              type == KXHardKXT::eEffectType::Pitcher ? "_Pitcher" : "", atStart ? "Start" : "Stay");
    return ValueOf<eCommonEffect>(name).value_or(eCommonEffect::None);
}
}  // namespace

eCommonEffect KXHardKXT::CheckHitterGrade(eCardGrade, int level, bool atStart, eEffectType type) {
    int tier = level < 1 ? 0 : std::min((level - 1) / 3 + 1, 4);  // three levels each, the last from ten on
    return tier ? Aura("WORLD", tier, atStart, type) : eCommonEffect::None;
}
void KXHardKXT::StopRemembered(eCommonEffect& effect) {
    if (effect != eCommonEffect::None) Single::Effect()->StopCommonEffect(std::exchange(effect, eCommonEffect::None));
}
void KXHardKXT::StopEffects() const {
    StopHitterActorStartEffect();
    StopHitterActorStayEffect();
    StopPitcherActorStartEffect();
    StopPitcherActorStayEffect();
}
void KXHardKXT::PlayHitterAuraEffect(bool atStart) const {
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter) return;
    eCommonEffect effect = m_eEffectAuraGrade == eCardGrade::Invalid
                               ? eCommonEffect::None
                               : CheckHitterGrade(m_eEffectAuraGrade, m_iEffectAuraLeve, atStart, eEffectType::Hitter);
    SaveHitterEffectData(effect, atStart);
    if (effect != eCommonEffect::None && m_bLowGameOptionToAura)
        Single::Effect()->PlayEffectCommon(effect, hitter->Body(), Vec3{}, NameOf(effect), 0, 1, false, true);
}
void KXHardKXT::PlayPitcherAuraEffet(bool atStart) const {
    if (Single::Engine()->GetActorToPitcher()) SavePitcherEffectData(eCommonEffect::None, atStart);
}

// ---- cameras

eCameraStep KXHardKXT::GetCameraToInPlayReady() const {
    using enum eCameraStep;
    const KXGameState* state = Single::GameState();
    if (!state->m_bIsUserAttacker) return GetCameraToFourBallPlay();
    if (Single::Global()->m_eHitterType == eHitterViewType::Up) {
        return state->IsInningFirstHitterAndNoPitch() ? InPlayReady_First_Hitter_Up : InPlayReady_Hitter_Up;
    }
    bool isRight = GetDirectionToHitterHand() == eDirection::Right;
    switch (InplayReadyCamForHitter) {
    case 1: return isRight ? Cam03_1_InPlayReady_Hitter_Down_RightHitter : Cam03_1_InPlayReady_Hitter_Down_LeftHitter;
    case 2: return isRight ? Cam03_2_InPlayReady_Hitter_Down_RightHitter : Cam03_2_InPlayReady_Hitter_Down_Left_Hitter;
    default: return InPlayReady_Hitter_Down;
    }
}
eCameraStep KXHardKXT::GetCameraToFourBallPlay() const {
    using enum eCameraStep;
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return None;
    bool isLeft = pitcher->Info()->IsThrowingLeft();
    switch (Single::Global()->m_ePitcherType) {
    case ePitcherViewType::FromPitcher_Inverse:
        return isLeft ? InPlayReady_Pitcher_RightHander : InPlayReady_Pitcher_LeftHander;
    case ePitcherViewType::FromHitter: return InPlayReady_Pitcher_FromHitter;
    case ePitcherViewType::FromPitcher: break;
    }
    switch (InplayReadyCamForPitcher) {
    case 1: return isLeft ? Cam02_1_LeftHandler : Cam01_1_RightHandler;
    case 2: return isLeft ? Cam02_2_LeftHandler : Cam01_2_RightHandler;
    default: return isLeft ? InPlayReady_Pitcher_LeftHander : InPlayReady_Pitcher_RightHander;
    }
}
eCameraStep KXHardKXT::GetCameraToHitOfOnlyHitterView() const {
    using enum eCameraStep;
    constexpr float Centre = 25;  // degrees to either side
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!Single::GameState()->m_bIsUserAttacker || !ball) return None;
    float angle = KXPhysicsKXT::GetAngleToPosition(ball->HitFlyInfo().DecisionBoundPos());
    bool isUp = Single::Global()->m_eHitterType == eHitterViewType::Up;
    if (angle < -Centre) return isUp ? AfterHit_Left_Up : AfterHit_Left_Down;
    if (angle > Centre) return isUp ? AfterHit_Right_Up : AfterHit_Right_Down;
    return isUp ? AfterHit_Center_Up : AfterHit_Center_Down;
}

// ---- not called by the game itself

eCommonEffect KXHardKXT::CheckCollectionLvEffect(eCardGrade, int level, bool atStart, eEffectType type) {
    constexpr std::pair<std::string_view, int> Best[] = {{"B", 2}, {"A", 3}, {"S", 4}, {"SS", 4}, {"WORLD", 4}};
    if (level < 1 || level > static_cast<int>(std::size(Best))) return eCommonEffect::None;
    return Aura(Best[level - 1].first, Best[level - 1].second, atStart, type);
}
