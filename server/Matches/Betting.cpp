#include "server/Matches/Betting.h"

#include "server/ServerRules.h"

namespace Server {

using PVP::eBettingState;
using PVP::eBettingType;

int Betting::Limit() const { return m_entryFee * Rules().StakeLimitInFees; }

bool Betting::Act(Side side, eBettingType action, int64_t spareGold) {
    using enum eBettingState;
    const bool bets = action == eBettingType::Betting && m_state == BettingWait;
    const bool raises = action == eBettingType::Raise && m_state == eBettingState::Betting && m_lastBettor != side;
    if (!bets && !raises) return false;
    const int price = SetAside();  // a doubling costs as much as there is
    if (spareGold < price) {
        m_state = bets ? BettingNotEnough : BettingNotEnoughWait;
        return false;
    }
    m_agreed[side] = ++m_doublings;
    m_lastBettor = side;
    // After a bet, the opponent may raise if the doubled stake keeps to the limit and both can pay it.
    m_state = raises                            ? BettingBoth
              : 2 * SetAside() > Limit()        ? BettingOnlyCall
              : spareGold - price >= SetAside() ? eBettingState::Betting
                                                : BettingNotEnoughWait;
    return true;
}

bool Betting::IsSettled() const {
    return m_state == eBettingState::BettingWait || m_state == eBettingState::BettingMax;
}

void Betting::Call() {
    m_stake = SetAside();
    m_doublings = 0;
    m_agreed = {};
    m_lastBettor.reset();
    m_state = 2 * m_stake > Limit() ? eBettingState::BettingMax : eBettingState::BettingWait;
}

void Betting::GiveUp(Side forfeit) {
    m_doublings = m_agreed[forfeit];
    Call();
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
