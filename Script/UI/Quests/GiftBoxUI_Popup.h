#pragma once
// The part of the gift box that tells what became of a gift code. The server takes no codes, so the game never shows
// it.
#include "engine/ui/Screen.h"

namespace engine {
class Label;
}

class GiftBoxUI_Popup : public ScreenPart {
public:
    enum class Outcome { Accepted = 0, UsedByMe = 1, Unknown = 2, UsedByAnother = 3 };

    void OnClick_Back();

    Ref<Label> label_title, label_msg;
    FIELDS_AFTER(ScreenPart, label_title, label_msg)
    METHODS(OnClick_Back)

private:
    Callback<> m_Action;

public:
    // Not called by the game itself.
    void Set(Outcome kind, Callback<> action);  // the action runs when it closes
};
