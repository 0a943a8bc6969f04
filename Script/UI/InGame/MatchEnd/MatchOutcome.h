#pragma once
// What the relay's answer to the end of a match means for the account: the rewards to show, and the changes to the
// models that the resumed session does not bring.
#include "Script/Game.h"

namespace Tcp::PVP {
struct EndGameAck;
}

namespace MatchOutcome {

struct Reward {
    enum class Kind { CHEST, BALL, LP, CLUBLEAGUE, GOODS };

    Kind kind{};
    std::string icon, text;
    int64_t amount = 0;  // negative for a loss; 0: it tells why there is none
};

int RunsOf(const Tcp::PVP::EndGameAck& result, int64_t account);  // 0 when the answer doesn't list it
// In the order in which they are shown. `trophiesBefore` is the account's count before the match.
std::vector<Reward> RewardsOf(const Tcp::PVP::EndGameAck& result, int runs, int trophiesBefore);
int GoldBonusOf(const Tcp::PVP::EndGameAck& result);  // percent that a skill has added to a victory's gold; or 0

bool ApplyProgress(const Tcp::PVP::EndGameAck& result);  // quests and event missions; true: a mission was completed
void ApplyRewards(const Tcp::PVP::EndGameAck& result);   // of every mode but the ranked one, with their analytics

}  // namespace MatchOutcome
