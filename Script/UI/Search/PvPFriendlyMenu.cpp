#include "Script/UI/Search/PvPFriendlyMenu.h"

#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Search/PvPFriendlyCreateRoom.h"
#include "Script/UI/Search/PvPFriendlyJoinGame.h"

void PvPFriendlyMenu::OnClick_CreateRoom() {
    Hide();
    KXUIManager::Instance()->OpenUI<PvPFriendlyCreateRoom>()->Set(false);
}

void PvPFriendlyMenu::OnClick_Join() {
    Hide();
    KXUIManager::Instance()->OpenUI<PvPFriendlyJoinGame>();
}

DESCRIBE(PvPFriendlyMenu)
SCREEN(PvPFriendlyMenu)
