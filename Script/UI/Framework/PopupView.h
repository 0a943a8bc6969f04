#pragma once
// The widgets of the shared popup: its sheet with the umpire, or its toast. The safe answer is the Sun button on the
// right: OK, or Cancel where OK confirms what the popup warns of.
#include "Script/UI/Framework/PopupManager.h"

namespace engine {
class Label;
class Sprite;
class Widget;
}  // namespace engine
class MenuButton;
class Toast;

class PopupView : public ScreenPart {
public:
    Ref<SceneObject> curtain, seam;
    Ref<Widget> sheet;
    Ref<Sprite> umpire;
    Ref<Label> title, text;
    Ref<MenuButton> other, main;
    Ref<Toast> toast;
    FIELDS_AFTER(ScreenPart, curtain, seam, sheet, umpire, title, text, other, main, toast)
    METHODS(OnClick_Other, OnClick_Main)

    void Show(const PopupManager::Shown& shown);
    void OnClick_Other() { Answer(!m_mainIsOK); }
    void OnClick_Main() { Answer(m_mainIsOK); }

private:
    void FitSheet(bool hasTitle, bool hasButtons);
    void Answer(bool ok) const;

    bool m_mainIsOK = true;
};
