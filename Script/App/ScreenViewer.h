#pragma once
// Shows one registered screen with sample data: the command ./play --screen NAME, and the tests that open screens.
#include "Script/App/StartOptions.h"
#include "Script/UI/Framework/ScreenSample.h"

// In a fresh game: prepares the sample's stage, opens it, and steps until its entry motions have ended.
void OpenSample(const ScreenSample& sample);
// With a window open: renders frames, in which next to no time passes, until all pictures are painted.
void RenderStill();
// Lists the screens, writes the picture of one, or shows it until its window is closed. Returns the exit code.
int ViewScreen(std::shared_ptr<const Content> content, const StartOptions& options);
