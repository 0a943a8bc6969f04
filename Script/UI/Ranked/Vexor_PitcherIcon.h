#pragma once
// The marks on a place of the pitchers' rotation: its number, and whether its pitcher starts the next match.
#include "engine/ui/Screen.h"

namespace engine {
class Label;
}

class Vexor_PitcherIcon : public engine::ScreenPart {
public:
    Ref<engine::SceneObject> nextMatch, parent_Num;
    Ref<engine::Label> num;
    FIELDS_AFTER(engine::ScreenPart, nextMatch, parent_Num, num)

    void Set(int slotNum, bool isNextMatch);
    void SetActive_Num(bool shown) { parent_Num->SetActive(shown); }
};
