#include "Script/UI/InGame/Versus/KXUIInGame_PvPWaitController.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"

bool KXUIInGame_PvPWaitController::IsWanted() const {
    return Facts().eWait != ePvPWaitType::None && !Facts().opponentAway;  // his absence has a popup of its own
}

void KXUIInGame_PvPWaitController::Present(bool shown) { SetWait(shown, Facts().strWait, Facts().eWait); }

void KXUIInGame_PvPWaitController::SetWait(bool visible, std::string_view text, ePvPWaitType type) {
    Write(m_pvpInfo, text);
    Object().SetActive(visible);
    if (!visible) return;
    const bool isBeforePitch = type == ePvPWaitType::ReadyWait;
    const bool userBats = Single::GameState()->m_bIsUserAttacker;
    Show(m_goNormal, !isBeforePitch);
    Show(m_goHitterReady, isBeforePitch && userBats);
    Show(m_goPitcherReady, isBeforePitch && !userBats);
}

INGAME_UI_ON(KXUIInGame_PvPWaitController, Relay)
