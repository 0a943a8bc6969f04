/*
 * Pairs the parts of a left and a right speaker with an event for moving on. SetInfo picks the
 * side for each line of dialogue, and NextStep runs the handlers that AddEvent has collected.
 */
#pragma once
// The dialogue box in which two speakers once told the situation of a challenge.
#include "Script/Framework/KXEvent.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/Spare/KXLabelTypewriter.h"
#include "engine/ui/Sprite.h"

class [[deprecated("Not Use")]] KXUIChallengeSituationController : public engine::Control {
public:
    Ref<SceneObject> m_goLeft, m_goRight, m_goLNextBtn, m_goLSkipBtn, m_goRNextBtn, m_goRSkipBtn;
    Ref<Sprite> m_spriteLNpc, m_spriteRNpc;
    Ref<Label> m_labelLNpcName, m_labelRNpcName;
    Ref<KXLabelTypewriter> m_labelLInfo, m_labelRInfo;

    // Handlers last only until the box is hidden, so they must be added again for the next
    // showing.
    void OnDisable() override { m_Event.Clear(); }
    void SetInfo(bool isLeft, std::string_view speakerSprite, std::string_view text, float delay);
    void NextStep();
    void AddEvent(KXEvent<>::Handler handler) { m_Event.Add(std::move(handler)); }
    void DelEvent(const KXEvent<>::Handler& handler) { m_Event.Del(handler); }

private:
    KXEvent<> m_Event;
};
