#pragma once
// Draws the shared popup: its texts and buttons, or its toast. The safe answer is the bright button on the right.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}

class PopupView : public engine::Control {
public:
    Ref<engine::Label> m_title, m_message, m_left, m_right, m_single, m_toast;
    Ref<SceneObject> m_goCard, m_goTwo, m_goOne, m_goToast, m_goCurtain;  // two buttons, one button
    Ref<SceneObject> m_goAsks, m_goWarns;                                 // the umpire's arms
    FIELDS_AFTER(engine::Control, m_title, m_message, m_left, m_right, m_single, m_toast, m_goCard, m_goTwo, m_goOne,
                 m_goToast, m_goCurtain, m_goAsks, m_goWarns)
    METHODS(OnClick_Left, OnClick_Right)

    void OnClick_Left() { Answer(!IsOKRight()); }
    void OnClick_Right() { Answer(IsOKRight()); }
    void OnEnable() override { Show(); }
    void OnFrame() override { Show(); }  // its text may change while it stands

private:
    void Show();
    static bool IsOKRight();
    static void Answer(bool bOK);
};
