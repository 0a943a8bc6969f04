#pragma once
// Asks for the consent to adverts that suit the player.
#include "Script/UI/Notices/NoticeUI.h"

class PopupGetBetterAds : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/Popup_Get_Better_Ads",
                                            .UIType = eUIType::Modeless};

    Answer<Choice> Set(Callback<> onAllow, Callback<> onNoThanks) {
        return Ask(std::move(onAllow), std::move(onNoThanks));
    }

    FIELDS_AFTER(NoticeUI)
};
