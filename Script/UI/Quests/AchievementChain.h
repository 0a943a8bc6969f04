#pragma once
// The steps of one achievement, and how far the player has come with them.
#include "Script/Game.h"

namespace StaticData {
struct sd_Achievement;
}
namespace Tcp::Session::Game {
struct AchievementDataRequestAck;
}

struct AchievementChain {
    using Step = StaticData::sd_Achievement;
    using Progress = Tcp::Session::Game::AchievementDataRequestAck;

    // The chains of the visible steps: those that can be claimed first, then by their order.
    static std::vector<AchievementChain> AllOf(const OrderedMap<int, Step>& table, const Progress& progress);

    const Step& Current() const { return *steps[std::min(taken, steps.size() - 1)]; }  // the last once all are taken
    bool IsComplete() const { return taken == steps.size(); }
    bool IsClaimable() const;

    std::vector<const Step*> steps;
    size_t taken = 0;
    int64_t counter = 0;  // of the current step's condition
};
