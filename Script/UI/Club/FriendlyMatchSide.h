#pragma once
// The widgets of one of the two players in the feed's row of a friendly match.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class ExtensionIcon;
class PlayerNickName;
namespace engine {
class Label;
}

struct FriendlyMatchSide : ScreenPart {
    Ref<ExtensionIcon> pic;
    Ref<PlayerNickName> nickName;
    Ref<Label> clubRole;
    FIELDS_AFTER(ScreenPart, pic, nickName, clubRole)
};
