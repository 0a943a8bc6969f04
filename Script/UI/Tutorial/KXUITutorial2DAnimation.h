#pragma once
// The cartoons at the start and the end of the tutorial. One covers the match for as long as its tweens run.
#include "Script/Framework/Enums/Progress.h"
#include "Script/Framework/Enums/Stadium.h"
#include "engine/ui/Control.h"

namespace engine {
class Sprite;
}

class KXUITutorial2DAnimation : public Control {
public:
    float seconds = 3;
    bool staysShown = false;     // after its end, as the last picture of the match
    Ref<SceneObject> m_pRootUI;  // hidden while it shows
    Ref<Sprite> emblem;          // of the talk at the end
    FIELDS_AFTER(Control, seconds, staysShown, m_pRootUI, emblem)

    void PlayAnimation(Callback<> finish);
    void SetActiveToTalkBox(eCLUB club);  // its emblem; only the first ten clubs have one here

private:
    Routine<> Play(Callback<> finish);
};

class KXUITutorial2DAnimationManager : public Control {
public:
    Ref<KXUITutorial2DAnimation> m_pStartAnimation, m_pEndAnimation, m_pEndTalkAnimation;
    FIELDS_AFTER(Control, m_pStartAnimation, m_pEndAnimation, m_pEndTalkAnimation)

    bool PlayAnimation(eInGameTutorialStep step, Callback<> finish);  // false: the step has no cartoon
};
