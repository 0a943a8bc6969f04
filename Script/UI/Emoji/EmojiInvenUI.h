#pragma once
// The emoji collection of the card menus: one list, with the new ones first.
#include "Script/UI/Emoji/EmojiScreen.h"

class ListBox;
namespace engine {
class Label;
}

class EmojiInvenUI : public EmojiScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/UniformInven/EmojiInven", .IsCheckBackKey = true};

    void Focus(bool isNew) override;

    Ref<ListBox> m_emojiGrid;
    Ref<Label> m_collected;
    FIELDS_AFTER(EmojiScreen, m_emojiGrid, m_collected)

private:
    void ShowCollection(std::vector<int> ids) override;
    void OnEmojiCardClick(EmojiCard& card) override;
};
