#pragma once
// Explains that the game needs to store its data, and finds out whether it may: whether the player's folder can be
// written.
#include "Script/UI/Notices/NoticeUI.h"

class PermissionCheck : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/PermissionCheck", .UIType = eUIType::DoModal, .depthGroup = SessionDepthGroup};

    void SetResult(Answer<bool> result);  // `result` is set once the player has confirmed

    FIELDS_AFTER(NoticeUI)
};
