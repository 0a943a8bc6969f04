#include "Script/UI/InGame/Versus/KXUIInGame_PvPWaitController.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"

bool KXUIInGame_PvPWaitController::IsWanted() const {
    return Facts().eWait != ePvPWaitType::None && !Facts().opponentAway;  // his absence has a popup of its own
}

void KXUIInGame_PvPWaitController::Present(bool bShown) { SetWait(bShown, Facts().strWait, Facts().eWait); }

void KXUIInGame_PvPWaitController::SetWait(bool bVisible, std::string_view szInfo, ePvPWaitType eType) {
    Write(m_pvpInfo, szInfo);
    Object().SetActive(bVisible);
    if (!bVisible) return;
    const bool isBeforePitch = eType == ePvPWaitType::ReadyWait;
    const bool userBats = Single::GameState()->m_bIsUserAttacker;
    Show(m_goNormal, !isBeforePitch);
    Show(m_goHitterReady, isBeforePitch && userBats);
    Show(m_goPitcherReady, isBeforePitch && !userBats);
}

INGAME_UI_ON(KXUIInGame_PvPWaitController, Relay)
