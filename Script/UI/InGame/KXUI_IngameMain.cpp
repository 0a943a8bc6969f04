#include "Script/UI/InGame/KXUI_IngameMain.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/InGame/KXUI_Indicator.h"
#include "Script/UI/Widgets/KXUIPopupInOutAction.h"
#include "engine/scene/Component.h"
#include "engine/ui/Ui.h"

void OpenIngameUI() {
    if (auto* pRoot = KXUIManager::Instance()->RegistUI<KXUI_IngameMain>()) pRoot->OpenPanels();
}
void KXUI_IngameMain::OpenPanels() {
    m_listPanel.clear();
    for (const Panel& panel : Kinds()) m_listPanel.emplace_back(panel.pRegist());
}

void KXUI_IngameMain::Focus(bool isNew) {
    IngameUI::Focus(isNew);
    Object().SetActive(true);
}
void KXUI_IngameMain::DoDestroy() { ::engine::Destroy(&Object()); }

void KXUI_IngameMain::SetIndicatorUI(KXUI_Indicator* pIndicator) { m_Indicator = pIndicator; }

// Two thumbs play.
void KXUI_IngameMain::OnEnable() {
    SetFingers(true);
    BackKeyManager::Instance()->Add_BackKeyAction(::Call<&KXUI_IngameMain::OnBackKey>(this));
}
void KXUI_IngameMain::OnDisable() {
    SetFingers(false);
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyActionOf(this);
}
void KXUI_IngameMain::SetFingers(bool bMany) {
    for (UiCamera* pCamera : TheUi().cameras) pCamera->multiTouch = bMany;
}

void KXUI_IngameMain::OnFrame() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->m_bIsStartEngin) return;
    for (const auto& pPanel : m_listPanel) {
        const auto bWanted = pPanel ? pPanel->IsWanted() : std::nullopt;
        if (bWanted && *bWanted != pPanel->Object().ActiveSelf()) pPanel->Object().SetActive(*bWanted);
    }
    CheckConnection();
}
void KXUI_IngameMain::CheckConnection() const {
    constexpr int Slow = 999;  // milliseconds
    const bool bSlow = KXPvPMgr::Instance()->GetPing() > Slow;
    if (!m_Indicator || m_Indicator->Object().ActiveInTree() == bSlow) return;
    OnIndicatorEvent event;
    event.IsIndicator = bSlow;
    KXUIManager::Instance()->Events().TriggerEvent(event);
}

void KXUI_IngameMain::OnBackKey() {
    if (KXHardKXT::IsTutorialMode()) return;
    bool bClosed = false;
    for (const auto& pPanel : m_listPanel) {
        if (!pPanel || !pPanel->Object().ActiveInTree()) continue;
        for (auto* pPopup : pPanel->Object().AllDown<KXUIPopupInOutAction>()) {
            pPopup->Close(true);
            bClosed = true;
        }
    }
    if (bClosed) Single::Engine()->ResumeFromMenus();
}

DESCRIBE(KXUI_IngameMain)
SAMPLE(
    "KXUI_IngameMain", [] {}, ScreenSample::Stage::Match)
