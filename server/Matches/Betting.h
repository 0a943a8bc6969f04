#pragma once
// The bets of a ranked match. Both players have the same stake. A bet doubles it and the opponent's raise doubles it
// again, but only when the inning or the match ends: until then the opponent may give up at the old stake.
#include "server/Matches/Scorebook.h"

namespace Server {

class Betting {
public:
    explicit Betting(int entryFee) : m_entryFee(entryFee), m_stake(entryFee) {}

    // `spareGold`: what the poorer player holds beside his stake. False when the action changed no bet.
    bool Act(Side side, PVP::eBettingType action, int64_t spareGold);

    int Stake() const { return m_stake; }
    int OpenAmount() const { return (m_stake << m_doublings) - m_stake; }  // what each has promised and not yet paid
    bool HasPromised(Side side) const { return m_doublings > 1 || (m_doublings == 1 && m_lastBettor == side); }
    bool IsOwnBetOpen(Side side) const { return m_doublings == 1 && m_lastBettor == side; }
    void Call();   // both have paid the open amount
    void Lapse();  // one of them could not

    PVP::eBettingState State() const { return m_state; }
    // Each notice has a higher number than the one before.
    PVP::S2C_BettingPointNotify Notice(const BySide<int64_t>& accounts);

private:
    int Limit() const;

    int m_entryFee, m_stake;
    int m_doublings = 0;
    std::optional<Side> m_lastBettor;
    PVP::eBettingState m_state = PVP::eBettingState::BettingWait;
    int64_t m_notices = 0;
};

}  // namespace Server
