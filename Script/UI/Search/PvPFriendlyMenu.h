#pragma once
// The two ways into a friendly match: opening a room, or joining a friend's.
#include "Script/UI/Framework/BaseUI.h"

class PvPFriendlyMenu : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Pvp/PvpFriendly_Menu", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void OnClick_CreateRoom();
    void OnClick_Join();
    void OnClick_Close() { Hide(); }

    FIELDS()
    METHODS(OnClick_CreateRoom, OnClick_Join, OnClick_Close)
};
