#pragma once
// Tells the player once that he can connect a social account.
#include "Script/UI/Notices/NoticeUI.h"

class NoticePopup : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/NoticePopup", .UIType = eUIType::Modeless};

    Routine<> Show_Coroutine() { co_await Ask(); }

    FIELDS_AFTER(NoticeUI)
};
