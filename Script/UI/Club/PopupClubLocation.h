#pragma once
// Lets the player pick a region: for his club, or for a search.
#include "Script/Records/eLocation.h"
#include "Script/UI/Club/AnsweringUI.h"

class ClubLocationListItem;
class PagedPicker;

class PopupClubLocation : public AnsweringUI<std::optional<PacketData::eLocation>> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_ClubLocation", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    enum class Any { LeftOut, Offered };  // the entry that stands for every region

    Ref<PagedPicker> m_Picker;
    FIELDS(m_Picker)
    METHODS(OnClick_Confirm)

    // None: closed without a choice.
    Answer<std::optional<PacketData::eLocation>> Show(PacketData::eLocation selected, Any any);
    void OnClick_Confirm();

private:
    void OnSelectLocation(ClubLocationListItem& item);
};
