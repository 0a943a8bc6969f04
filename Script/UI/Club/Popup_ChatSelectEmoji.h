#pragma once
// Lets the player pick one of his emojis for the club's chat.
#include "Script/UI/Club/AnsweringUI.h"

class EmojiCard;
class ListBox;
namespace engine {
class Widget;
}

class Popup_ChatSelectEmoji : public AnsweringUI<int> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_ChatSelectEmogi", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<Widget> sheet;
    Ref<ListBox> m_Emojis;
    FIELDS(sheet, m_Emojis)

    Answer<int> Show();  // the emoji's id; 0: none

private:
    void OnSelect_Emoji(EmojiCard& card);
};
