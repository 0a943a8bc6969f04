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

void KXUIHitterControllerManager::Present(bool shown) {
    const bool appears = shown && !Object().ActiveSelf();
    IngameUI::Present(shown);
    if (appears) OnFrame();  // its own turn comes a frame later, and until then it would show what it last did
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
static void Close(SceneObject* key, bool closed) {
    constexpr float Faint = 0.45f;
    if (!key) return;
    if (auto* button = key->Get<Button>()) button->SetEnabled(!closed);
    for (Widget* widget : key->AllDown<Widget>()) widget->SetAlpha(closed ? Faint : 1);
}

// While a menu stands open, no order is possible, but the panel stays as it was.
static bool IsReadyDue() {
    if (Single::Engine()->IsPausedByMenu()) return IngameUI::IsStep({eGameStep::EnterReady});
    return IngameUI::Port().IsOpen(eCtrlOrder::Ready);
}

void KXUIHitterControllerManager::ShowControls() const {
    const eHitterControl type = ControllType();
    const bool isBunting = type >= Bunt, isPowerOn = Single::GameState()->IsPowerOn();
    const bool awaitsReady = IsReadyDue();
    m_pButtons->SetActiveToReady(awaitsReady);
    m_pButtons->SetSwingBtn(!awaitsReady && type < OneHand);
    Show(&m_pOneHandSwing->Object(), !awaitsReady && type == OneHand);
    Show(&m_cUIBuntJoystick->Object(), !awaitsReady && type == BuntDetail);
    // Each pitch begins with the bat in the middle.
    const bool isAiming = !awaitsReady && (type != AutoTwoHand || isPowerOn);
    Show(&m_pJoystick->Object(), type != OneHand && (isAiming || Skills().IsJoystickManual()));
    Show(&m_cUIBatDirectionJoystick->Object(),
         !awaitsReady && type == TwoHand && !tray->ActiveSelf() && !Skills().IsPitchGuessOpen());
    Show(bunt, Port().IsAllowed(eCtrlOrder::Bunt));
    Show(aim, Port().IsAllowed(eCtrlOrder::Aim));
    Show(style, Port().IsAllowed(eCtrlOrder::HitterControl));
    // The tutorial decides about it after Ready.
    Show(powerSwing, Port().IsAllowed(eCtrlOrder::Power) && (!awaitsReady || ShowsHints()));
    Show(m_goBuntSelect, isBunting);
    Show(m_goAimSelect, !isBunting && type != AutoTwoHand);
    Show(m_goPowerSelect, isPowerOn);
    Close(bunt, isPowerOn);
    Close(aim, isPowerOn || isBunting);
    Close(powerSwing, isBunting);

    const bool waits = IsStep(GameSteps::Waiting);
    Close(style, !waits);
    if (!waits) Show(tray, false);
    for (size_t i = 0; i < m_arrSelectType.size(); ++i) Show(m_arrSelectType[i], i == static_cast<size_t>(type));
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    Show(power, hitter && hitter->m_iHitterPower != Power::Spent);
    Show(powerOn, hitter && hitter->m_iHitterPower == Power::Chosen);
}
// The hint about the ring stands while a ring is to come, for the first pitches of a match. The one for
// one hand counts its own.
void KXUIHitterControllerManager::ShowHints() {
    constexpr int Learned = 6;  // pitches
    const bool flies = IsStep({eGameStep::Pitching});
    const bool isOneHanded = ControllType() == OneHand;
    int& seen = isOneHanded ? m_iSeenWithOneHand : m_iPitchesSeen;
    const bool hasEnded = std::exchange(m_bPitchFlies, flies) && !flies;
    seen += hasEnded;
    const bool isBunting = ControllType() >= Bunt, guided = ShowsHints() && Single::StrikeZone()->IsShowGuidedBall();
    const bool showsHint =
        guided && !isBunting && seen < Learned && IsStep({eGameStep::StartPitch, eGameStep::Pitching});
    Show(m_pHintSwing, showsHint && !isOneHanded);
    Show(m_pHintOneHand, showsHint && isOneHanded);
    // The prompt for Ready and the word that the other player isn't ready lie in the indicator's place.
    const bool readied = !IsReadyDue() && Facts().eWait == ePvPWaitType::None;
    Show(m_goSBGuideIndicator, guided && !showsHint && readied);
    Show(m_pHintBunt, isBunting && readied && IsStep(GameSteps::Waiting));
    const bool hasRunners = m_pStealManager->UpdateToButton();
    Show(m_pHintSteal, hasRunners && IsReadyDue());
}

void KXUIHitterControllerManager::ToggleHitterMode() {
    Port().Aim(static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll) == AutoTwoHand);
}
void KXUIHitterControllerManager::ToggleTray() { Show(tray, !tray->ActiveSelf()); }
bool KXUIHitterControllerManager::IsTrayOpen() {
    const auto* panel = KXUIManager::Instance()->GetUI<KXUIHitterControllerManager>();
    return panel && panel->tray->ActiveInTree();
}
void KXUIHitterControllerManager::SelectControll(eHitterControl type) {
    if (Single::GameState()->IsPowerOn()) Port().Power(false);
    Port().HitterControl(type);
    Show(tray, false);
}
void KXUIHitterControllerManager::HitterPowerToggle() { Port().HitterPower(); }

// ---- the sticks; each also lets go when its scene ends, and then there may be no match any more

void KXUIHitterControllerManager::OnTouchMove(Vec2 drag) {
    Port().MoveBat(drag);
    if (Skills().IsJoystickManual()) Port().GuessArea(drag);
}
void KXUIHitterControllerManager::OnTouchEnd() {
    if (KXGameEngineKXT::Living() && ControllType() < Bunt) Port().EndMoveBat();
}
void KXUIHitterControllerManager::OnBuntMove(Vec2 drag) { Port().MoveBunt(drag); }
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
void KXUIHitterControllerManager::OnStickDirection(Vec2 direction) { Port().BatDirection(direction); }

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
