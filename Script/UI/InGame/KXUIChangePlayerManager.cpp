/*
 * Runs the popup in which the user swaps a player. Init opens it with the batting or the fielding
 * panel, OnFrame enables the change button according to that panel's IsChange, and OnEventToChange
 * turns the selection into an order. In a PvP step each opening is also timed by a countdown that
 * closes the popup, and the peer is told of the opening, the closing and the order.
 */
#include "Script/UI/InGame/KXUIChangePlayerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/UI/InGame/KXUIChangePlayerToAttacker.h"
#include "Script/UI/InGame/KXUIChangePlayerToDefender.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Button.h"

ePauseReason KXUIChangePlayerManager::Reason() const { return ePauseReason::ChangePlayer; }

void KXUIChangePlayerManager::Init() {
    if (!OpenPopup()) return;
    const bool bBats = Single::Engine()->IsAttackToUser();
    m_pAttacker->Object().SetActive(bBats);
    m_pDefender->Object().SetActive(!bBats);
    m_pActivePanel = bBats ? static_cast<KXUIChangePlayerToBase*>(m_pAttacker.Get()) : m_pDefender.Get();
    m_pActivePanel->Open();
    Show(m_goPvPTime, Single::GameStep()->IsPvPStep());
    if (!Single::GameStep()->IsPvPStep()) return;
    SendPopup(true);
    // The handle is kept so that OnClosed can stop the countdown; left running, it would go on
    // spending the budget and could close a later opening.
    m_countdown = Start(CountDown());
}

// Returns a reference, so the countdown spends the side's own store, and seconds used in one
// opening are gone for the next.
int& KXUIChangePlayerManager::Budget() {
    return Single::Engine()->IsAttackToUser() ? m_iPvP_HitterMaxTime : m_iPvP_PitcherMaxTime;
}
Routine<> KXUIChangePlayerManager::CountDown() {
    constexpr int SecondsAnOpening = 10;
    // With a budget of 25 the popup closes after ten seconds and 15 remain; with 4 it closes after
    // four, and with 0 straight away.
    for (int left = std::min(SecondsAnOpening, Budget()); left > 0; --left, --Budget()) {
        Write(m_labelPvPChageTime, Format("{0} / {1}", left, Budget()));
        co_await RealSeconds(1);
    }
    ClosePopup();
}
void KXUIChangePlayerManager::OnClosed() {
    if (!Single::GameStep()->IsPvPStep()) return;
    m_countdown.Stop();
    SendPopup(false);
}
void KXUIChangePlayerManager::SendPopup(bool isOpen) const {
    Tcp::PVP::C2C_ChangePopup message;
    message.eType = Single::Engine()->IsAttackToUser() ? eActorType::Hitter : eActorType::Pitcher;
    message.bOn = isOpen;
    Single::TeamUser()->Network->Send(message);
}

bool KXUIChangePlayerManager::IsChange() const { return m_pActivePanel && m_pActivePanel->IsChange(); }
void KXUIChangePlayerManager::OnFrame() {
    // True when the button's look disagrees with IsChange. Setting the state just then keeps a
    // hovered or pressed button from being reset to Normal each frame.
    if ((m_pButtonChange->State() == ButtonState::Disabled) == IsChange())
        m_pButtonChange->SetState(IsChange() ? ButtonState::Normal : ButtonState::Disabled);
}
// The port takes no orders while the popup is up.
void KXUIChangePlayerManager::OnEventToChange() {
    if (!IsUp() || !IsChange()) return;
    ClosePopup();
    Tcp::PVP::C2C_ChangePlayer message;
    message.eType = m_pActivePanel->m_pSelectOutPlayer->m_eActorType;
    message.eOrder = m_pActivePanel->m_pSelectInPlayer->Info()->eOrderID;
    // GiveOrder comes first in the test, so it runs outside PvP too, and the peer hears nothing
    // when it returns false.
    if (m_pActivePanel->GiveOrder() && Single::GameStep()->IsPvPStep()) Single::TeamUser()->Network->Send(message);
}

void KXUIChangePlayerManager::OpenSample() {
    PlaySampleUntil([] { return Port().IsOpen(eCtrlOrder::ChangePitcher); });
    Init();
    m_pActivePanel->OnInPlayer(1);
}

INGAME_UI(KXUIChangePlayerManager)
INGAME_STATE(KXUIChangePlayerManager, batting, eGameStep::EnterReady,
             [](KXUIChangePlayerManager& popup) { popup.Init(); })
