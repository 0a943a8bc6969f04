#include "Script/ClientGameData/PlayerInfo.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"

namespace ClientGameData {

using namespace PacketData;

PlayerInfo::PlayerInfo() : m_pd_PlayerData(std::make_shared<pd_PlayerData>()) {}

void PlayerInfo::SetTutorial(int cardID) {
    constexpr int TutorialLevel = 3, TutorialCopies = 1;
    SetUnowned(cardID, TutorialLevel, TutorialCopies);
}

void PlayerInfo::SetUserPlayer(std::shared_ptr<pd_PlayerData> playerData, int userLevel) {
    *this = PlayerInfo();
    if (!playerData) return;
    m_pd_PlayerData = std::move(playerData);
    m_unownedStat = CalcStatPlayer(*m_pd_PlayerData, userLevel, false);  // boosts are for the account's own cards
}

void PlayerInfo::SetUnowned(int cardID, int level, int copies) {
    auto data = std::make_shared<pd_PlayerData>();
    data->player_idn = cardID;
    data->player_level = static_cast<int16_t>(level);
    data->player_exp = copies;
    SetUserPlayer(data, Model<UserInfo>().Data().UserLevel);
}

void PlayerInfo::Own(std::shared_ptr<pd_PlayerInfo> record) {
    m_owned = std::move(record);
    m_pd_PlayerData = m_owned->Data;
    m_table.reset();
}

const StaticData::sd_PlayerCard* PlayerInfo::Table() const {
    if (!m_table) m_table = TableOf<PlayerCardTable>().Get_BasePlayerCardData(m_pd_PlayerData->player_idn);
    return *m_table;
}

const StaticData::sd_CardUpgrade* PlayerInfo::UpgradeRow() const {
    return TableOf<CardUpgradeTable>().Get_CardUpgradeInfo(Grade(), OriginLevel());
}

void PlayerInfo::SetBoostLevel(int level) {
    const bool boosted = Model<PlayersBoost>().GetBoostInfo(m_pd_PlayerData->player_idn);
    m_boostLevel = boosted ? level : 0;
}

ObscuredPlayerStatData PlayerInfo::Stat() const {
    return m_owned ? Model<PlayersStatInfo>().GetStat(m_pd_PlayerData->player_seq) : m_unownedStat;
}

int PlayerInfo::RemainCardCount(int copies) const {
    return TableOf<CardUpgradeTable>().Get_MaxReaminExp(Grade(), OriginLevel(), m_pd_PlayerData->player_exp + copies);
}

bool PlayerInfo::IsEnableLevelUp(int copies) const {
    const StaticData::sd_CardUpgrade* row = UpgradeRow();
    if (!row || IsMaxLevel()) return false;
    if (IsShardUpgardeLevel()) return SavedShard() >= row->UpgPrice;
    return row->UpgCondition > 0 && m_pd_PlayerData->player_exp + copies >= row->UpgCondition;
}

bool PlayerInfo::IsMaxCardCount() const {
    const StaticData::sd_CardUpgrade* row = UpgradeRow();
    return row && m_pd_PlayerData->player_exp >= row->UpgCondition;
}

}  // namespace ClientGameData
