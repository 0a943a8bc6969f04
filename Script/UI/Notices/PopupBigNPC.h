#pragma once
// A question or a message by the umpire, drawn large.
#include "Script/UI/Notices/NoticeUI.h"

class PopupBigNPC : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/PopupBigNPC", .UIType = eUIType::Modeless};
    enum class eReturnType { NONE = 0, YES, NO };  // NONE: it was closed without an answer

    // An empty caption keeps the popup's own.
    Routine<eReturnType> IShow_TwoButton(std::string heading, std::string content, std::string ok, std::string no);
    Routine<eReturnType> IShow_OneButton(std::string heading, std::string content, std::string ok);

    FIELDS_AFTER(NoticeUI)

private:
    static Routine<eReturnType> Await(Answer<Choice> answer);
};
