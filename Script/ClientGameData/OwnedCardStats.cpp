#include "Script/ClientGameData/OwnedCardStats.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Rules/ObscuredPlayerInfo.h"
#include "Script/Data/Tables/PlayerCardTable.h"

using namespace ClientGameData;

PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData, int userLevel, bool isBoost) {
    const StaticData::sd_PlayerCard* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(playerData.player_idn);
    if (!card) return {};
    const int boostLevel = isBoost ? GetBoostLevel(playerData.player_idn) : 0;
    return CalcStatPlayer(*card, boostLevel != 0 ? boostLevel : playerData.player_level, userLevel);
}

PacketData::pd_PlayerStatData CalcStatPlayer(const PacketData::pd_PlayerData& playerData) {
    return CalcStatPlayer(playerData, Model<UserInfo>().Data().UserLevel);
}

void CalcStatPlayer(ObscuredPlayerInfo& playerInfo, int userLevel) {
    if (playerInfo.Data)
        playerInfo.Stats = std::make_shared<ObscuredPlayerStatData>(CalcStatPlayer(*playerInfo.Data, userLevel));
}

int GetBoostLevel(int cardID) {
    if (GameDataManager::IsNull()) return 0;
    const PlayersBoost* boosts = GameDataManager::GetData<PlayersBoost>();
    return boosts->GetBoostInfo(cardID) ? boosts->mBoostLevel : 0;
}
