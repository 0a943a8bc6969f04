#pragma once
// Presents one player card. The content is a NewCharacterPopup, from the card's own template if it has one.
#include "Script/UI/Framework/BaseUI.h"

class NewCharacterPopup;

class NewCharacterInfoPopup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/NewCharacterPopup/NewCharacterInfoPopup",
                                            .UIType = eUIType::Modeless};

    FIELDS_AFTER(BaseUI)

    void Set(int playerIDN, DateTime endTime);                 // an end time that has passed isn't shown
    Routine<> Set_Coroutine(int playerIDN, DateTime endTime);  // ends when it has closed

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    void OnBackKey();

    Ref<NewCharacterPopup> mInfoUI;
};
