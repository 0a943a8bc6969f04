#pragma once
// The bets of a ranked match. Both players have the same stake. A bet doubles it and the opponent's raise doubles it
// again, but only when the inning or the match ends, or a ball is thrown again that may have ended it: until then, who
// hasn't agreed may give up at the old stake. The gold is set aside from both players at once, so that nobody can spend
// what he may lose.
#include "server/Matches/Scorebook.h"

namespace Server {

class Betting {
public:
    explicit Betting(int entryFee) : m_entryFee(entryFee), m_stake(entryFee) {}

    // `spareGold`: what the poorer player still holds. False when the action changed no bet.
    bool Act(Side side, PVP::eBettingType action, int64_t spareGold);

    int Stake() const { return m_stake; }
    int SetAside() const { return m_stake << m_doublings; }  // by each player, with the stake
    bool IsOwnBetOpen(Side side) const { return m_doublings == 1 && m_lastBettor == side; }
    std::optional<Side> LastBettor() const { return m_lastBettor; }  // since the last call
    bool IsSettled() const;     // nobody has bet, or wanted to and lacked the gold, since the last call
    void Call();                // the open bets count
    void GiveUp(Side forfeit);  // only what that player has agreed to counts

    // Each notice has a higher number than the one before.
    PVP::S2C_BettingPointNotify Notice(const BySide<int64_t>& accounts);

private:
    int Limit() const;

    int m_entryFee, m_stake;
    int m_doublings = 0;     // by open bets
    BySide<int> m_agreed{};  // to so many of them
    std::optional<Side> m_lastBettor;
    PVP::eBettingState m_state = PVP::eBettingState::BettingWait;
    int64_t m_notices = 0;
};

}  // namespace Server
