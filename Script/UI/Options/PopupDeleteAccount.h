#pragma once
// Deletes the account after two questions, and reminds of a deletion that is under way.
#include "Script/UI/Notices/NoticeUI.h"

class PopupDeleteAccount : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/PopupDeleteAccount", .UIType = eUIType::DoModal, .depthGroup = SessionDepthGroup};
    // Ing: the request is on its way. Confirming ByeBye or InDelete ends the game.
    enum class eType { Step1 = 0, Step2, Ing, ByeBye, InDelete };

    void Show(eType step);
    void Show_ByeBye() { Show(eType::ByeBye); }
    // Shows the farewell when the account is marked for deletion, and answers whether it is.
    static bool Check_DeleteAccoaunt();

    void OnClick_Keep();    // the main button, also OK
    void OnClick_Delete();  // the other one

    FIELDS_AFTER(NoticeUI)
    METHODS_AFTER(NoticeUI, OnClick_Keep, OnClick_Delete)

private:
    Routine<> Delete();

    eType m_step = eType::Step1;
};
