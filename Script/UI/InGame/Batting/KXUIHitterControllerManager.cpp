#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Fielding/UIStealManager.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Button.h"

using enum eHitterControl;

void KXUIHitterControllerManager::Present(bool bShown) {
    const bool bAppears = bShown && !Object().ActiveSelf();
    IngameUI::Present(bShown);
    if (bAppears) OnFrame();  // its own turn comes a frame later, and until then it would show what it last did
}
void KXUIHitterControllerManager::OnStart() {
    m_pJoystick->eventTouch.Add(::Call<&KXUIHitterControllerManager::OnTouchMove>(this));
    m_pJoystick->eventTouchEnd.Add(::Call<&KXUIHitterControllerManager::OnTouchEnd>(this));
    m_cUIBuntJoystick->eventTouch.Add(::Call<&KXUIHitterControllerManager::OnBuntMove>(this));
    m_cUIBuntJoystick->eventTouchEnd.Add(::Call<&KXUIHitterControllerManager::OnBuntEnd>(this));
    m_pOneHandSwing->eventTouch.Add(::Call<&KXUIHitterControllerManager::OnTouchMove>(this));
    m_pOneHandSwing->eventTouchEnd.Add(::Call<&KXUIHitterControllerManager::OnOneHandEnd>(this));
    m_cUIBatDirectionJoystick->eventStickDirection.Add(::Call<&KXUIHitterControllerManager::OnStickDirection>(this));
}
void KXUIHitterControllerManager::OnFrame() {
    ShowControls();
    ShowHints();
}
void KXUIHitterControllerManager::OnDisable() { Show(tray, false); }

eHitterControl KXUIHitterControllerManager::ControllType() {
    if (Single::GameState()->m_bDetailBunt) return BuntDetail;
    if (Single::GameState()->m_eBuntState == eHitterCtrlState::Select) return Bunt;
    return static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll);
}

// For keys that can't be used now. A power swing, a bunt and the aiming aid exclude each other.
static void Close(SceneObject* pKey, bool bClosed) {
    constexpr float Faint = 0.45f;
    if (!pKey) return;
    if (auto* pButton = pKey->Get<Button>()) pButton->SetEnabled(!bClosed);
    for (Widget* pWidget : pKey->AllDown<Widget>()) pWidget->SetAlpha(bClosed ? Faint : 1);
}

// While a menu stands open, no order is possible, but the panel stays as it was.
static bool IsReadyDue() {
    if (Single::Engine()->IsPausedByMenu()) return IngameUI::IsStep({eGameStep::EnterReady});
    return IngameUI::Port().IsOpen(eCtrlOrder::Ready);
}

