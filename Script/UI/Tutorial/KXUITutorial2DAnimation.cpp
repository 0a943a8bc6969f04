#include "Script/UI/Tutorial/KXUITutorial2DAnimation.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Game.h"
#include "engine/ui/Sprite.h"

void KXUITutorial2DAnimation::PlayAnimation(Callback<> finish) {
    Object().SetActive(false);  // ends a play that still runs, and rewinds the tweens
    if (m_pRootUI) m_pRootUI->SetActive(false);
    Object().SetActive(true);
    Run(Play(std::move(finish)));
}

Routine<> KXUITutorial2DAnimation::Play(Callback<> finish) {
    co_await Seconds(seconds);
    if (!staysShown) {
        if (m_pRootUI) m_pRootUI->SetActive(true);
        Object().SetActive(false);
    }
    finish();
}

void KXUITutorial2DAnimation::SetActiveToTalkBox(eCLUB club) {
    const bool hasEmblem = club >= eCLUB::CLUB_01 && club <= eCLUB::CLUB_10;
    if (emblem) emblem->sprite = hasEmblem ? "emblem_" + Clubs().at(static_cast<size_t>(club) - 1).Name : "None";
}

bool KXUITutorial2DAnimationManager::PlayAnimation(eInGameTutorialStep step, Callback<> finish) {
    using enum eInGameTutorialStep;
    KXUITutorial2DAnimation* cartoon = step == Animation_Start2D           ? m_pStartAnimation.Get()
                                       : step == Animation_Start2D_Scene11 ? m_pEndAnimation.Get()
                                       : step == Animation_Start2D_Scene12 ? m_pEndTalkAnimation.Get()
                                                                           : nullptr;
    if (cartoon) cartoon->PlayAnimation(std::move(finish));
    return cartoon != nullptr;
}

DESCRIBE(KXUITutorial2DAnimation)
DESCRIBE(KXUITutorial2DAnimationManager)
