#include "Script/UI/Quests/AdvertStep.h"

std::optional<AdvertStep> AdvertStep::FirstAvailable(Status ladder) {
    for (AdvertStep step; step.number <= Count; ++step.number)
        if (step.StateIn(ladder) == State::Available) return step;
    return {};
}

AdvertStep::Status AdvertStep::Bit(State state) const {
    constexpr int BitsPerStep = 4;  // one for each state; the shift by one drops the first step's Unavailable
    return static_cast<Status>((1 << (BitsPerStep * (number - 1) + static_cast<int>(state))) >> 1);
}

AdvertStep::State AdvertStep::StateIn(Status ladder) const {
    for (const State state : {State::Available, State::Receive, State::Received})
        if (static_cast<int>(ladder) & static_cast<int>(Bit(state))) return state;
    return State::Unavailable;
}
