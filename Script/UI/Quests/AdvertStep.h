#pragma once
// One of the four steps of the day's ladder of rewarded adverts, as the ladder's set of status bits describes it.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

struct AdvertStep {
    using Status = PacketData::eOutGameAdsStatusType;
    static constexpr int Count = 4;
    // Available: its video may be watched. Receive: it has been watched, and the reward waits. Received: done.
    enum class State { Unavailable, Available, Receive, Received };

    static std::optional<AdvertStep> FirstAvailable(Status ladder);

    Status Bit(State state) const;  // the first step has no bit for Unavailable
    State StateIn(Status ladder) const;

    int number = 1;  // from 1
};
