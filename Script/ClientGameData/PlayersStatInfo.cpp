#include "Script/ClientGameData/PlayersStatInfo.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Login.h"

namespace ClientGameData {

ObscuredPlayerStatData PlayersStatInfo::GetStat(int64_t playerSeq) {
    if (m_userLevel != Model<UserInfo>().Data().UserLevel) Compute();
    return m_stats.Get(playerSeq);
}

void PlayersStatInfo::Recompute() {
    Compute();
    Notify();
}

void PlayersStatInfo::Compute() {
    m_userLevel = Model<UserInfo>().Data().UserLevel;
    m_stats.Clear();
    for (const auto& card : Login().players) m_stats.Set(card->Data->player_seq, CalcStatPlayer(*card->Data));
}

}  // namespace ClientGameData
