#pragma once
// Tells a suspended player who he is and how long the suspension lasts.
#include "Script/UI/Notices/NoticeUI.h"

class TimerUI;

class PopupBan : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/PopupBan", .UIType = eUIType::DoModal, .depthGroup = SessionDepthGroup};

    Answer<Choice> ShowAsync(std::string_view id, std::string_view nickname, TimeSpan left);
    Routine<> ShowYield(std::string id, std::string nickname, TimeSpan left) { co_await ShowAsync(id, nickname, left); }
    // True when the logged-in account is suspended. The player has then read the notice, and the game is quitting.
    static Routine<bool> QuitIfBanned();

    Ref<Label> who;
    Ref<TimerUI> countdown;
    FIELDS_AFTER(NoticeUI, who, countdown)
};
