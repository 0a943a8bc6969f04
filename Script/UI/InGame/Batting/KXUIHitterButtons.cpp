#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"

#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/StateLooks.h"

void KXUIHitterButtons::SetActiveToReady(bool isActive) {
    if (m_pNormalReady) m_pNormalReady->Object().SetActive(isActive);
    if (std::exchange(m_waitsForReady, isActive) == isActive) return;
    isActive ? StartReadyDirection() : StopReadyDirection();
}
void KXUIHitterButtons::InitDirectionReady() {
    m_waitsForReady = false;
    m_promptAt.reset();
    if (readyPrompt) readyPrompt->Object().SetActive(false);
}
void KXUIHitterButtons::StartReadyDirection() {
    constexpr double AtFirst = 0.5, Later = 5;  // seconds
    if (IngameUI::ShowsHints())
        m_promptAt = Time().Now() + (Single::GameState()->IsFirstHitterOfGame() ? AtFirst : Later);
}
void KXUIHitterButtons::StopReadyDirection() {
    m_promptAt.reset();
    if (readyPrompt && readyPrompt->Active()) readyPrompt->Play("IG-ReadyMsg_out");
}
void KXUIHitterButtons::SetSwingBtn(bool visible) {
    if (m_pNormalSwing) m_pNormalSwing->Object().SetActive(visible);
}
// There is nothing to swing at while the other player gets ready to pitch.
void KXUIHitterButtons::LetSwingRest() const {
    if (!m_pNormalSwing) return;
    const bool rests = IngameUI::Facts().eWait != ePvPWaitType::None;
    m_pNormalSwing->Object().Get<Button>()->SetEnabled(!rests);
    SetLookIfAny(m_pNormalSwing->Object(), rests ? "Rests" : "Ready");
}

void KXUIHitterButtons::OnEventToReadyClick() { IngameUI::Port().Ready(); }
void KXUIHitterButtons::OnEventToSwingPress() { IngameUI::Port().Swing(true, IngameUI::TouchRatio()); }
void KXUIHitterButtons::OnEventToSwingRelease() { IngameUI::Port().Swing(false, IngameUI::TouchRatio()); }
void KXUIHitterButtons::OnEventToBuntClick() {
    IngameUI::Port().Bunt(KXUIHitterControllerManager::ControllType() < eHitterControl::Bunt);
}
void KXUIHitterButtons::OnEventToPowerClick() {
    const bool isOn = !Single::GameState()->IsPowerOn();
    if (IngameUI::Port().Power(isOn) && isOn)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Select_quality_Perfect, Vec3{});
}

void KXUIHitterButtons::OnEventPvPStealMode() { IngameUI::Port().LongLead(!Single::GameState()->m_bStealLong); }
void KXUIHitterButtons::OnFrame() {
    const KXGameState* state = Single::GameState();
    if (!state) return;
    LetSwingRest();
    if (readyPrompt && m_promptAt && Time().Now() >= *m_promptAt) {
        m_promptAt.reset();
        readyPrompt->Object().SetActive(true);
        readyPrompt->Play("IG-ReadyMsg_in", "Action");
    }
    Show(m_pPowerReady, state->IsPowerOn());
    Show(m_pPowerSwing, state->IsPowerOn());
    const bool hasRunner = state->IsMainSafeToBase1() || state->IsMainSafeToBase2() || state->IsMainSafeToBase3();
    Show(m_pPvPSteal, hasRunner && IngameUI::Port().IsOpen(eCtrlOrder::LongLead));
    Show(longLeadOn, state->m_bStealLong);
    Write(m_PvPStealCount, state->m_iPvPStealCount);
}

DESCRIBE(KXUIHitterButtons)
