#include "Script/DevTools/Cheats/KXUICheatManager.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/DevTools/Tools/MarkerSphere.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBar_CheatCtrl.h"
#include "Script/UI/InGame/IngameUI.h"

void KXUICheatManager::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew)
        EventManager::Instance().AddHandler<OnToggleCheatOptionEvent>(Call<&KXUICheatManager::OnToggleAsked>(this));
}

void KXUICheatManager::OnFrame() {
    if (MatchCheats::AreAllowed()) return;
    OnUIEventCloseCategory();
    Hide();
}

void KXUICheatManager::ToggleCheatOption() { ShowCategories(!m_goScrollViewCategory->ActiveInTree()); }
void KXUICheatManager::OnUIEventOpenCategory() { ShowCategories(true); }
void KXUICheatManager::OnUIEventCloseCategory() { ShowCategories(false); }

void KXUICheatManager::ShowCategories(bool shown) {
    m_goScrollViewCategory->SetActive(shown);
    Single::Camera()->SetBlur(shown);
    if (KXGameEngineKXT* match = KXGameEngineKXT::Living()) match->Pause(shown, ePauseReason::Developer);
}

void KXUICheatManager::OnUIEventClickCategoryButton(SceneObject* clickedObject) {
    if (!clickedObject) return;
    if (clickedObject->name == "0_BtnChangeTurns") return Single::GameStep()->MoveTo(eGameStep::ChangeInning);
    if (clickedObject->name == "6_BtnGoOutGame") return KXUIManager::Instance()->OnUIEventGoToOutGame();
    const std::pair<std::string_view, SceneObject*> pages[] = {
        {"1_BtnPitcher", m_goCheatUI_Pitcher},      {"2_BtnHitter", m_goCheatUI_Hitter},
        {"3_BtnBallBaound", m_goCheatUI_BallBound}, {"4_BtnCtrlFrame", m_goCheatUI_CtrlFrame},
        {"5_BtnSimul", m_goCheatUI_Simulation},     {"7_BtnGameState", m_goCheatUI_GameState},
    };
    // The pages share one place, so the one that opens covers the others.
    for (const auto& [button, page] : pages) page->SetActive(button == clickedObject->name && !page->ActiveSelf());
}

DESCRIBE(KXUICheatManager)
SAMPLE(
    "KXUICheatManager",
    [] {
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::EnterReady}); });
        auto* panel = KXUIManager::Instance()->OpenUI<KXUICheatManager>();
        panel->OnUIEventOpenCategory();
        panel->m_goCheatUI_Pitcher->SetActive(true);
    },
    ScreenSample::Stage::Match)

// The state bar's developer buttons, with the hitting area and a tool's marker.
SAMPLE(
    "KXUICheatManager.buttons",
    [] {
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::EnterReady}); });
        GameConfig::SetValue("DevOption", "True");
        Single::Global()->CheatMode(true);
        MatchCheats::Set(&DevSwitches::m_bShowHittingArea, true);
        MarkerSphere::Create("Marker", {-2, 0, 6});
        KXUIManager::Instance()->GetUI<KXUIGameStateBarManager>()->m_cheats->m_buttons->SetActive(true);
    },
    ScreenSample::Stage::Match)
