#pragma once
// A match that the computer plays, shown in a window at the speed of life.
#include "Script/App/MatchRun.h"
#include "engine/app/Options.h"

// The program's result; none when no window can be opened: `strWhy` then says so in one sentence.
std::optional<int> ShowMatch(std::shared_ptr<const Content> pContent, const StartOptions& options, std::string& strWhy);
