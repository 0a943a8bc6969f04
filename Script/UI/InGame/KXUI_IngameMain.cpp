/*
 * Builds the panels of a match and decides in each frame which of them are shown. OpenIngameUI
 * makes the root, OpenPanels picks the panels that have a rule for this kind of match, and OnFrame
 * tells each one whether it is due and wanted. The root also answers match events with a toast or
 * an effect, watches the connection, and has the back key and many-finger touch for as long as it
 * is enabled.
 */
#include "Script/UI/InGame/KXUI_IngameMain.h"

#include <map>

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/InGame/Hud/KXUI_Indicator.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/InGame/PausingPopup.h"
#include "engine/scene/Component.h"
#include "engine/ui/Ui.h"

void OpenIngameUI() {
    if (auto* root = KXUIManager::Instance()->RegistUI<KXUI_IngameMain>()) root->OpenPanels();
}
void KXUI_IngameMain::OpenPanels() {
    // The keys are pointers and sort by address, which gives the order of the rows as long as
    // these lie in one array. Two panels under the same row would leave only the later one.
    std::map<const PanelRule*, const Panel*> panels;  // in the order of the table's rows
    for (const Panel& panel : Kinds()) {
        const PanelRule* rule = PanelRule::Of(panel.strName);
        if (!rule) LogError(Format("The panel {0} has no row in the table of panels", panel.strName));
        // The kinds are bits: a panel is made if it shares at least one with the present match. A
        // panel without a row is logged above and left out.
        if (rule && (rule->kinds & MatchKinds::Current())) panels[rule] = &panel;
    }
    // Emptied first, so that no panel is listed, and presented, twice.
    m_listPanel.clear();
    for (const auto& [rule, entry] : panels) m_listPanel.push_back({entry->pRegist(), rule});
    EventManager::Instance().AddHandler<OnMatchMomentEvent>(::Call<&KXUI_IngameMain::OnMatchMoment>(this));
    EventManager::Instance().AddHandler<OnScreenEffectEvent>(::Call<&KXUI_IngameMain::OnScreenEffect>(this));
}
void KXUI_IngameMain::OnScreenEffect(const OnScreenEffectEvent& event) {
    Single::Effect()->PlayEffectCommonUI(event.eEffect, &Object());
}
void KXUI_IngameMain::OnMatchMoment(const OnMatchMomentEvent& event) {
    // Extra innings are the only moment answered here; the others pass without a toast.
    if (event.eMoment != eMatchMoment::ExtraInning) return;
    if (auto* toast = KXUIManager::Instance()->OpenUI<PopupCenterToast>())
        toast->Set(KFSLocalization::Get(eString::Common_Popup_Type4_Ingameovertime));
}

void KXUI_IngameMain::Focus(bool isNew) {
    IngameUI::Focus(isNew);
    // The root must be active after a change of focus whatever the base class did, since the
    // panels are shown from its OnFrame.
    Object().SetActive(true);
}
void KXUI_IngameMain::DoDestroy() { ::engine::Destroy(&Object()); }

void KXUI_IngameMain::SetIndicatorUI(KXUI_Indicator* indicator) { m_Indicator = indicator; }

// Two thumbs play.
void KXUI_IngameMain::OnEnable() {
    // OnDisable takes back both this and the back key action; a new setting made here needs its
    // counterpart there.
    SetFingers(true);
    BackKeyManager::Instance()->Add_BackKeyAction(::Call<&KXUI_IngameMain::OnBackKey>(this));
}
void KXUI_IngameMain::OnDisable() {
    SetFingers(false);
    BackKeyManager::Del_BackKeyActionOf(this);
}
// Works on all the cameras of the UI, not just on this screen's, so the setting would outlast the
// match if it were not taken back.
void KXUI_IngameMain::SetFingers(bool allowsMany) {
    for (UiCamera* camera : TheUi().cameras) camera->multiTouch = allowsMany;
}

void KXUI_IngameMain::OnFrame() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    // Until the engine has started, no panel is shown or hidden from here.
    if (!engine || !engine->m_bIsStartEngin) return;
    // Stands before the test for a pause, so that a slow connection is also noticed while the menu
    // is open.
    CheckConnection();
    if (engine->IsPausedByMenu()) return;  // the panels under a popup stay as they are
    // Panels that are gone are skipped, and so are those whose rule names no steps: their showing
    // is not decided here. IsDue is asked first, so IsWanted runs only in the steps of the rule.
    for (const auto& [panel, rule] : m_listPanel)
        if (panel && rule->steps) panel->Present(rule->IsDue() && panel->IsWanted());
}
// Sends an event only when the indicator differs from what the ping calls for, not in each frame.
// A ping of 999 is still fine, 1000 is slow.
void KXUI_IngameMain::CheckConnection() const {
    constexpr int Slow = 999;  // milliseconds
    const bool isSlow = KXPvPMgr::Instance()->GetPing() > Slow;
    if (!m_Indicator || m_Indicator->Object().ActiveInTree() == isSlow) return;
    OnIndicatorEvent event;
    event.IsIndicator = isSlow;
    KXUIManager::Instance()->Events().TriggerEvent(event);
}

void KXUI_IngameMain::OnBackKey() {
    if (KXHardKXT::IsTutorialMode()) return;
    // The cast finds the panels that are pausing popups. Each of them is told to close, without
    // asking first whether it is open.
    for (const RuledPanel& ruled : m_listPanel)
        if (auto* popup = dynamic_cast<PausingPopup*>(ruled.pPanel.Get())) popup->ClosePopup();
}

DESCRIBE(KXUI_IngameMain)
SAMPLE(
    "KXUI_IngameMain", [] {}, ScreenSample::Stage::Match)
