#include "Script/UI/InGame/Hud/KXUI_Indicator.h"

#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/KXUI_IngameMain.h"
#include "engine/scene/Component.h"

void KXUI_Indicator::Focus(bool isNew) {
    IngameUI::Focus(isNew);
    KXUIManager* screens = KXUIManager::Instance();
    screens->ExcuteFunction<KXUI_IngameMain>([this](KXUI_IngameMain* root) { root->SetIndicatorUI(this); });
    if (isNew) screens->Events().AddHandler<OnIndicatorEvent>(::Call<&KXUI_Indicator::OnIndicator>(this));
}
void KXUI_Indicator::OutFocus(bool isHide) {
    IngameUI::OutFocus(isHide);
    if (isHide)
        KXUIManager::Instance()->Events().RemoveHandler<OnIndicatorEvent>(::Call<&KXUI_Indicator::OnIndicator>(this));
}
void KXUI_Indicator::OnIndicator(const OnIndicatorEvent& event) {
    const KXPvPMgr& peer = *KXPvPMgr::Instance();
    const bool isPractice = Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode;
    Object().SetActive(!isPractice && (event.IsIndicator || peer.m_bDelay) && !peer.m_bReStartWait &&
                       !KXHardKXT::IsTutorialMode());
}

// The popup of a lost link tells more.
void KXUI_Indicator::OnFrame() { note->SetActive(!KXUIManager::Instance()->IsActive<PopupManager>()); }

void KXUI_Indicator::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    KXPvPMgr::Instance()->m_bDelay = true;
    OnIndicator({});
}

INGAME_UI(KXUI_Indicator)
