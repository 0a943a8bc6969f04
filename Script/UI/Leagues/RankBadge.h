#pragma once
// A place in a ranking: a rosette for each of the first three, a text for the others.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class RankBadge : public ScreenPart {
public:
    void Set(int64_t rank, std::string_view text);

    Ref<Sprite> rosette;
    Ref<Label> Label_Rank;
    FIELDS_AFTER(ScreenPart, rosette, Label_Rank)
};
