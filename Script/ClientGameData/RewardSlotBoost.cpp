#include "Script/ClientGameData/RewardSlotBoost.h"

#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

void RewardSlotBoost::SetData(ConnectAck& answer) {
    m_boost = answer.boost_info;
    OnChanged();
}

bool RewardSlotBoost::isBoost() const {
    const DateTime now = ServerTime();
    return m_boost && m_boost->started_at <= now && now < m_boost->expired_at;
}

TimeSpan RewardSlotBoost::RemainTime() const { return m_boost ? m_boost->expired_at - ServerTime() : TimeSpan(); }

int RewardSlotBoost::BoostRate() const { return isBoost() ? m_boost->boost_rate : 100; }

void RewardSlotBoost::OnChanged() {
    Notify();
    m_nextChange.Cancel();
    if (!m_boost) return;
    for (DateTime change : {m_boost->started_at, m_boost->expired_at})
        if (ServerTime() < change) m_nextChange.SetIfEarlier(change, Call<&RewardSlotBoost::OnChanged>(this));
}

}  // namespace ClientGameData
