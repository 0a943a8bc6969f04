#pragma once
// Matches in a window at the speed of life: one that the computer plays, or as many as the player likes.
#include "Script/App/MatchRun.h"
#include "Script/App/StartOptions.h"

// The program's result; none when no window can be opened: `why` then says so in one sentence.
std::optional<int> ShowMatch(std::shared_ptr<const Content> content, const StartOptions& options, std::string& why);
