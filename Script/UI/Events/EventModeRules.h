#pragma once
// The decisions of the event mode's screen.
#include "Script/Records/Events.h"

namespace EventModeRules {

enum class MainButton { Play, Retry, Disabled };
struct Entry {
    int losses = 0, lives = 0;
    bool hasBannedPlayer = false, isClosed = false;
};
MainButton MainButtonFor(const Entry& entry);

size_t StepsReached(const PacketData::pd_EventMode& event, int wins);

// How far the rail is passed, in tickets. The disc of step i stands at i + 0.5.
float RailLength(const PacketData::pd_EventMode& event, int wins);

}  // namespace EventModeRules
