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
    if (auto* pRoot = KXUIManager::Instance()->RegistUI<KXUI_IngameMain>()) pRoot->OpenPanels();
}
void KXUI_IngameMain::OpenPanels() {
    std::map<const PanelRule*, const Panel*> dicPanel;  // in the order of the table's rows
    for (const Panel& panel : Kinds()) {
        const PanelRule* pRule = PanelRule::Of(panel.strName);
        if (!pRule) LogError(Format("The panel {0} has no row in the table of panels", panel.strName));
        if (pRule && (pRule->kinds & MatchKinds::Current())) dicPanel[pRule] = &panel;
    }
    m_listPanel.clear();
    for (const auto& [pRule, pPanel] : dicPanel) m_listPanel.push_back({pPanel->pRegist(), pRule});
    EventManager::Instance().AddHandler<OnMatchMomentEvent>(::Call<&KXUI_IngameMain::OnMatchMoment>(this));
    EventManager::Instance().AddHandler<OnScreenEffectEvent>(::Call<&KXUI_IngameMain::OnScreenEffect>(this));
}
void KXUI_IngameMain::OnScreenEffect(const OnScreenEffectEvent& event) {
    Single::Effect()->PlayEffectCommonUI(event.eEffect, &Object());
}
void KXUI_IngameMain::OnMatchMoment(const OnMatchMomentEvent& event) {
    if (event.eMoment != eMatchMoment::ExtraInning) return;
    if (auto* pToast = KXUIManager::Instance()->OpenUI<PopupCenterToast>())
        pToast->Set(KFSLocalization::Get(eString::Common_Popup_Type4_Ingameovertime));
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
    BackKeyManager::Del_BackKeyActionOf(this);
}
void KXUI_IngameMain::SetFingers(bool bMany) {
    for (UiCamera* pCamera : TheUi().cameras) pCamera->multiTouch = bMany;
}

void KXUI_IngameMain::OnFrame() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->m_bIsStartEngin) return;
    CheckConnection();
    if (pEngine->IsPausedByMenu()) return;  // the panels under a popup stay as they are
    for (const auto& [pPanel, pRule] : m_listPanel)
        if (pPanel && pRule->steps) pPanel->Present(pRule->IsDue() && pPanel->IsWanted());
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
    for (const RuledPanel& ruled : m_listPanel)
        if (auto* pPopup = dynamic_cast<PausingPopup*>(ruled.pPanel.Get())) pPopup->ClosePopup();
}

DESCRIBE(KXUI_IngameMain)
SAMPLE(
    "KXUI_IngameMain", [] {}, ScreenSample::Stage::Match)
