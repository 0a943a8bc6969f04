#include "Script/UI/InGame/Versus/KXUIInGame_GameMenu.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Framework/PopupManager.h"

namespace {

// With the connection up, only the player's own open bet closes the order.
bool TellsOfOpenBet() {
    if (IngameUI::Port().IsOpen(eCtrlOrder::GiveUp) || !KXPvPMgr::Instance()->IsReadyToSend()) return false;
    PopupManager::Instance()->Open_Popup_Toast(
        KFSLocalization::Get(eString::Vexor_Ingame_CardChange_BT_GiveUp_Bat_Msg));
    return true;
}

}  // namespace

bool KXUIInGame_GameMenu::IsWanted() const {
    return Single::GameState()->m_iInningCount > Single::GameState()->m_iInningBegin || GameConfig::IsDevOption();
}

void KXUIInGame_GameMenu::OnGiveUpBtnClick() {
    if (TellsOfOpenBet()) return;
    PopupManager::Instance()->Open_ForcePopupLocalization(PopupType::Type7_FriendlyPvPAbstaining, eString::None,
                                                          eString::Vexor_Ingame_GiveUp_Popup,
                                                          Call<&KXUIInGame_GameMenu::GiveUp>(this));
}

void KXUIInGame_GameMenu::GiveUp() { Port().GiveUp(); }

void KXUIInGame_GameMenu::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    --Single::GameState()->m_iInningBegin;
}

INGAME_UI_ON(KXUIInGame_GameMenu, Ranked)
