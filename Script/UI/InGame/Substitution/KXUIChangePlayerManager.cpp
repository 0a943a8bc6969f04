#include "Script/UI/InGame/Substitution/KXUIChangePlayerManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToAttacker.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefender.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Button.h"

namespace {

eActorType RoleOf(bool isBatting) { return isBatting ? eActorType::Hitter : eActorType::Pitcher; }

// Both clients of a match make the change that one of them has chosen. False: the bench has no such player.
bool BringIn(const Tcp::PVP::C2C_ChangePlayer& change) {
    const KXGameEngineKXT& match = *Single::Engine();
    if (change.eType == eActorType::Hitter && match.GetTeamToAttack()->m_dicChangeToHitter.Has(change.eOrder)) {
        Single::GameState()->RegeditToChangeHitter(change.eOrder);
        Single::GameStep()->MoveTo(eGameStep::ChangeHitter);
        return true;
    }
    if (change.eType != eActorType::Pitcher || !match.GetTeamToDefense()->m_dicChangeToPitcher.Has(change.eOrder))
        return false;
    Single::GameState()->RegeditToChangePitcher(change.eOrder);
    Single::GameStep()->MoveTo(eGameStep::ChangePitcher);
    return true;
}

}  // namespace

void KXUIChangePlayerManager::OnCreate() {
    PausingPopup::OnCreate();
    KXPvPMgr::Instance()->SetReceiver(Call<&KXUIChangePlayerManager::ChangePopup>(this));
    KXPvPMgr::Instance()->SetReceiver(Call<&KXUIChangePlayerManager::ChangePlayer>(this));
}

ePauseReason KXUIChangePlayerManager::Reason() const { return ePauseReason::ChangePlayer; }

void KXUIChangePlayerManager::Init() {
    if (!OpenPopup()) return;
    const bool isBatting = Single::Engine()->IsAttackToUser();
    m_pAttacker->Object().SetActive(isBatting);
    m_pDefender->Object().SetActive(!isBatting);
    m_pActivePanel = isBatting ? static_cast<KXUIChangePlayerToBase*>(m_pAttacker.Get()) : m_pDefender.Get();
    m_pActivePanel->Open();
    Show(m_goPvPTime, Single::GameStep()->IsPvPStep());
    if (!Single::GameStep()->IsPvPStep()) return;
    SendPopup(true);
    m_countdown = Start(CountDown());
}

int& KXUIChangePlayerManager::Budget() {
    return Single::Engine()->IsAttackToUser() ? m_iPvP_HitterMaxTime : m_iPvP_PitcherMaxTime;
}
Routine<> KXUIChangePlayerManager::CountDown() {
    constexpr int SecondsAnOpening = 10;
    const int budget = Budget();
    const int granted = std::min(SecondsAnOpening, budget);
    for (int left = granted; left > 0; --left, --Budget()) {
        Write(m_labelPvPChageTime, left == granted ? std::to_string(left) : Format("{0} / {1}", left, budget));
        co_await RealSeconds(1);
    }
    ClosePopup();
}
void KXUIChangePlayerManager::OnClosed() {
    if (!Single::GameStep()->IsPvPStep()) return;
    m_countdown.Stop();
    SendPopup(false);
    if (m_isWaiting) Single::Engine()->Pause(true, Reason());  // the opponent is still choosing
}
void KXUIChangePlayerManager::SendPopup(bool isOpen) const {
    Tcp::PVP::C2C_ChangePopup message;
    message.eType = RoleOf(Single::Engine()->IsAttackToUser());
    message.bOn = isOpen;
    Single::TeamUser()->Network->Send(message);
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
    if (!Single::GameStep()->IsPvPStep()) return void(m_pActivePanel->GiveOrder());
    Tcp::PVP::C2C_ChangePlayer message;
    message.eType = m_pActivePanel->m_pSelectOutPlayer->m_eActorType;
    message.eOrder = m_pActivePanel->m_pSelectInPlayer->Info()->eOrderID;
    if (BringIn(message)) Single::TeamUser()->Network->Send(message);
}

// ---- the opponent's popup

void KXUIChangePlayerManager::ChangePopup(const Tcp::PVP::C2C_ChangePopup& message) {
    const bool opponentBats = !Single::Engine()->IsAttackToUser();
    if (message.eType != RoleOf(opponentBats) || message.bOn == m_isWaiting) return;
    SetWaiting(message.bOn);
    if (!message.bOn || IsUp()) return;
    const Callback<> chooseToo(this, "ChooseToo", [this] {
        Single::Engine()->Pause(false, Reason());  // a popup opens only over a running match, and pauses it anew
        Init();
    });
    PopupManager::Instance()->Open_Popup(
        PopupType::Type2_TwoBtn, KFSLocalization::Get("Versus_Change_Title"),
        KFSLocalization::Get(opponentBats ? "Versus_Change_AskPitcher" : "Versus_Change_AskHitter"), chooseToo);
}

void KXUIChangePlayerManager::ChangePlayer(const Tcp::PVP::C2C_ChangePlayer& message) {
    if (message.eType != RoleOf(!Single::Engine()->IsAttackToUser())) return;
    ClosePopup();
    BringIn(message);
}

void KXUIChangePlayerManager::SetWaiting(bool isWaiting) {
    m_isWaiting = isWaiting;
    KXPvPMgr::Instance()->Facts.SetPvPWait(isWaiting, KFSLocalization::Get("Versus_Change_Waiting"),
                                           ePvPWaitType::PlayerChange);
    if (!IsUp()) Single::Engine()->Pause(isWaiting, Reason());
    if (!isWaiting && PopupManager::Instance()->IsOpenPopupType(PopupType::Type2_TwoBtn))
        PopupManager::Instance()->Close_Popup();
}

void KXUIChangePlayerManager::OpenSample() {
    PlaySampleUntil([] { return Port().IsOpen(eCtrlOrder::ChangePitcher); });
    Init();
    m_pActivePanel->OnInPlayer(1);
}

INGAME_UI(KXUIChangePlayerManager)
INGAME_STATE(KXUIChangePlayerManager, batting, eGameStep::EnterReady,
             [](KXUIChangePlayerManager& popup) { popup.Init(); })
