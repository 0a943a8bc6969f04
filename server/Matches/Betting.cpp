#include "server/Matches/Betting.h"

#include "server/ServerRules.h"

namespace Server {

using PVP::eBettingState;
using PVP::eBettingType;

int Betting::Limit() const { return m_entryFee * Rules().StakeLimitInFees; }

bool Betting::Act(Side side, eBettingType action, int64_t spareGold) {
    const auto affords = [&](int stakes) { return m_stake + spareGold >= int64_t{m_stake} * stakes; };
    if (action == eBettingType::Betting && m_state == eBettingState::BettingWait) {
        if (!affords(2)) {
            m_state = eBettingState::BettingNotEnough;
            return false;
        }
        m_state = 4 * m_stake > Limit() ? eBettingState::BettingOnlyCall
                  : affords(4)          ? eBettingState::Betting
                                        : eBettingState::BettingNotEnoughWait;
    } else if (action == eBettingType::Raise && m_state == eBettingState::Betting && m_lastBettor != side) {
        m_state = eBettingState::BettingBoth;
    } else {
        return false;
    }
    ++m_doublings;
    m_lastBettor = side;
    return true;
}

void Betting::Call() {
    m_stake <<= std::exchange(m_doublings, 0);
    m_lastBettor.reset();
    m_state = 2 * m_stake > Limit() ? eBettingState::BettingMax : eBettingState::BettingWait;
}

void Betting::Lapse() {
    m_doublings = 0;
    m_lastBettor.reset();
    m_state = eBettingState::BettingNotEnough;
}

PVP::S2C_BettingPointNotify Betting::Notice(const BySide<int64_t>& accounts) {
    PVP::S2C_BettingPointNotify notice;
    notice.betting_seq = ++m_notices;
    notice.betting_state = m_state;
    for (Side side : BothSides) {
        PVP::pd_BettingData data;
        data.is_last_betting = m_lastBettor == side;
        data.my_betting_value = m_stake;
        data.my_rp = Rules().RankedWinPoints * m_stake / m_entryFee;
        notice.betting_info[accounts[side]] = Shared(data);
    }
    return notice;
}

}  // namespace Server
