#pragma once
// The box from which the player picks an emoji or a reaction. A key opens it; a release anywhere but on its mute toggle
// closes it. The mute setting is shared by all boxes and kept across matches.
#include "engine/ui/Screen.h"

class TalkBox : public ScreenPart {
public:
    static bool IsMuted();

    void ToggleTalkUI();  // opens it
    void ToggleNotTalk();
    void PlayReverse();  // closes it

    void OnEnable() override;

    Event<> onMuteShown;  // the box has opened, or the setting has changed
    Ref<SceneObject> m_goMoveBox, m_goTalk, m_goToggleNotTalk;
    std::vector<Ref<SceneObject>> mutedMarks;
    FIELDS_AFTER(ScreenPart, m_goMoveBox, m_goTalk, m_goToggleNotTalk, mutedMarks)
    METHODS(ToggleTalkUI, ToggleNotTalk)

private:
    void SetNotTalk();
    void OnGlobalPress(SceneObject* pressed, bool isDown);
};
