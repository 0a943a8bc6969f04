#include "Script/UI/Events/EventModeRules.h"

#include "Script/UI/Kit/Ratio.h"

namespace EventModeRules {

MainButton MainButtonFor(const Entry& entry) {
    if (entry.hasBannedPlayer || entry.isClosed) return MainButton::Disabled;
    return entry.losses < entry.lives ? MainButton::Play : MainButton::Retry;
}

size_t StepsReached(const PacketData::pd_EventMode& event, int wins) {
    return static_cast<size_t>(
        std::ranges::count_if(event.rewards, [wins](const auto& step) { return step->condition_count <= wins; }));
}

float RailLength(const PacketData::pd_EventMode& event, int wins) {
    const size_t reached = StepsReached(event, wins);
    if (reached == event.rewards.size()) return static_cast<float>(reached);
    const int next = event.rewards[reached]->condition_count;
    if (reached == 0) return 0.5f * Ratio(wins, next);
    const int last = event.rewards[reached - 1]->condition_count;
    return static_cast<float>(reached) - 0.5f + Ratio(wins - last, next - last);
}

}  // namespace EventModeRules