void KXUIHitterControllerManager::ShowControls() const {
    const eHitterControl eType = ControllType();
    const bool bBunts = eType >= Bunt, bPower = Single::GameState()->IsPowerOn();
    const bool bReady = IsReadyDue();
    m_pButtons->SetActiveToReady(bReady);
    m_pButtons->SetSwingBtn(!bReady && eType < OneHand);
    Show(&m_pOneHandSwing->Object(), !bReady && eType == OneHand);
    Show(&m_cUIBuntJoystick->Object(), !bReady && eType == BuntDetail);
    const bool bAims = !bReady && (eType != AutoTwoHand || bPower);  // each pitch begins with the bat in the middle
    Show(&m_pJoystick->Object(), eType != OneHand && (bAims || Skills().IsJoystickManual()));
    Show(&m_cUIBatDirectionJoystick->Object(),
         !bReady && eType == TwoHand && !tray->ActiveSelf() && !Skills().IsPitchGuessOpen());
    Show(bunt, Port().IsAllowed(eCtrlOrder::Bunt));
    Show(aim, Port().IsAllowed(eCtrlOrder::Aim));
    Show(style, Port().IsAllowed(eCtrlOrder::HitterControl));
    // The tutorial decides about it after Ready.
    Show(powerSwing, Port().IsAllowed(eCtrlOrder::Power) && (!bReady || ShowsHints()));
    Show(m_goBuntSelect, bBunts);
    Show(m_goAimSelect, !bBunts && eType != AutoTwoHand);
    Show(m_goPowerSelect, bPower);
    Close(bunt, bPower);
    Close(aim, bPower || bBunts);
    Close(powerSwing, bBunts);

    const bool bWaits = IsStep(GameSteps::Waiting);
    Close(style, !bWaits);
    if (!bWaits) Show(tray, false);
    for (size_t i = 0; i < m_arrSelectType.size(); ++i) Show(m_arrSelectType[i], i == static_cast<size_t>(eType));
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    Show(power, pHitter && pHitter->m_iHitterPower != Power::Spent);
    Show(powerOn, pHitter && pHitter->m_iHitterPower == Power::Chosen);
}
// The hint about the ring stands while a ring is to come, for the first pitches of a match. The one for
// one hand counts its own.
void KXUIHitterControllerManager::ShowHints() {
    constexpr int Learned = 6;  // pitches
    const bool bFlies = IsStep({eGameStep::Pitching});
    const bool bOneHand = ControllType() == OneHand;
    int& iSeen = bOneHand ? m_iSeenWithOneHand : m_iPitchesSeen;
    iSeen += std::exchange(m_bPitchFlies, bFlies) && !bFlies;
    const bool bBunts = ControllType() >= Bunt, bGuided = ShowsHints() && Single::StrikeZone()->IsShowGuidedBall();
    const bool bHint = bGuided && !bBunts && iSeen < Learned && IsStep({eGameStep::StartPitch, eGameStep::Pitching});
    Show(m_pHintSwing, bHint && !bOneHand);
    Show(m_pHintOneHand, bHint && bOneHand);
    // The prompt for Ready and the word that the other player isn't ready lie in the indicator's place.
    const bool bReadied = !IsReadyDue() && Facts().eWait == ePvPWaitType::None;
    Show(m_goSBGuideIndicator, bGuided && !bHint && bReadied);
    Show(m_pHintBunt, bBunts && bReadied && IsStep(GameSteps::Waiting));
    const bool bRunners = m_pStealManager->UpdateToButton();
    Show(m_pHintSteal, bRunners && IsReadyDue());
}

void KXUIHitterControllerManager::ToggleHitterMode() {
    Port().Aim(static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll) == AutoTwoHand);
}
void KXUIHitterControllerManager::ToggleTray() { Show(tray, !tray->ActiveSelf()); }
bool KXUIHitterControllerManager::IsTrayOpen() {
    const auto* panel = KXUIManager::Instance()->GetUI<KXUIHitterControllerManager>();
    return panel && panel->tray->ActiveInTree();
}
void KXUIHitterControllerManager::SelectControll(eHitterControl eType) {
    if (Single::GameState()->IsPowerOn()) Port().Power(false);
    Port().HitterControl(eType);
    Show(tray, false);
}
void KXUIHitterControllerManager::HitterPowerToggle() { Port().HitterPower(); }

// ---- the sticks; each also lets go when its scene ends, and then there may be no match any more

void KXUIHitterControllerManager::OnTouchMove(Vec2 vDrag) {
    Port().MoveBat(vDrag);
    if (Skills().IsJoystickManual()) Port().GuessArea(vDrag);
}
void KXUIHitterControllerManager::OnTouchEnd() {
    if (KXGameEngineKXT::Living() && ControllType() < Bunt) Port().EndMoveBat();
}
void KXUIHitterControllerManager::OnBuntMove(Vec2 vDrag) { Port().MoveBunt(vDrag); }
void KXUIHitterControllerManager::OnBuntEnd() {
    if (KXGameEngineKXT::Living()) Port().EndMoveBat();
}
void KXUIHitterControllerManager::OnOneHandEnd() {
    if (KXGameEngineKXT::Living() && m_pOneHandSwing->Active()) {
        Port().Swing(true, TouchRatio());
        Port().Swing(false, TouchRatio());
    }
    OnTouchEnd();
}
void KXUIHitterControllerManager::OnStickDirection(Vec2 vDirection) { Port().BatDirection(vDirection); }

INGAME_UI(KXUIHitterControllerManager)
INGAME_STATE(KXUIHitterControllerManager, tray, eGameStep::EnterReady, [](KXUIHitterControllerManager& panel) {
    IngameUI::PlaySampleUntil([&] { return panel.Active(); });
    panel.SelectControll(BuntDetail);
    panel.ToggleTray();
})
SAMPLE(
    "KXUIHitterControllerManager.steal",
    [] {
        IngameUI::PlaySampleUntil([] {
            return IngameUI::IsStep({eGameStep::EnterReady}) && Single::Engine()->IsAttackToUser() &&
                   Single::GameState()->IsMainSafeToBase1();
        });
    },
    ScreenSample::Stage::Match)
