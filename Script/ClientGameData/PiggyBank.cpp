#include "Script/ClientGameData/PiggyBank.h"

#include "Script/Network/Messages/Login.h"

namespace ClientGameData {

void PiggyBank::SetData(ConnectAck& answer) { SetData(answer.piggybank_info, true); }

void PiggyBank::SetData(std::shared_ptr<PacketData::pd_PiggyBankInfo> info, bool notify) {
    Login().piggybank_info = m_Data = std::move(info);
    m_expiry.Cancel();
    if (m_Data) m_expiry.Set(m_Data->expired_time, Call<&PiggyBank::OnExpired>(this));
    if (notify) Notify();
}

int64_t PiggyBank::ConvertChargePoint() const {
    if (!m_Data) return 0;
    return std::max<int64_t>(0, std::min(m_Data->current_charge_point * m_Data->charge_multiple, ConvertTotalPoint()));
}

int64_t PiggyBank::ConvertTotalPoint() const {
    return m_Data ? m_Data->total_charge_point * m_Data->charge_multiple : 0;
}

}  // namespace ClientGameData
