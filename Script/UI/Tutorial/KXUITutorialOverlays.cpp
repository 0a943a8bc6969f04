#include "Script/UI/Tutorial/KXUITutorialOverlays.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/UI/Tutorial/KXUITutorial2DAnimation.h"
#include "Script/UI/Tutorial/KXUITutorialMask.h"

void KXUITutorialOverlays::OnCreate() {
    IngameUI::OnCreate();
    EventManager::Instance().AddHandler<OnTutorialOverlayEvent>(::Call<&KXUITutorialOverlays::Show>(this));
}

// A lesson with neither a cartoon nor a mask is passed over.
void KXUITutorialOverlays::Show(const OnTutorialOverlayEvent& lesson) {
    Object().SetActive(true);
    if (cartoons->PlayAnimation(lesson.step, lesson.next)) return;
    masks->SetActiveMask(lesson.step, lesson.next);
    if (masks->GetMaskPanels(lesson.step).empty()) lesson.next();
}

void KXUITutorialOverlays::OpenSample() {
    Single::InGameTutorial()->showsOverlays = true;
    Single::InGameTutorial()->PlayToStartAnimation();
}

INGAME_UI_ON(KXUITutorialOverlays, Tutorial)
