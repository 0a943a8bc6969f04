/*
 * Fills one side of the dialogue box and hides the other, then lets the typewriter reveal the
 * text. The chosen side's sprite, name label and typewriter are used unchecked, so they must be
 * set.
 */
#include "Script/UI/Widgets/Spare/KXUIChallengeSituationController.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

void KXUIChallengeSituationController::SetInfo(bool isLeft, std::string_view speakerSprite, std::string_view text,
                                               float delay) {
    constexpr int BesideName = 40;  // units
    for (SceneObject* part : {m_goLeft.Get(), m_goLSkipBtn.Get()}) Show(part, isLeft);
    for (SceneObject* part : {m_goRight.Get(), m_goRSkipBtn.Get()}) Show(part, !isLeft);
    for (SceneObject* next : {m_goLNextBtn.Get(), m_goRNextBtn.Get()}) Show(next, false);
    (isLeft ? m_spriteLNpc : m_spriteRNpc)->sprite = speakerSprite;
    // The text gives up the name's room: a name 120 wide takes 160 of the typewriter's 875,
    // leaving 715.
    const int nameWidth = (isLeft ? m_labelLNpcName : m_labelRNpcName)->Width();
    (isLeft ? m_labelLInfo : m_labelRInfo)->SetText(text, nameWidth + BesideName, delay);
}

void KXUIChallengeSituationController::NextStep() {
    Single::Camera()->ForceSkipFade();
    m_Event.CallBack();
}
