#pragma once
// Lets the player pick his club's patch. Those that the club has yet to earn in the club league are locked.
#include "Script/Records/Enums.h"
#include "Script/UI/Club/AnsweringUI.h"

class ClubLogoListItem;
class PagedPicker;

class PopupClubLogo : public AnsweringUI<PacketData::eClubLogo> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_ClubLogo", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<PagedPicker> m_Picker;
    FIELDS(m_Picker)
    METHODS(OnClick_Confirm)

    Answer<PacketData::eClubLogo> Show(PacketData::eClubLogo selected);  // None: closed without a choice
    void OnClick_Confirm();

private:
    void OnSelectLogo(ClubLogoListItem& item);
};
