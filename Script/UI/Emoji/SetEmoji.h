#pragma once
// The emoji screen of the profile: pages of ten. Call Set after opening it.
#include "Script/UI/Emoji/EmojiScreen.h"

class DotScrollView;
class MenuButton;

class SetEmoji : public EmojiScreen {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Emoji/Set_Emoji", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void OnConfirm();  // saves, and stays open

    void Focus(bool isNew) override;

    Ref<DotScrollView> m_pages;
    Ref<MenuButton> m_confirm;
    FIELDS_AFTER(EmojiScreen, m_pages, m_confirm)
    METHODS(OnConfirm)

private:
    void ShowCollection(std::vector<int> ids) override;
    void OnEquipped() override;

    std::vector<Ref<EmojiCard>> m_lstEmojiCard;
};
