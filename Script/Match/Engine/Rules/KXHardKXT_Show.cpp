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
eCommonEffect Aura(std::string_view strFamily, int iTier, bool bStartEffect, KXHardKXT::eEffectType eType) {
    std::string strName =
        Format("FX_Aura_{0}_{1}{2}_{3}", strFamily, iTier, eType == KXHardKXT::eEffectType::Pitcher ? "_Pitcher" : "",
               bStartEffect ? "Start" : "Stay");
    return ValueOf<eCommonEffect>(strName).value_or(eCommonEffect::None);
}
}  // namespace

eCommonEffect KXHardKXT::CheckHitterGrade(eCardGrade, int _iLevel, bool bStartEffect, eEffectType _type) {
    int iTier = _iLevel < 1 ? 0 : std::min((_iLevel - 1) / 3 + 1, 4);  // three levels each, the last from ten on
    return iTier ? Aura("WORLD", iTier, bStartEffect, _type) : eCommonEffect::None;
}
void KXHardKXT::StopRemembered(eCommonEffect& eEffect) {
    if (eEffect != eCommonEffect::None) Single::Effect()->StopCommonEffect(std::exchange(eEffect, eCommonEffect::None));
}
void KXHardKXT::StopEffects() const {
    StopHitterActorStartEffect();
    StopHitterActorStayEffect();
    StopPitcherActorStartEffect();
    StopPitcherActorStayEffect();
}
void KXHardKXT::PlayHitterAuraEffect(bool bStartEffect) const {
    KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pHitter) return;
    eCommonEffect eEffect =
        m_eEffectAuraGrade == eCardGrade::Invalid
            ? eCommonEffect::None
            : CheckHitterGrade(m_eEffectAuraGrade, m_iEffectAuraLeve, bStartEffect, eEffectType::Hitter);
    SaveHitterEffectData(eEffect, bStartEffect);
    if (eEffect != eCommonEffect::None && m_bLowGameOptionToAura)
        Single::Effect()->PlayEffectCommon(eEffect, pHitter->Body(), Vec3{}, NameOf(eEffect), 0, 1, false, true);
}
void KXHardKXT::PlayPitcherAuraEffet(bool bStartEffect) const {
    if (Single::Engine()->GetActorToPitcher()) SavePitcherEffectData(eCommonEffect::None, bStartEffect);
}

// ---- cameras

eCameraStep KXHardKXT::GetCameraToInPlayReady() const {
    using enum eCameraStep;
    const KXGameState* pState = Single::GameState();
    if (!pState->m_bIsUserAttacker) return GetCameraToFourBallPlay();
    if (Single::Global()->m_eHitterType == eHitterViewType::Up) {
        return pState->IsInningFirstHitterAndNoPitch() ? InPlayReady_First_Hitter_Up : InPlayReady_Hitter_Up;
    }
    bool bRight = GetDirectionToHitterHand() == eDirection::Right;
    switch (InplayReadyCamForHitter) {
    case 1: return bRight ? Cam03_1_InPlayReady_Hitter_Down_RightHitter : Cam03_1_InPlayReady_Hitter_Down_LeftHitter;
    case 2: return bRight ? Cam03_2_InPlayReady_Hitter_Down_RightHitter : Cam03_2_InPlayReady_Hitter_Down_Left_Hitter;
    default: return InPlayReady_Hitter_Down;
    }
}
eCameraStep KXHardKXT::GetCameraToFourBallPlay() const {
    using enum eCameraStep;
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pPitcher) return None;
    bool bLeft = pPitcher->Info()->IsThrowingLeft();
    switch (Single::Global()->m_ePitcherType) {
    case ePitcherViewType::FromPitcher_Inverse:
        return bLeft ? InPlayReady_Pitcher_RightHander : InPlayReady_Pitcher_LeftHander;
    case ePitcherViewType::FromHitter: return InPlayReady_Pitcher_FromHitter;
    case ePitcherViewType::FromPitcher: break;
    }
    switch (InplayReadyCamForPitcher) {
    case 1: return bLeft ? Cam02_1_LeftHandler : Cam01_1_RightHandler;
    case 2: return bLeft ? Cam02_2_LeftHandler : Cam01_2_RightHandler;
    default: return bLeft ? InPlayReady_Pitcher_LeftHander : InPlayReady_Pitcher_RightHander;
    }
}
eCameraStep KXHardKXT::GetCameraToHitOfOnlyHitterView() const {
    using enum eCameraStep;
    constexpr float Centre = 25;  // degrees to either side
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!Single::GameState()->m_bIsUserAttacker || !pBall) return None;
    float fAngle = KXPhysicsKXT::GetAngleToPosition(pBall->HitFlyInfo().DecisionBoundPos());
    bool bUp = Single::Global()->m_eHitterType == eHitterViewType::Up;
    if (fAngle < -Centre) return bUp ? AfterHit_Left_Up : AfterHit_Left_Down;
    if (fAngle > Centre) return bUp ? AfterHit_Right_Up : AfterHit_Right_Down;
    return bUp ? AfterHit_Center_Up : AfterHit_Center_Down;
}

// ---- not called by the game itself

eCommonEffect KXHardKXT::CheckCollectionLvEffect(eCardGrade, int _iLevel, bool bStartEffect, eEffectType _type) {
    constexpr std::pair<std::string_view, int> Best[] = {{"B", 2}, {"A", 3}, {"S", 4}, {"SS", 4}, {"WORLD", 4}};
    if (_iLevel < 1 || _iLevel > static_cast<int>(std::size(Best))) return eCommonEffect::None;
    return Aura(Best[_iLevel - 1].first, Best[_iLevel - 1].second, bStartEffect, _type);
}
