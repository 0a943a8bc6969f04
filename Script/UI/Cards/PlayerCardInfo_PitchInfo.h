#pragma once
// One pitch of a pitcher's repertoire: its name, and an arrow that shows how it breaks.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class PlayerCardInfo_PitchInfo : public ScreenPart {
public:
    static bool Invert(ePitchType type);  // a left-hander's breaks the other way
    static bool IsMirrored(bool leftHanded, ePitchType type);

    Ref<Sprite> sprite_pitchicon;
    Ref<Label> label_pitch;
    FIELDS_AFTER(ScreenPart, sprite_pitchicon, label_pitch)

    void Set(bool leftHanded, ePitchType type);  // None hides the row
};
