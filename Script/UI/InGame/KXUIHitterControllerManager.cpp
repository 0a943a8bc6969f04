#include "Script/UI/InGame/KXUIHitterControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/UI/InGame/KXUIHitterButtons.h"
#include "Script/UI/InGame/UIStealManager.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/scene/Component.h"

namespace {
constexpr int Automatic = 1;  // ways of aiming
}  // namespace

// From the walk to the plate to the call, so that it stays where it is between two pitches.
std::optional<bool> KXUIHitterControllerManager::IsWanted() const {
    return Single::Engine()->IsAttackToUser() && IsStep(GameSteps::AtBat);
}
void KXUIHitterControllerManager::OnStart() {
    if (!m_pJoystick) return;
    m_pJoystick->eventTouch.Add(Call<&KXUIHitterControllerManager::OnTouchMove>(this));
    m_pJoystick->eventTouchEnd.Add(Call<&KXUIHitterControllerManager::OnTouchEnd>(this));
}
void KXUIHitterControllerManager::OnFrame() {
    const bool bBunts = Single::GameState()->m_bDetailBunt;
    const bool bWaits = IsStep(GameSteps::Waiting);
    Show(m_goBuntSelect, bBunts);
    Show(m_goAimSelect, IsAiming());
    const bool bRunners = m_pStealManager && m_pStealManager->UpdateToButton();
    Show(m_pHintSwing, bWaits && !bBunts && !bRunners);
    Show(m_pHintBunt, bWaits && bBunts);
}

bool KXUIHitterControllerManager::IsAiming() { return Single::GameInfo()->m_iHitterControll != Automatic; }
void KXUIHitterControllerManager::ToggleHitterMode() { Port().Aim(!IsAiming()); }
void KXUIHitterControllerManager::OnTouchMove(Tracked*, const KXEventArgs* pArgs) {
    if (Skills().IsJoystickManual() && Port().GuessArea(KXEventKXT::GetArgs<Vec2>(pArgs))) return;
    if (!IsAiming() && !Single::GameState()->m_bDetailBunt) Port().Aim(true);
    Port().MoveBat(KXEventKXT::GetArgs<Vec2>(pArgs));
}
void KXUIHitterControllerManager::OnTouchEnd(Tracked*, const KXEventArgs*) { Port().EndMoveBat(); }

INGAME_UI(KXUIHitterControllerManager)
