#include "Script/UI/InGame/KXUIChangePlayerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/KXUIChangePlayerToAttacker.h"
#include "Script/UI/InGame/KXUIChangePlayerToDefender.h"
#include "engine/ui/Button.h"

ePauseReason KXUIChangePlayerManager::Reason() const { return ePauseReason::ChangePlayer; }

void KXUIChangePlayerManager::Init() {
    if (!OpenPopup()) return;
    const bool bBats = Single::Engine()->IsAttackToUser();
    m_pAttacker->Object().SetActive(bBats);
    m_pDefender->Object().SetActive(!bBats);
    m_pActivePanel = bBats ? static_cast<KXUIChangePlayerToBase*>(m_pAttacker.Get()) : m_pDefender.Get();
    m_pActivePanel->Open();
}
bool KXUIChangePlayerManager::IsChange() const { return m_pActivePanel && m_pActivePanel->IsChange(); }
void KXUIChangePlayerManager::OnFrame() {
    if ((m_pButtonChange->State() == ButtonState::Disabled) == IsChange())
        m_pButtonChange->SetState(IsChange() ? ButtonState::Normal : ButtonState::Disabled);
}
// The port takes no orders while the popup is up.
void KXUIChangePlayerManager::OnEventToChange() {
    if (!IsUp() || !IsChange()) return;
    ClosePopup();
    m_pActivePanel->GiveOrder();
}

void KXUIChangePlayerManager::OpenSample() {
    PlaySampleUntil([] { return Port().IsOpen(eCtrlOrder::ChangePitcher); });
    Init();
    m_pActivePanel->OnInPlayer(1);
}

INGAME_UI(KXUIChangePlayerManager)
INGAME_STATE(KXUIChangePlayerManager, batting, eGameStep::EnterReady,
             [](KXUIChangePlayerManager& popup) { popup.Init(); })
