#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/UI/InGame/Pitching/KXUICheckBaseManager.h"
#include "Script/UI/InGame/Pitching/KXUIJoystickController.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "Script/UI/InGame/Pitching/PitchGaugeView.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

namespace {
void Mark(const std::vector<Ref<SceneObject>>& marks, int chosenIndex) {
    for (size_t i = 0; i < marks.size(); ++i) {
        if (!marks[i]) continue;
        const bool chosen = static_cast<int>(i) == chosenIndex;
        marks[i]->SetActive(chosen);
        for (Label* caption : marks[i]->Parent()->AllDown<Label>()) caption->color = ColorOf(chosen ? "Ink" : "Cream");
    }
}
}  // namespace

void KXUIPitcherControllerManager::OnEnable() {
    m_bHeld = m_bCheckSelectBallSpeed = false;
    Show(m_goPvPTime, false);
    Show(tray, false);
    Show(lookBack, false);
    SetPitcherType(1);
    SetBallMark(1);
    m_pSelPitchType->SetPitchButtons(::Call<&KXUIPitcherControllerManager::OnEventToPressPitch>(this),
                                     ::Call<&KXUIPitcherControllerManager::OnEventReleasePitch>(this));
    m_pSelPitchType->SelectPitchType(m_pSelPitchType->GetCurrent());
}
void KXUIPitcherControllerManager::OnFrame() {
    constexpr int Learned = 4;  // pitches
    if (Single::Engine()->IsPausedByMenu()) return;
    Show(m_pThumbs, !IsStep({eGameStep::Pitching}));
    for (const auto& hint : m_arrHint)
        Show(hint, m_iPitches < Learned && ShowsHints() && Port().IsOpen(eCtrlOrder::PitchType));
    ShowTray();
    PvPTime();
    if (m_bCheckSelectBallSpeed && Port().Release()) m_bCheckSelectBallSpeed = false;
}
// When the time is up, the controller throws the pitch that was chosen last.
void KXUIPitcherControllerManager::PvPTime() {
    const std::optional<float> left = Facts().pitchSecondsLeft;
    if (left && !m_goPvPTime->ActiveSelf()) {
        aim->pitch = m_pSelPitchType->GetCurrent();
        Port().PreparePitch(aim->pitch);
    }
    Show(m_goPvPTime, left.has_value());
    if (left) Write(m_labelPvPTime, ToInt(std::ceil(*left)));
}
void KXUIPitcherControllerManager::ShowTray() const {
    const bool isOpen = Port().IsOpen(eCtrlOrder::SelectGauge);
    Show(trayKey, isOpen);
    if (!isOpen) Show(tray, false);
    if (!isOpen) Show(lookBack, false);
    Show(trayKeyOpen, tray->ActiveSelf());
    Mark(m_arrSelectGauge, static_cast<int>(Single::StrikeZone()->GetPitchGauge()));
    Mark(m_arrSelectPitchType, m_iLayout);
    Mark(m_arrSelectBallMark, aim->crossed ? 1 : 0);
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    Show(power, pitcher && pitcher->m_iPitchingPower != Power::Spent);
    Show(powerOn, pitcher && pitcher->m_iPitchingPower == Power::Chosen);
}

// Once the pitch is chosen, a press on any of the buttons goes to its gauge.
void KXUIPitcherControllerManager::OnEventToPressPitch(ePitchType type) {
    if (Port().PressGauge(TouchRatio()) || !Port().Pitch(type)) return;
    m_pSelPitchType->SelectPitchType(type);
    aim->pitch = type;
    m_bCheckSelectBallSpeed = false;
    m_bHeld = true;
    ++m_iPitches;
}
void KXUIPitcherControllerManager::OnEventReleasePitch() {
    if (std::exchange(m_bHeld, false)) m_bCheckSelectBallSpeed = !Port().Release(TouchRatio());
}

// ---- the tray

void KXUIPitcherControllerManager::ToggleTray() { Show(tray, !tray->ActiveSelf()); }
void KXUIPitcherControllerManager::SetGauge(ePitchGauge type) {
    Port().SelectGauge(type);
    Show(tray, false);
}
void KXUIPitcherControllerManager::SetPitcherType(int layout) {
    m_iLayout = layout;
    const std::vector<Vec2>& places = layout == 0 ? cornerLayout : gridLayout;
    for (size_t i = 0; i < std::min(places.size(), m_pSelPitchType->m_pButtons.size()); ++i)
        m_pSelPitchType->m_pButtons[i]->Place().SetLocalPosition({places[i].x, places[i].y, 0});
}
void KXUIPitcherControllerManager::SetBallMark(int mark) { aim->crossed = mark == 1; }
void KXUIPitcherControllerManager::PitcherPowerToggle() { Port().PitcherPower(); }
void KXUIPitcherControllerManager::CheckBase(eBASE base) {
    if (Port().LookAtBase(base)) Show(lookBack, base != eBASE::BASE_HOME);
    Show(tray, false);
}

// ---- samples

namespace {
KXUIPitcherControllerManager& PitchingSample() {
    auto& panel = *KXUIManager::Instance()->GetUI<KXUIPitcherControllerManager>();
    panel.OpenSample();
    return panel;
}
void GaugeSample(ePitchGauge type) {
    KXUIPitcherControllerManager& panel = PitchingSample();
    panel.SetGauge(type);
    panel.OnEventToPressPitch(ePitchType::FourSeam);
}
}  // namespace

INGAME_UI(KXUIPitcherControllerManager)
SAMPLE(
    "KXUIPitcherControllerManager.tray", [] { PitchingSample().ToggleTray(); }, ScreenSample::Stage::Match)
SAMPLE(
    "KXUIPitcherControllerManager.classic", [] { GaugeSample(ePitchGauge::Classic); }, ScreenSample::Stage::Match)
SAMPLE(
    "KXUIPitcherControllerManager.simple", [] { GaugeSample(ePitchGauge::Simple); }, ScreenSample::Stage::Match)
SAMPLE(
    "KXUIPitcherControllerManager.pickOff",
    [] {
        IngameUI::PlaySampleUntil([] {
            return IngameUI::IsStep({eGameStep::SelectBallType}) && !Single::Engine()->IsAttackToUser() &&
                   Single::GameState()->IsMainSafeToBase1();
        });
    },
    ScreenSample::Stage::Match)
