#include "Script/UI/Lobby/Spare/LobbyWinningBox.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"

using namespace ClientGameData;

void LobbyWinningBox::Show_EnableOpenScoreBox() {
    KXUtil::InActive_AllGameoObjects(gos_RewardState, -1);
    go_EnableOpen->SetActive(true);
}

void LobbyWinningBox::Show_GetAllScoreBox() {
    KXUtil::InActive_AllGameoObjects(gos_RewardState, 1);
    go_EnableOpen->SetActive(false);
}

bool LobbyWinningBox::Enable_GetReward() const {
    return Model<UserInfo>().Data().ScoreChestPoint >= std::ssize(sprites_trophys);
}

bool LobbyWinningBox::Enable_ActiveReward() const { return Model<UserInfo>().Data().ScoreChestCount > 0; }

DESCRIBE(LobbyWinningBox)
