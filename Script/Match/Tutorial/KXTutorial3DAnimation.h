#pragma once
// The tutorial's seven scripted scenes. Each poses the players of the running match, films them for a few seconds, and
// then reports its end. They are the rows of a table in the source.
#include "Script/Framework/Enums/Progress.h"
#include "Script/Match/Step/KXBaseGameStep.h"

class KXTutorial3DAnimation : private KXBaseGameStep {  // for the steps' commands to players and cameras
public:
    // False, and `next` never runs, when the lesson is none of the scenes.
    static bool PlayAnimation(eInGameTutorialStep step, Callback<> next);

private:
    template<eCameraStep Camera> static void ShowPitcher();
    static void ShowShadows();
    static void TakeTheMound();
    static void LoadTheBases();
    static void Celebrate();
};
